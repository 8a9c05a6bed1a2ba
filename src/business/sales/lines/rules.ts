import { storedNumber } from '@/utils/decimal'
import { firstFaulty, type PlacedRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { SalesOrderLine } from '../records'
import { isGift } from './figures'

type Line = SalesOrderLine

export const isNone = (value: unknown) => !(storedNumber(value)! > 0)

export const dateRule: Rule<Line> = [({ omExpectedtime }) => isNull(omExpectedtime), '请选择计划交期']
/** The check for the planned date, with a message that is shown at the field. */
export const dateFieldRule: PlacedRule<Line, 'omExpectedtime'> = [
  'omExpectedtime',
  ({ omExpectedtime }) => isNull(omExpectedtime),
  '请填写计划交期！',
]

/** Whether a missing price has to be confirmed: the line is no gift, but has a list price, or had a price before the edit. */
export function isFreeOfCharge(line: Line, previousLine: Line, { counting }: SalesEdition) {
  const { taxPrice } = counting.fields
  return !isGift(line) && isNone(line[taxPrice]) && ![line.omPrice, previousLine[taxPrice]].every(isNone)
}

/** Fields of a line that must not be empty when its order is sent. */
export const requiredLineFields: (keyof Line)[] = [
  'omQuantity',
  'omTaxrate',
  'omPrice',
  'omTaxPrice',
  'omDiscountrate',
  'omBomtype',
  'omExpectedtime',
]
const withProductName = (rules: Rule<Line>[]): Rule<Line>[] =>
  rules.map(([fails, text]) => [fails, line => `${line.omProductname}: ${typeof text === 'string' ? text : text(line)}`])

/** The first error in the lines of an order that is being sent, with the line. `needsPrice`: every line needs a price. */
export function lineFault(
  lines: Line[],
  { checksLinesOnSend, counting: { requiredFields = [], orderRules } }: SalesEdition,
  needsPrice: boolean,
): { line: Line; text: string } | undefined {
  if (!checksLinesOnSend) return undefined
  const completeRules: Rule<Line>[] = [[line => requiredFields.some(field => isNull(line[field])), '请将产品信息填写完整！']]
  const faulty = firstFaulty(completeRules, lines) || firstFaulty(withProductName(orderRules(needsPrice)), lines)
  return faulty && { line: faulty.entry, text: faulty.fault }
}
