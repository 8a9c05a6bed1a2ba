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

/** What is known of the bad pieces of a report. */
export interface Handled {
  repairs: Repair[]
  /** Without those that were repaired on the line: the service does not count them as bad any more. */
  bad: number
}

/**
 * `before`: what was known until now. The service may leave out a report on which nothing is left to do: then only what was repaired
 * on the line since can have changed.
 */
export function handledNow(report: ConfirmedReport, listed: ConfirmedReport[], repairs: Repair[], before?: Handled): Handled {
  const now = listed.find(
    other =>
      isSameId(other.operateConfirmId, report.operateConfirmId) && isSameId(other.workOrderProcessId, report.workOrderProcessId),
  )
  if (now || !before) return { repairs, bad: storedNumber((now ?? report).unqualifiedNumber) ?? 0 }
  const since = decimal(countOf(repairs.filter(isOnLine))).minus(countOf(before.repairs.filter(isOnLine)))
  return { repairs, bad: decimal(before.bad).minus(since).toNumber() }
}

export function figuresOf({ repairs, bad }: Handled) {
  const onLine = countOf(repairs.filter(isOnLine))
  const all = countOf(repairs)
  const elsewhere = decimal(all).minus(onLine).toNumber()
  return { bad, all, onLine, elsewhere, left: Math.max(decimal(bad).minus(elsewhere).toNumber(), 0) }
}

const tooMuch = '处理数量不能大于不合格数量'

/** What becomes of a quantity that was typed, and what the user is told of it. */
export function afterTyping(count: Quantity, left: number): { count: number; fault?: string } {
  if (decimal(count).lt(0)) return { count: 0, fault: '处理数量不能小于0' }
  if (decimal(count).gt(left)) return { count: left, fault: tooMuch }
  return { count: Math.min(reserveDecimal(count, 2), left) }
}

/** Checked again when it is sent: less may be left by then. */
export const repairRules: Rule<{ count: number; left: number }>[] = [
  [({ count }) => count <= 0, '处理数量需大于0'],
  [({ count, left }) => count > left, tooMuch],
]
