import { storedNumber } from '@/utils/decimal'
import { firstFaulty, type PlacedRule, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { SalesOrderLine } from '../records'
import { isGift, quantityOf } from './figures'

type Line = SalesOrderLine
type Rules = Rule<Line>[]

const isNone = (value: unknown) => !(storedNumber(value)! > 0)
/** `needed`: nothing is sold without a price, unless it is given away. */
const priced = (needed: boolean): Rules => [
  [line => needed && !isGift(line) && isNone(line.salesTaxUnitPrice), '单价(含税)须为大于0的数字，请确认！'],
]
const dated: Rules = [[({ omExpectedtime }) => isNull(omExpectedtime), '请选择计划交期']]

/** What is wrong with a line that was entered. */
export const entryRules = ({ counts, fields, hasPriceTypes }: SalesEdition, needsPrice: boolean): Rules =>
  counts === 'salesUnits'
    ? [
        [line => isNull(line.salesUnitQuantity), '请填写销售数量'],
        // A third of a single piece is none.
        [line => isNone(line.salesUnitQuantity) || line.omQuantity === 0, '销售数量需大于0'],
        [line => isNone(line.meteringCoefficient), '转换系数不可为空或0，请确认！'],
        ...priced(needsPrice),
        ...dated,
        [line => hasPriceTypes && isNull(line.priceType), '请选择单价类别'],
      ]
    : [
        [line => isNull(line.omQuantity) || isNull(quantityOf(line, fields)), '请填写数量'],
        [line => isNone(line.omQuantity) || isNone(quantityOf(line, fields)), '数量需大于0'],
        ...dated,
      ]

/** What has a price, or had one `before`, is not given away by a slip of the finger: that is what gifts are for. */
export const isFreeOfCharge = (line: Line, before: Line, { fields }: SalesEdition) =>
  !isGift(line) && isNone(line[fields.taxPrice]) && ![line.omPrice, before[fields.taxPrice]].every(isNone)

export type EntryPlace = 'salesUnit' | 'salesUnitQuantity' | 'meteringCoefficient' | 'omExpectedtime' | 'priceType'
/** The same as it stands at the fields. */
export const fieldRules = ({ counts, hasPriceTypes }: SalesEdition): PlacedRule<Line, EntryPlace>[] =>
  counts === 'salesUnits'
    ? [
        ['salesUnit', line => isNull(line.salesUnit), '请选择销售单位！'],
        ['salesUnitQuantity', line => isNull(line.salesUnitQuantity), '请输入销售数量！'],
        ['meteringCoefficient', line => !line.hasCoefficient && isNull(line.meteringCoefficient), '请输入转换系数！'],
        ['omExpectedtime', line => isNull(line.omExpectedtime), '请填写计划交期！'],
        ['priceType', line => hasPriceTypes && isNull(line.priceType), '请选择单价类别！'],
      ]
    : [['omExpectedtime', line => isNull(line.omExpectedtime), '请填写计划交期！']]

const filledIn = ['omQuantity', 'omTaxrate', 'omPrice', 'omTaxPrice', 'omDiscountrate', 'omBomtype', 'omExpectedtime']
/** Where something is sold in any unit, these are only worked out when it is sent. */
const ofMainUnit = ['omUnitprice', 'omTaxUnitPrice']
const named = (rules: Rules): Rules =>
  rules.map(([fails, text]) => [fails, line => `${line.omProductname}: ${typeof text === 'string' ? text : text(line)}`])

/** What is wrong first with the lines of an order before it is sent, and with which of them. `needsPrice`: none goes without one. */
export function lineFault(
  lines: SalesOrderLine[],
  { checksLines, counts }: SalesEdition,
  needsPrice: boolean,
): { line: SalesOrderLine; text: string } | undefined {
  if (!checksLines) return undefined
  const fields = counts === 'salesUnits' ? filledIn : [...filledIn, ...ofMainUnit]
  const complete: Rules = [[line => fields.some(field => isNull(line[field])), '请将产品信息填写完整！']]
  const single: Rules =
    counts === 'salesUnits'
      ? [
          [line => isNone(line.salesUnitQuantity), '销售数量需大于0'],
          [line => isNone(line.meteringCoefficient), '转换系数不可为0，请确认！'],
          ...priced(needsPrice),
        ]
      : [[line => isNone(line.omQuantity), '数量需大于0']]
  const found = (counts !== 'packages' && firstFaulty(complete, lines)) || firstFaulty(named(single), lines)
  return found && { line: found.entry, text: found.fault }
}
