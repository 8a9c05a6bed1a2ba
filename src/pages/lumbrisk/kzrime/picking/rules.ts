import { enoughFor, placesOf } from '@/business/production/common/formulas'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { workshopRules } from '../documents/workplaces'
import type { PickType, RequestHead, RequestLine } from './records'

const hasNone: Rule<RequestLine> = [({ applyPickQty }) => !decimal(applyPickQty).gt(0), '申请领料数量必须大于0']
/** Beyond what its task needs and has not got yet. Where that is a part of a piece, a whole one is proposed, and may be asked for. */
const hasTooMuch: Rule<RequestLine> = [
  ({ applyPickQty, demandQty, commitQty, meteringUnitMeasure }) => {
    const open = decimal(demandQty).minus(decimal(commitQty))
    return decimal(applyPickQty).gt(Math.max(open.toNumber(), enoughFor(open, placesOf(meteringUnitMeasure))))
  },
  '申请领料数量超出',
]
const hasNoTask: Rule<RequestLine> = [({ taskId }) => !taskId, '生产任务单 必选']
const hasNoLineSide: Rule<RequestLine> = [({ alWarehouseCode }) => !alWarehouseCode, '线边仓库 必选']

/** What a typed quantity has to keep to. */
export const quantityRules = (pickType: PickType) => (pickType === 'billPick' ? [hasNone, hasTooMuch] : [hasNone])

export const headRules: Rule<RequestHead>[] = [...workshopRules, [({ pickType }) => !pickType, '请选择领料类型']]

/** The first that is wrong with each line. `needsTask`: the tenant wants a task where material is asked for by quota. */
export function linesFault(lines: RequestLine[], pickType: PickType, needsTask: boolean) {
  const rules = [
    ...quantityRules(pickType),
    ...(needsTask && pickType === 'quotaPick' ? [hasNoTask] : []),
    ...(pickType === 'lineEdgePick' ? [hasNoLineSide] : []),
  ]
  return lines
    .map((line, at) => [at + 1, firstFailure(rules, line)])
    .flatMap(([number, fault]) => (fault ? `行[${number}]${fault}` : []))
    .join(',')
}
