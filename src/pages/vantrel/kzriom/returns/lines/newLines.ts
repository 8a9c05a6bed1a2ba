import type { OrderedLine } from '@/business/sales/deliveries/records'
import { number, placesOf } from '@/business/sales/lines/counting/counted'
import type { Places } from '@/business/sales/lines/currency'
import { isSameId } from '@/utils/tool'
import type { ReturnLine } from '../records'
import { begun } from './count'

/** What the line of an order hands on as it is, and what counts as 0 where it does not say. */
type SharedField = keyof OrderedLine & keyof ReturnLine
const sameFields: SharedField[] = [
  'omProductindex',
  'omProductmodel',
  'omProductname',
  'omProductspecification',
  'omUnit',
  'unitMeasure',
  'fzUnitCode',
  'fzUnitName',
  'fzCoefficient',
  'omTaxrate',
  'omReturnstock',
  'omCustProductName',
  'omPropertyValues',
  'omCustDemand',
  'omGiftTag',
  'omFaccode',
  'omFacname',
  'omOrderno',
  'omSettlcurrency',
  'omSettlcurrencycn',
]
const figures: SharedField[] = [
  'salesStockOut',
  'omStockout',
  'salesUnitQuantity',
  'omSaleAmount',
  'omTaxSaleAmount',
  'meteringCoefficient',
]

const text = (value: unknown) => String(value ?? '')

/** Of the main unit itself, a service may not say how many main units it has. */
function withFactor(line: ReturnLine): ReturnLine {
  const isKnown = !!number(line.meteringCoefficient)
  const isMain = isSameId(line.returnUnit, line.omUnit)
  return { ...line, hasCoefficient: isKnown || isMain, ...(!isKnown && isMain && { meteringCoefficient: 1 }) }
}

/** The line of an order as it comes back: in the unit of its sale, and for its price. */
function orderedReturn(ordered: OrderedLine, places: Places): ReturnLine {
  const { omProductmodel, omProductname } = ordered
  const line: ReturnLine = {
    ...Object.fromEntries(sameFields.map(name => [name, ordered[name]])),
    ...Object.fromEntries(figures.map(name => [name, number(ordered[name])])),
    omProductmodel,
    omProductname,
    row_id: text(ordered.id),
    omProductinfoid: ordered.id,
    sumReturnQuantity: number(ordered.salesStockReturnNum),
    unStockout: number(ordered.notStockout),
    returnUnit: text(ordered.salesUnit),
    returnUnitName: ordered.salesUnitName,
    returnUnitMeasure: number(ordered.salesUnitMeasure),
    returnUnitQuantity: number(ordered.omReturnQuantity),
    omUnitName: text(ordered.unitName),
    omFzUnitCode: text(ordered.fzUnitCode),
    fzUnitMeasure: placesOf(ordered.fzUnitMeasure),
    returnUnitPrice: number(ordered.salesUnitprice),
    returnTaxUnitPrice: number(ordered.salesTaxUnitPrice),
    omReturnStock: text(ordered.omReturnstock),
    omReturnstockName: text(ordered.omReturnstockName),
    omORderDate: ordered.omOrderDate,
    moneyDecimal: places.money,
    remark: '',
  }
  return begun(withFactor(line), 'order', places)
}

export const orderedReturns = (chosen: OrderedLine[], places: Places) => chosen.map(line => orderedReturn(line, places))

/** The lines of a stored return as they are worked on. */
export const storedReturns = (lines?: ReturnLine[] | null): ReturnLine[] =>
  (lines ?? []).map(line => ({
    ...withFactor(line),
    omReturnStock: line.omReturnStock || line.omReturnstock || '',
    workedOut: undefined,
  }))
