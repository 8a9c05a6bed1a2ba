/*
 * Holds a new check item as it is typed, lists the faults that keep it from being sent, and turns
 * it into the request body. Limits count only for measured items, so leftover limits of an item
 * judged by eye neither raise a fault nor reach the body.
 */
import { hasValue } from '@/utils/judgeValue'
import type { Rule } from '@/utils/rules'
import type { NewItem } from '../service'

export interface ItemDraft {
  checkDetail: string
  /** "1": judged by eye, "2": measured. */
  checkNature: string
  sampleCount: number | string
  lower: number | string
  upper: number | string
}

export const emptyItem = (): ItemDraft => ({ checkDetail: '', checkNature: '2', sampleCount: '', lower: '', upper: '' })
export const isMeasured = ({ checkNature }: ItemDraft) => checkNature === '2'

/**
 * Each condition is true when the draft is faulty. The count pattern refuses "", "0", "05" and
 * "1.5".
 */
export const newItemRules: Rule<ItemDraft>[] = [
  [({ checkDetail }) => !checkDetail.trim(), '请输入检验内容'],
  [({ sampleCount }) => !/^[1-9]\d*$/.test(String(sampleCount)), '抽样数应为大于0的整数'],
  [
    item => isMeasured(item) && hasValue(item.lower) && hasValue(item.upper) && Number(item.lower) > Number(item.upper),
    '下限不能大于上限',
  ],
]

export const newItemBody = (item: ItemDraft): Omit<NewItem, 'taskCheckoutId' | 'checkType'> => ({
  checkDetail: item.checkDetail.trim(),
  checkNature: item.checkNature,
  sampleCount: Number(item.sampleCount),
  standardValueStart: isMeasured(item) && hasValue(item.lower) ? Number(item.lower) : null,
  standardValueEnd: isMeasured(item) && hasValue(item.upper) ? Number(item.upper) : null,
})
