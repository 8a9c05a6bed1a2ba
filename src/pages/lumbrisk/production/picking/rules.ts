import { roundUpToUnit, placesOf } from '@/business/production/common/formulas'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { workshopRules } from '../documents/workplaces'
import type { PickType, RequestHead, RequestLine } from './records'

const hasNone: Rule<RequestLine> = [({ applyPickQty }) => !decimal(applyPickQty).gt(0), '申请领料数量必须大于0']
/** More than the open need of the task. That need may be rounded up to a whole piece. */
const hasTooMuch: Rule<RequestLine> = [
  ({ applyPickQty, demandQty, commitQty, meteringUnitMeasure }) => {
    const openNeed = decimal(demandQty).minus(decimal(commitQty))
    return decimal(applyPickQty).gt(Math.max(openNeed.toNumber(), roundUpToUnit(openNeed, placesOf(meteringUnitMeasure))))
  },
  '申请领料数量超出',
]
const hasNoTask: Rule<RequestLine> = [({ taskId }) => !taskId, '生产任务单 必选']
const hasNoLineSide: Rule<RequestLine> = [({ alWarehouseCode }) => !alWarehouseCode, '线边仓库 必选']

/** Rules for a typed quantity. */
export const quantityRules = (pickType: PickType) => (pickType === 'billPick' ? [hasNone, hasTooMuch] : [hasNone])

export const headRules: Rule<RequestHead>[] = [...workshopRules, [({ pickType }) => !pickType, '请选择领料类型']]

/** Returns the first fault of each line in one message. `needsTask`: whether the tenant requires a task for requests by quota. */
export function linesFault(lines: RequestLine[], pickType: PickType, needsTask: boolean) {
  const rules = [
    ...quantityRules(pickType),
    ...(needsTask && pickType === 'quotaPick' ? [hasNoTask] : []),
    ...(pickType === 'lineEdgePick' ? [hasNoLineSide] : []),
  ]
  return lines
    .map((line, index) => [index + 1, firstFailure(rules, line)])
    .flatMap(([number, fault]) => (fault ? `行[${number}]${fault}` : []))
    .join(',')
}
