import type { SalesOrder, SalesOrderLine } from '@/business/sales/records'
import type { Person } from '../people'
import { isDay } from '../records'
import { factories } from '../warehouse/places'
import { amountFault, half, isNear, number } from './amounts'
import { currencies, customerOf, nameOf } from './customers'
import { rounded, totalsOf, type Places } from './figures'
import { productOf, salesUnits } from './products'
import type { SalesWays } from './ways'

type Checks<Checked> = [name: string, isRight: (checked: Checked) => unknown][]
/** What is wrong first. */
function faultOf<Checked>(checks: Checks<Checked>, checked: Checked) {
  const wrong = checks.find(([, isRight]) => !isRight(checked))
  return wrong && `${wrong[0]}有误`
}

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
export const headFault = (head: SalesOrder, people: Person[]) => faultOf(headChecks(people), head)

const lineChecks = (ways: SalesWays): Checks<SalesOrderLine> => [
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
]

const inAnyUnit = (ways: SalesWays): Checks<SalesOrderLine> => [
  ['销售单位', ({ salesUnit }) => salesUnits.some(({ unitCode }) => unitCode === salesUnit)],
  ['销售数量', ({ salesUnitQuantity }) => isPositive(salesUnitQuantity)],
  [
    '转换系数',
    ({ salesUnitQuantity, meteringCoefficient, omQuantity, omProductmodel }) =>
      isNear(omQuantity, number(salesUnitQuantity) * number(meteringCoefficient), half(productOf(omProductmodel)!.unitMeasure)),
  ],
  ['单价类别', ({ priceType }) => !ways.hasPriceTypes || nameOf('priceType', priceType)],
  ['单价(含税)', line => String(line.omGiftTag) === 'true' || isPositive(line.salesTaxUnitPrice)],
]

/** The quantity and the prices that count, which editions keep in different fields. */
const sold = (line: SalesOrderLine, { counts }: SalesWays) =>
  counts === 'anyUnit'
    ? { quantity: line.salesUnitQuantity, price: line.salesUnitprice, taxPrice: line.salesTaxUnitPrice }
    : {
        quantity: line.isDefault === '1' ? line.fzQuantity : line.omQuantity,
        price: line.omUnitprice,
        taxPrice: line.omTaxUnitPrice,
      }

/** What only orders say beside their amounts: the tax, and what the same would have cost by the list. */
function listChecks(ways: SalesWays, places: Places): Checks<SalesOrderLine> {
  const withTax = ({ omTaxrate }: SalesOrderLine) => 1 + number(omTaxrate) / 100
  const isAmount = (amount: unknown, exact: number) => isNear(amount, exact, half(places.money))
  return [
    ['税额', line => isAmount(line.omTaxAmount, number(line.omTaxSaleAmount) - number(line.omSaleAmount))],
    ['原价', line => isNear(line.omTaxPrice, number(line.omPrice) * withTax(line), half(places.price))],
    [
      '原价金额',
      line => {
        const factor = ways.counts === 'anyUnit' ? number(line.meteringCoefficient) : 1
        return isAmount(line.omTaxProAmount, number(line.omTaxPrice) * factor * number(sold(line, ways).quantity))
      },
    ],
    ['原价金额(不含税)', line => isAmount(line.omProAmount, number(line.omTaxProAmount) / withTax(line))],
  ]
}

function lineFault(line: SalesOrderLine, ways: SalesWays, places: Places) {
  const { omSaleAmount: amount, omTaxSaleAmount: taxAmount, omTaxrate: taxRate } = line
  return (
    faultOf(lineChecks(ways), line) ??
    amountFault({ ...sold(line, ways), amount, taxAmount, taxRate }, places) ??
    faultOf(listChecks(ways, places), line)
  )
}

export function linesFault(lines: SalesOrderLine[] | null | undefined, ways: SalesWays, places: Places) {
  if (!lines?.length) return '请选择产品信息'
  const unknown = lines.find(({ omProductmodel }) => !productOf(omProductmodel))
  if (unknown) return `产品${unknown.omProductmodel}不存在`
  for (const [at, line] of lines.entries()) {
    if (Number(line.index) !== at) return '产品行号有误'
    const fault = lineFault(line, ways, places)
    if (fault) return `${line.omProductname}: ${fault}`
  }
  return undefined
}

export function totalsFault(sent: object, lines: SalesOrderLine[]) {
  const given = sent as Partial<Record<string, unknown>>
  const wrong = Object.entries(totalsOf(lines)).find(([field, total]) => !isNear(given[field], total, half(6)))
  return wrong && `订单合计(${wrong[0]})与产品不一致`
}

/** Products whose bill of materials nobody has finished. What is sold as it is bought needs none. */
export const incompleteProducts = (lines: SalesOrderLine[]) =>
  lines.filter(line => line.isDirectSelling !== 'Y' && productOf(line.omProductmodel)?.isIncomplete)
