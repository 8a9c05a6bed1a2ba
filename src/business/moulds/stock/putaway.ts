import { isSameInAnyOrder } from '@/kit/news'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { randomLenNum } from '@/utils/tool'
import type { ArrivingMould, PutawayLine } from '../records'

const texts = {
  putawayApplyNum: '',
  usePlanNum: '',
  useWarnNum: '',
  fixBy: '',
  fixByStr: '',
  factoryCode: '',
  factoryCodeStr: '',
} satisfies Partial<PutawayLine>
export const noPlace = {
  warehouseStr: '',
  warehouseCode: '',
  warehouseArea: '',
  warehouseSpace: '',
} satisfies Partial<PutawayLine>

/** A mould that is added to a put-away. Its line gets an id when it is saved; until then it has one on the phone alone. */
export const lineOf = (mould: ArrivingMould): PutawayLine => ({
  ...mould,
  ...texts,
  ...noPlace,
  id: undefined,
  row_id: randomLenNum(5, true),
})
export const sentLines = (lines: PutawayLine[]): PutawayLine[] => lines.map(line => ({ ...line, row_id: undefined }))

export const lineRules: Rule<PutawayLine>[] = [
  [({ putawayApplyNum }) => !decimal(putawayApplyNum).gt(0), '请输入申请上架数量'],
  [({ factoryCode }) => !factoryCode, '请选择厂别'],
  [({ warehouseStr }) => !warehouseStr, '请选择存放位置'],
]

/** The moulds of a put-away that are added and removed on the phone. Others were applied for elsewhere. */
export const isGathered = ({ dataSource }: { dataSource?: string }) => String(dataSource) === '1'

const entered = (line: PutawayLine) => [
  line.moldCode,
  ...Object.keys({ ...texts, ...noPlace }).map(name => line[name as keyof PutawayLine]),
]
/** Whether the service has the lines as they were sent. It may know more of them by now, such as their ids. */
export const holdsLines = (now: PutawayLine[] | null | undefined, sent: PutawayLine[]) =>
  !!now && isSameInAnyOrder(now.map(entered), sent.map(entered))
