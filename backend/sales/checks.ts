/*
 * Checks the head, the lines and the totals of a sales order against reference data and recomputed
 * figures, and answers with the message of the first fault, or undefined if there is none. The
 * rules for head and lines are tables of named predicates that one finder runs through, and
 * `SalesRules` decides which line rules apply and which fields hold quantity and prices. For
 * lines, the products are looked up first; then each line passes its basic checks, the price and
 * amount check and the list price checks, in an order that lets later steps rely on earlier ones.
 */
import type { SalesOrder, SalesOrderLine } from '@/business/sales/records'
import type { Person } from '../people'
import { isDay } from '../records'
import { factories } from '../warehouse/places'
import { amountFault, roundingError, isNear, toNumber } from './amounts'
import { currencies, customerOf, nameOf } from './customers'
import { roundTo, totalsOf, type Places } from './figures'
import { productOf, salesUnits } from './products'
import type { SalesRules } from './salesRules'

/**
 * Only the truthiness of the result of `isRight` counts, so a lookup like `nameOf`, which yields a
 * name or undefined, can serve as a check.
 */
type Checks<Subject> = [name: string, isRight: (subject: Subject) => unknown][]
/** Error message of the first check that fails. */
function faultOf<Subject>(checks: Checks<Subject>, subject: Subject) {
  // The search stops at the first failure, so the order of a table decides which fault is reported
  // when several apply.
  const failedCheck = checks.find(([, isRight]) => !isRight(subject))
  return failedCheck && `${failedCheck[0]}有误`
}

/**
 * Null, undefined, empty and non-numeric values become NaN, which is not greater than 0, so they
 * fail just as 0 does.
 */
const isPositive = (value: unknown) => toNumber(value) > 0

/**
 * The tax rate is made a number before the lookup, so "13.0" finds the code "13", while an empty
 * rate becomes NaN and finds none.
 */
const headChecks = (people: Person[]): Checks<SalesOrder> => [
  ['客户', ({ custCode, custName }) => customerOf(custCode)?.customerName === custName],
  ['客户渠道', ({ omCustchannel }) => nameOf('customerArea', omCustchannel)],
  ['所属工厂', ({ omFaccode }) => factories.some(({ code }) => code === omFaccode)],
  ['跟单人', ({ omMerchandiser }) => people.some(({ id }) => id === omMerchandiser)],
  ['下单日期', ({ omOrderdate }) => isDay(omOrderdate)],
  ['订单交期', ({ omContracttime }) => isDay(omContracttime)],
  ['计划交期', ({ omExpectedtime }) => isDay(omExpectedtime)],
  ['结算货币', ({ omSettlcurrency }) => currencies.some(({ currencyCode }) => currencyCode === omSettlcurrency)],
  ['汇率', ({ omExchangerate }) => isPositive(omExchangerate)],
  ['订单税率', ({ omOrdertaxrate }) => nameOf('orderTaxRate', toNumber(omOrdertaxrate))],
  ['订单类型', ({ omOrdertype }) => omOrdertype === 'saleOrder'],
]
export const headFault = (head: SalesOrder, people: Person[]) => faultOf(headChecks(people), head)

/**
 * Needs a known product, which `linesFault` ensures beforehand. The quantity must survive rounding
 * to the decimal places of its unit: with 0 places, 2.4 becomes 2 and fails. A discount of 0
 * passes, but an empty one is NaN and fails.
 */
const lineChecks = (rules: SalesRules): Checks<SalesOrderLine> => [
  ['数量', ({ omQuantity }) => isPositive(omQuantity)],
  [
    '数量的小数位',
    ({ omQuantity, omProductmodel }) =>
      roundTo(toNumber(omQuantity), productOf(omProductmodel)!.unitMeasure) === toNumber(omQuantity),
  ],
  ['计划交期', ({ omExpectedtime }) => isDay(omExpectedtime)],
  ['Bom类型', ({ omBomtype }) => ['standardBom', 'customBom'].includes(omBomtype!)],
  ['折扣', ({ omDiscountrate }) => toNumber(omDiscountrate) >= 0],
  ...(rules.counts === 'anyUnit' ? salesUnitChecks(rules) : []),
]

/**
 * The main quantity must equal sales quantity times coefficient, within half of the last decimal
 * place of the main unit: 3 × 0.333 = 0.999 passes for 1 if the unit has 0 places. Gifts need no
 * price, and their tag may be a boolean or a text.
 */
const salesUnitChecks = (rules: SalesRules): Checks<SalesOrderLine> => [
  ['销售单位', ({ salesUnit }) => salesUnits.some(({ unitCode }) => unitCode === salesUnit)],
  ['销售数量', ({ salesUnitQuantity }) => isPositive(salesUnitQuantity)],
  [
    '转换系数',
    ({ salesUnitQuantity, meteringCoefficient, omQuantity, omProductmodel }) =>
      isNear(
        omQuantity,
        toNumber(salesUnitQuantity) * toNumber(meteringCoefficient),
        roundingError(productOf(omProductmodel)!.unitMeasure),
      ),
  ],
  ['单价类别', ({ priceType }) => !rules.hasPriceTypes || nameOf('priceType', priceType)],
  ['单价(含税)', line => String(line.omGiftTag) === 'true' || isPositive(line.salesTaxUnitPrice)],
]

/** Quantity and prices that the amounts are computed from. Editions store them in different fields. */
const pricedQuantity = (line: SalesOrderLine, { counts }: SalesRules) =>
  counts === 'anyUnit'
    ? { quantity: line.salesUnitQuantity, price: line.salesUnitprice, taxPrice: line.salesTaxUnitPrice }
    : {
        quantity: line.isDefault === '1' ? line.fzQuantity : line.omQuantity,
        price: line.omUnitprice,
        taxPrice: line.omTaxUnitPrice,
      }

/** Checks of the fields that only orders have: the tax amount, and prices and amounts by the price list. */
function listChecks(rules: SalesRules, places: Places): Checks<SalesOrderLine> {
  const withTax = ({ omTaxrate }: SalesOrderLine) => 1 + toNumber(omTaxrate) / 100
  // With 2 decimal places, an amount may be off by 0.005.
  const isAmount = (amount: unknown, exact: number) => isNear(amount, exact, roundingError(places.money))
  return [
    ['税额', line => isAmount(line.omTaxAmount, toNumber(line.omTaxSaleAmount) - toNumber(line.omSaleAmount))],
    ['原价', line => isNear(line.omTaxPrice, toNumber(line.omPrice) * withTax(line), roundingError(places.price))],
    [
      '原价金额',
      line => {
        // In "anyUnit" the quantity counts sales units, so the coefficient converts it for the
        // list price: 3 units of 12 at 10 give 360.
        const factor = rules.counts === 'anyUnit' ? toNumber(line.meteringCoefficient) : 1
        return isAmount(line.omTaxProAmount, toNumber(line.omTaxPrice) * factor * toNumber(pricedQuantity(line, rules).quantity))
      },
    ],
    ['原价金额(不含税)', line => isAmount(line.omProAmount, toNumber(line.omTaxProAmount) / withTax(line))],
  ]
}

/**
 * Each `??` moves on only if the stage before found nothing. In "anyUnit" the basic checks have
 * thus shown that the sales quantity is positive before `amountFault` divides by it.
 */
function lineFault(line: SalesOrderLine, rules: SalesRules, places: Places) {
  const { omSaleAmount: amount, omTaxSaleAmount: taxAmount, omTaxrate: taxRate } = line
  return (
    faultOf(lineChecks(rules), line) ??
    amountFault({ ...pricedQuantity(line, rules), amount, taxAmount, taxRate }, places) ??
    faultOf(listChecks(rules, places), line)
  )
}

export function linesFault(lines: SalesOrderLine[] | null | undefined, rules: SalesRules, places: Places) {
  if (!lines?.length) return '请选择产品信息'
  // Goes through all lines before any is checked in detail, because the line checks read fields of
  // the product without testing that it exists.
  const unknownLine = lines.find(({ omProductmodel }) => !productOf(omProductmodel))
  if (unknownLine) return `产品${unknownLine.omProductmodel}不存在`
  for (const [at, line] of lines.entries()) {
    // Indexes count from 0 in list order, so the third line must carry 2. Gaps, duplicates and
    // swapped lines end here.
    if (Number(line.index) !== at) return '产品行号有误'
    const fault = lineFault(line, rules, places)
    if (fault) return `${line.omProductname}: ${fault}`
  }
  return undefined
}

export function totalsFault(order: object, lines: SalesOrderLine[]) {
  const totals = order as Partial<Record<string, unknown>>
  // Only the fields that `totalsOf` returns are compared. A total missing from the order becomes
  // NaN, is near nothing and is reported.
  const wrongTotal = Object.entries(totalsOf(lines)).find(([field, total]) => !isNear(totals[field], total, roundingError(6)))
  return wrongTotal && `订单合计(${wrongTotal[0]})与产品不一致`
}

/** Lines whose product has an incomplete bill of materials. Products that are sold as bought need none. */
export const incompleteProducts = (lines: SalesOrderLine[]) =>
  lines.filter(line => line.isDirectSelling !== 'Y' && productOf(line.omProductmodel)?.isIncomplete)
