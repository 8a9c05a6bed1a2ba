import { isSameInAnyOrder } from '@/kit/news'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { randomLenNum } from '@/utils/tool'
import type { ArrivingMould, PutawayLine } from '../records'

const emptyFields = {
  putawayApplyNum: '',
  usePlanNum: '',
  useWarnNum: '',
  fixBy: '',
  fixByStr: '',
  factoryCode: '',
  factoryCodeStr: '',
} satisfies Partial<PutawayLine>
export const emptyPlace = {
  warehouseStr: '',
  warehouseCode: '',
  warehouseArea: '',
  warehouseSpace: '',
} satisfies Partial<PutawayLine>

/** Returns a new line for a mould. Until the service gives it an id, `row_id` identifies the line. */
export const lineOf = (mould: ArrivingMould): PutawayLine => ({
  ...mould,
  ...emptyFields,
  ...emptyPlace,
  id: undefined,
  row_id: randomLenNum(5, true),
})
export const linesToSend = (lines: PutawayLine[]): PutawayLine[] => lines.map(line => ({ ...line, row_id: undefined }))

export const lineRules: Rule<PutawayLine>[] = [
  [({ putawayApplyNum }) => !decimal(putawayApplyNum).gt(0), '请输入申请上架数量'],
  [({ factoryCode }) => !factoryCode, '请选择厂别'],
  [({ warehouseStr }) => !warehouseStr, '请选择存放位置'],
]

/** Whether a put-away was created in the app, where its moulds can be added and removed. Others come from applications. */
export const isCreatedInApp = ({ dataSource }: { dataSource?: string }) => String(dataSource) === '1'

const enteredValues = (line: PutawayLine) => [
  line.moldCode,
  ...Object.keys({ ...emptyFields, ...emptyPlace }).map(name => line[name as keyof PutawayLine]),
]
/** Whether the stored lines have the values that were sent. Other fields, such as ids, are not compared. */
export const areLinesStored = (storedLines: PutawayLine[] | null | undefined, sentLines: PutawayLine[]) =>
  !!storedLines && isSameInAnyOrder(storedLines.map(enteredValues), sentLines.map(enteredValues))
