import { storedNumber } from '@/utils/decimal'
import { firstFaulty, type PlacedRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { SalesOrderLine } from '../records'
import { isGift } from './figures'

type Line = SalesOrderLine

export const isNone = (value: unknown) => !(storedNumber(value)! > 0)

export const dated: Rule<Line> = [({ omExpectedtime }) => isNull(omExpectedtime), '请选择计划交期']
/** The same as it stands at the field. */
export const datedField: PlacedRule<Line, 'omExpectedtime'> = [
  'omExpectedtime',
  ({ omExpectedtime }) => isNull(omExpectedtime),
  '请填写计划交期！',
]

/** What has a price, or had one `before`, is not given away by a slip of the finger: that is what gifts are for. */
export function isFreeOfCharge(line: Line, before: Line, { counting }: SalesEdition) {
  const { taxPrice } = counting.fields
  return !isGift(line) && isNone(line[taxPrice]) && ![line.omPrice, before[taxPrice]].every(isNone)
}

/** What every line has before its order is sent. */
export const always: (keyof Line)[] = [
  'omQuantity',
  'omTaxrate',
  'omPrice',
  'omTaxPrice',
  'omDiscountrate',
  'omBomtype',
  'omExpectedtime',
]
const named = (rules: Rule<Line>[]): Rule<Line>[] =>
  rules.map(([fails, text]) => [fails, line => `${line.omProductname}: ${typeof text === 'string' ? text : text(line)}`])

/** What is wrong first with the lines of an order before it is sent, and with which of them. `needsPrice`: none goes without one. */
export function lineFault(
  lines: Line[],
  { checksLines, counting: { filledIn = [], orderRules } }: SalesEdition,
  needsPrice: boolean,
): { line: Line; text: string } | undefined {
  if (!checksLines) return undefined
  const complete: Rule<Line>[] = [[line => filledIn.some(field => isNull(line[field])), '请将产品信息填写完整！']]
  const found = firstFaulty(complete, lines) || firstFaulty(named(orderRules(needsPrice)), lines)
  return found && { line: found.entry, text: found.fault }
}
