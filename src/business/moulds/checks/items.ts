import { hasValue, judgeValue } from '@/utils/judgeValue'
import type { SpotCheck, SpotCheckItem } from '../records'
import type { SpotCheckBody } from '../service'

export const verdicts = [
  { value: '1', label: '正常' },
  { value: '2', label: '异常' },
]
const good = { text: '正常', type: 'success' }
const bad = { text: '异常', type: 'error' }
/** Status tag for the result of an item. */
export const itemTag = ({ routineResult }: SpotCheckItem) => ({ 1: good, 2: bad })[String(routineResult)]
/** Status tag for the result of a check. Any result other than "1" is bad. */
export const checkTag = ({ executorResult }: Partial<SpotCheck>) =>
  hasValue(executorResult) ? (String(executorResult) === '1' ? good : bad) : undefined

/** Whether the user judges the item as good or bad. All other items are measured. */
export const isJudged = ({ routineType }: SpotCheckItem) => String(routineType) === '1'
const isNumber = (value: unknown) => String(value ?? '').trim() !== '' && !Number.isNaN(Number(value))
export const isMissing = (item: SpotCheckItem) => !(isJudged(item) ? hasValue(item.routineVal) : isNumber(item.routineVal))

export const judge = (item: SpotCheckItem, verdict: string) =>
  Object.assign(item, { routineVal: verdict, routineResult: verdict })

/** Sets a measured value and its result. Both are empty if the text is not a number. */
export function measure(item: SpotCheckItem, value: string) {
  const isBad = judgeValue(value, item.lowerVal, item.upperVal) === 'ng'
  Object.assign(
    item,
    isNumber(value) ? { routineVal: value, routineResult: isBad ? '2' : '1' } : { routineVal: '', routineResult: '' },
  )
}

export const spotCheckBody = (check: SpotCheck, items: SpotCheckItem[]): SpotCheckBody => ({
  id: check.id,
  routineCode: check.routineNo,
  moldName: check.moldName,
  moldNo: check.moldNo,
  moldCode: check.moldCode,
  materialAttributes: check.materialAttributes,
  moldTypeCode: check.moldTypeCode,
  routineCycle: check.routineCycle,
  routineItemList: items.map(item => ({ ...item, row_id: undefined })),
})
