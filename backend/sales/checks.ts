import type { SalesOrder, SalesOrderLine } from '@/business/sales/records'
import type { Person } from '../people'
import { factories } from '../warehouse/places'
import { currencies, customerOf, nameOf } from './customers'
import { rounded, totalsOf, type Places } from './figures'
import { productOf, salesUnits } from './products'
import type { SalesWays } from './ways'

type Checks<Checked> = [name: string, isRight: (checked: Checked) => unknown][]
/** What is wrong first. */
const faultOf = <Checked>(checks: Checks<Checked>, checked: Checked) => checks.find(([, isRight]) => !isRight(checked))?.[0]

const isDay = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))
const number = (value: unknown) => (value === null || value === '' ? NaN : Number(value))
const isPositive = (value: unknown) => number(value) > 0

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
  ['订单税率', ({ omOrdertaxrate }) => nameOf('orderTaxRate', number(omOrdertaxrate))],
  ['订单类型', ({ omOrdertype }) => omOrdertype === 'saleOrder'],
]
export function headFault(head: SalesOrder, people: Person[]) {
  const fault = faultOf(headChecks(people), head)
  return fault && `${fault}有误`
}

/** Half of the last place either way, and what binary fractions lose. */
const isNear = (one: unknown, other: number, places: number) => Math.abs(number(one) - other) < 0.5 / 10 ** places + 1e-6

/** The quantity and the prices that count, which editions keep in different fields. */
function sold(line: SalesOrderLine, { counts }: SalesWays) {
  const { salesUnitQuantity, salesUnitprice, salesTaxUnitPrice, omQuantity, fzQuantity, omUnitprice, omTaxUnitPrice } = line
  const inMainUnits = [line.isDefault === '1' ? fzQuantity : omQuantity, omUnitprice, omTaxUnitPrice]
  return (counts === 'anyUnit' ? [salesUnitQuantity, salesUnitprice, salesTaxUnitPrice] : inMainUnits).map(number)
}

const lineChecks = (ways: SalesWays, places: Places): Checks<SalesOrderLine> => [
  ['数量', ({ omQuantity }) => isPositive(omQuantity)],
  [
    '数量的小数位',
    ({ omQuantity, omProductmodel }) =>
      rounded(number(omQuantity), productOf(omProductmodel)!.unitMeasure) === number(omQuantity),
  ],
  ['计划交期', ({ omExpectedtime }) => isDay(omExpectedtime)],
  ['Bom类型', ({ omBomtype }) => ['standardBom', 'customBom'].includes(omBomtype!)],
  ['折扣', ({ omDiscountrate }) => number(omDiscountrate) >= 0],
  ...(ways.counts === 'anyUnit' ? inAnyUnit(ways) : []),
  ...amountChecks(ways, places),
]

const inAnyUnit = (ways: SalesWays): Checks<SalesOrderLine> => [
  ['销售单位', ({ salesUnit }) => salesUnits.some(({ unitCode }) => unitCode === salesUnit)],
  ['销售数量', ({ salesUnitQuantity }) => isPositive(salesUnitQuantity)],
  [
    '转换系数',
    ({ salesUnitQuantity, meteringCoefficient, omQuantity, omProductmodel }) =>
      isNear(omQuantity, number(salesUnitQuantity) * number(meteringCoefficient), productOf(omProductmodel)!.unitMeasure),
  ],
  ['单价类别', ({ priceType }) => !ways.hasPriceTypes || nameOf('priceType', priceType)],
  ['单价(含税)', line => String(line.omGiftTag) === 'true' || isPositive(line.salesTaxUnitPrice)],
]

/**
 * Amounts have to agree to the cent with what they follow from. A price was rounded to be kept, and the amounts may still be those of
 * the one that was typed.
 */
function amountChecks(ways: SalesWays, places: Places): Checks<SalesOrderLine> {
  const kept = 0.5 / 10 ** Math.min(places.price, 4)
  const withTax = ({ omTaxrate }: SalesOrderLine) => 1 + number(omTaxrate) / 100
  const isAmount = (amount: unknown, exact: number, spread = 0) =>
    Math.abs(number(amount) - exact) < 0.5 / 10 ** places.money + spread + 1e-6
  return [
    ['税率', ({ omTaxrate }) => number(omTaxrate) >= 0],
    [
      '单价',
      line => {
        const [quantity, price, taxPrice] = sold(line, ways)
        const spread = kept * (1 + withTax(line)) + 1 / 10 ** places.money / quantity
        return Math.abs(taxPrice - price * withTax(line)) < spread + 1e-6
      },
    ],
    [
      '金额(含税)',
      line => {
        const [quantity, , taxPrice] = sold(line, ways)
        return isAmount(line.omTaxSaleAmount, taxPrice * quantity, kept * quantity)
      },
    ],
    ['金额(不含税)', line => isAmount(line.omSaleAmount, number(line.omTaxSaleAmount) / withTax(line))],
    ['税额', line => isAmount(line.omTaxAmount, number(line.omTaxSaleAmount) - number(line.omSaleAmount))],
    ['原价', line => isNear(line.omTaxPrice, number(line.omPrice) * withTax(line), places.price)],
    [
      '原价金额',
      line => {
        const [quantity] = sold(line, ways)
        const factor = ways.counts === 'anyUnit' ? number(line.meteringCoefficient) : 1
        return isAmount(line.omTaxProAmount, number(line.omTaxPrice) * factor * quantity)
      },
    ],
    ['原价金额(不含税)', line => isAmount(line.omProAmount, number(line.omTaxProAmount) / withTax(line))],
  ]
}

export function linesFault(lines: SalesOrderLine[] | null | undefined, ways: SalesWays, places: Places) {
  if (!lines?.length) return '请选择产品信息'
  const unknown = lines.find(({ omProductmodel }) => !productOf(omProductmodel))
  if (unknown) return `产品${unknown.omProductmodel}不存在`
  for (const [at, line] of lines.entries()) {
    if (Number(line.index) !== at) return '产品行号有误'
    const fault = faultOf(lineChecks(ways, places), line)
    if (fault) return `${line.omProductname}: ${fault}有误`
  }
  return undefined
}

export function totalsFault(sent: object, lines: SalesOrderLine[]) {
  const given = sent as Partial<Record<string, unknown>>
  const wrong = Object.entries(totalsOf(lines)).find(([field, total]) => !isNear(given[field], total, 6))
  return wrong && `订单合计(${wrong[0]})与产品不一致`
}

/** Products whose bill of materials nobody has finished. What is sold as it is bought needs none. */
export const incompleteProducts = (lines: SalesOrderLine[]) =>
  lines.filter(line => line.isDirectSelling !== 'Y' && productOf(line.omProductmodel)?.isIncomplete)
