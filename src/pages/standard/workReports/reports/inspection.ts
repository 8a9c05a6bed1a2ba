/*
 * Checks the quantity for an inspection of a step and builds the request for it. `correctCount`
 * adjusts what was typed, while `inspectionRules` judge the result before sending; both use the
 * quantity still reportable on the row as their limit.
 */
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity, ReportRow, WorkOrder } from '../records'
import type { InspectionRequest } from '../service'

export type Inspection = Pick<InspectionRequest, 'checkType' | 'checkNum'>

export const inspectionTypes: { label: string; value: Inspection['checkType'] }[] = [
  { label: '首检', value: 'firstCheck' },
  { label: '过程检', value: 'patrol' },
]

const tooManyText = '不可大于可报工单数量'
const isTooMany = (count: Quantity, { availableConfirmNum }: ReportRow) => decimal(count).gt(decimal(availableConfirmNum))

/** Corrects a typed quantity. `fault`: message for the user if it was invalid. */
export function correctCount(count: Quantity, row: ReportRow): { count: Quantity; fault?: string } {
  // With '9.000000' available, a typed 10 becomes 9.
  if (isTooMany(count, row)) return { count: decimal(row.availableConfirmNum).toNumber(), fault: tooManyText }
  // A null count passes without a message, and 0 or less becomes 0, which the first of the
  // `inspectionRules` then refuses.
  return !isNull(count) && decimal(count).lte(0) ? { count: 0, fault: '申请检验数量需大于0' } : { count }
}

export const inspectionRules: Rule<Inspection & { row: ReportRow }>[] = [
  [({ checkNum }) => decimal(checkNum).lte(0), '请填写申请检验数量'],
  [({ checkNum, row }) => isTooMany(checkNum, row), tooManyText],
]

/**
 * Expects a quantity that has passed the rules. It is sent as a plain number, so '9.00' goes out
 * as 9.
 */
export const inspectionRequest = (
  { orderCode, productCode, productName }: WorkOrder,
  { processId }: ReportRow,
  { checkType, checkNum }: Inspection,
  creatoruserid?: string,
): InspectionRequest => ({
  productionNo: orderCode,
  materialld: productCode,
  materialCode: productName,
  processId,
  checkType,
  checkNum: decimal(checkNum).toNumber(),
  creatoruserid,
})
