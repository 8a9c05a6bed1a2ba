import { storedNumber } from '@/utils/decimal'
import { firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { ReturnLine } from '../records'

const isNone = (value: unknown) => !(storedNumber(value)! > 0)

const rules: Rule<ReturnLine>[] = [
  [({ omReturnStock }) => isNull(omReturnStock), '退货仓库不能为空'],
  [line => isNone(line.returnUnitQuantity), line => `${line.omProductmodel}：本次退货数量不能为零`],
  // Without it, nothing would lie in the warehouse.
  [line => isNone(line.meteringCoefficient), line => `${line.omProductmodel}：转换系数不能为零`],
]

/** What is wrong first with the lines of a return before it is sent, and with which of them: one rule after the other. */
export function returnFault(lines: ReturnLine[]) {
  for (const rule of rules) {
    const found = firstFaulty([rule], lines)
    if (found) return found
  }
  return undefined
}
