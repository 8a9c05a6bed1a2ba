import { decimal, reserveDecimal, storedNumber, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { ConfirmedReport, Quantity, Repair } from '../records'

export const repairKinds = [
  { label: '产线修复(计工费)', value: 1 },
  { label: '维修修复(不计工费)', value: 2 },
]
export const isOnLine = ({ operateType }: Pick<Repair, 'operateType'>) => Number(operateType) === 1
export const kindName = (repair: Repair) => repairKinds[isOnLine(repair) ? 0 : 1].label

const countOf = (repairs: Repair[]) => sumOf(repairs, ({ operateCount }) => operateCount)

/** The bad pieces of a report and their repairs. */
export interface RepairState {
  repairs: Repair[]
  /** Number of bad pieces without those repaired on the line, which the service subtracts by itself. */
  bad: number
}

/**
 * Combines loaded reports and repairs. The service may leave out a report without remaining pieces: its number of bad pieces is
 * then calculated from the `previous` state and the later repairs on the line.
 */
export function mergeRepairState(
  report: ConfirmedReport,
  reports: ConfirmedReport[],
  repairs: Repair[],
  previous?: RepairState,
): RepairState {
  const currentReport = reports.find(
    other =>
      isSameId(other.operateConfirmId, report.operateConfirmId) && isSameId(other.workOrderProcessId, report.workOrderProcessId),
  )
  if (currentReport || !previous) return { repairs, bad: storedNumber((currentReport ?? report).unqualifiedNumber) ?? 0 }
  const newRepairCount = decimal(countOf(repairs.filter(isOnLine))).minus(countOf(previous.repairs.filter(isOnLine)))
  return { repairs, bad: decimal(previous.bad).minus(newRepairCount).toNumber() }
}

export function figuresOf({ repairs, bad }: RepairState) {
  const repairedOnLine = countOf(repairs.filter(isOnLine))
  const repaired = countOf(repairs)
  const repairedElsewhere = decimal(repaired).minus(repairedOnLine).toNumber()
  return {
    bad,
    repaired,
    repairedOnLine,
    repairedElsewhere,
    remaining: Math.max(decimal(bad).minus(repairedElsewhere).toNumber(), 0),
  }
}

const tooMuchText = '处理数量不能大于不合格数量'

/** Corrects a typed quantity. `fault`: message for the user if it was invalid. */
export function correctCount(count: Quantity, remaining: number): { count: number; fault?: string } {
  if (decimal(count).lt(0)) return { count: 0, fault: '处理数量不能小于0' }
  if (decimal(count).gt(remaining)) return { count: remaining, fault: tooMuchText }
  return { count: Math.min(reserveDecimal(count, 2), remaining) }
}

/** Checked again before a repair is sent, since fewer pieces may remain by then. */
export const repairRules: Rule<{ count: number; remaining: number }>[] = [
  [({ count }) => count <= 0, '处理数量需大于0'],
  [({ count, remaining }) => count > remaining, tooMuchText],
]
