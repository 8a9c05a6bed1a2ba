/*
 * Builds the lines that the return form edits, from order lines or from a stored return. An order
 * line is copied under the field names of a return, gets its coefficient settled and then has its
 * figures calculated, in that order, since the quantities depend on the coefficient. Lines of a
 * stored return keep their stored figures; just the coefficient and the warehouse are completed.
 */
import type { OrderedLine } from '@/business/sales/deliveries/records'
import { number, placesOf } from '@/business/sales/lines/counting/countedFields'
import type { Places } from '@/business/sales/lines/currency'
import { isSameId } from '@/utils/tool'
import type { ReturnLine } from '../records'
import { withFigures } from './count'

/** Fields that are copied from an order line to its return line. Figures are 0 if the order line omits them. */
type SharedField = keyof OrderedLine & keyof ReturnLine
/**
 * These are copied unchanged, so a null stays null. A field that needs a default or another name
 * is set in returnOfOrderLine instead.
 */
const copiedFields: SharedField[] = [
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
/**
 * An omitted salesStockOut thus becomes 0, which limits the return to 0, whereas null would mean
 * that the limit is unknown.
 */
const copiedFigures: SharedField[] = [
  'salesStockOut',
  'omStockout',
  'salesUnitQuantity',
  'omSaleAmount',
  'omTaxSaleAmount',
  'meteringCoefficient',
]

/**
 * Without the fallback, String would turn null into the word "null".
 */
const text = (value: unknown) => String(value ?? '')

/** Sets the coefficient of the main unit to 1 if the service omits it. */
function withCoefficient(line: ReturnLine): ReturnLine {
  // A coefficient of 0 counts as missing, just like null.
  const hasFactor = !!number(line.meteringCoefficient)
  const isMainUnit = isSameId(line.returnUnit, line.omUnit)
  // A unit other than the main one keeps its missing coefficient and gets hasCoefficient false,
  // because no factor can be assumed for it.
  return { ...line, hasCoefficient: hasFactor || isMainUnit, ...(!hasFactor && isMainUnit && { meteringCoefficient: 1 }) }
}

/** Return line of an order line, with its sales unit and price. */
function returnOfOrderLine(orderLine: OrderedLine, places: Places): ReturnLine {
  // Both names are set again below because Object.fromEntries hides from the compiler which fields
  // it fills.
  const { omProductmodel, omProductname } = orderLine
  const line: ReturnLine = {
    ...Object.fromEntries(copiedFields.map(name => [name, orderLine[name]])),
    ...Object.fromEntries(copiedFigures.map(name => [name, number(orderLine[name])])),
    omProductmodel,
    omProductname,
    row_id: text(orderLine.id),
    omProductinfoid: orderLine.id,
    sumReturnQuantity: number(orderLine.salesStockReturnNum),
    unStockout: number(orderLine.notStockout),
    returnUnit: text(orderLine.salesUnit),
    returnUnitName: orderLine.salesUnitName,
    returnUnitMeasure: number(orderLine.salesUnitMeasure),
    returnUnitQuantity: number(orderLine.omReturnQuantity),
    omUnitName: text(orderLine.unitName),
    omFzUnitCode: text(orderLine.fzUnitCode),
    fzUnitMeasure: placesOf(orderLine.fzUnitMeasure),
    returnUnitPrice: number(orderLine.salesUnitprice),
    returnTaxUnitPrice: number(orderLine.salesTaxUnitPrice),
    omReturnStock: text(orderLine.omReturnstock),
    omReturnstockName: text(orderLine.omReturnstockName),
    omORderDate: orderLine.omOrderDate,
    moneyDecimal: places.money,
    remark: '',
  }
  // Origin "order" applies the limit to a quantity that the order line already brings along.
  return withFigures(withCoefficient(line), 'order', places)
}

export const returnsOfOrderLines = (orderLines: OrderedLine[], places: Places) =>
  orderLines.map(line => returnOfOrderLine(line, places))

/** Editable lines of a stored return. */
export const editableLines = (lines?: ReturnLine[] | null): ReturnLine[] =>
  (lines ?? []).map(line => ({
    ...withCoefficient(line),
    omReturnStock: line.omReturnStock || line.omReturnstock || '',
    calculatedFields: undefined,
  }))
