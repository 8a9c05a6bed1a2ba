import { isAlike } from '@/kit/mergeForm'
import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId, randomLenNum } from '@/utils/tool'
import type { Places } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { CustomerProduct, DeliveryLimits, DeliveryLine } from '../records'
import { wholeMeasures } from './measures'
import { propose, stockOf } from './stock'

const newKey = () => randomLenNum(8, true)

/** Adds the factor 1 to lines in the main unit, for which a service may leave it out. */
const withFactor = (line: DeliveryLine): DeliveryLine =>
  !storedNumber(line.meteringCoefficient) && isSameId(line.deliverUnit, line.omUnit) ? { ...line, meteringCoefficient: 1 } : line

/** The customer's names for a product as options of a pick list. Lumbrisk sends them as strings. */
const storedNames = ({ custProductNameList: names, omCustProductNameList }: DeliveryLine) =>
  names ? names.map(name => ({ label: name, value: name })) : (omCustProductNameList ?? [])

/** Converts the lines of a stored delivery for the form. */
export const storedLines = (lines?: DeliveryLine[] | null): DeliveryLine[] =>
  (lines ?? []).map(withFactor).map((line): DeliveryLine => ({
    ...line,
    hasCoefficient: !isNull(line.meteringCoefficient),
    deliverStockNum: stockOf(line),
    omCustProductNameList: storedNames(line),
    calculatedFields: undefined,
  }))

/** Calculates a new line from its initial quantity. */
function calculateNewLine(line: DeliveryLine, { counting, isMeasured }: DeliveryEdition, places: Places) {
  Object.assign(line, counting.count(line, counting.countedField, places))
  return Object.assign(line, isMeasured && wholeMeasures(line))
}

/**
 * Creates delivery lines for order lines, with a proposed quantity if the edition has one. Order lines that are already in
 * `presentLines` are left out, since two delivery lines could together exceed the ordered quantity.
 */
export function orderedLines(
  orderLines: DeliveryLine[],
  edition: DeliveryEdition,
  limits: DeliveryLimits,
  placesOf: (line: DeliveryLine) => Places,
  presentLines: DeliveryLine[] = [],
): DeliveryLine[] {
  const { counting, proposesQuantity } = edition
  const isFirst = ({ omProductinfoid: id }: DeliveryLine, at: number) =>
    ![...presentLines, ...orderLines.slice(0, at)].some(line => isSameId(line.omProductinfoid, id))
  return orderLines.filter(isFirst).map(orderLine => {
    const places = placesOf(orderLine)
    // A delivery contains an order line only once, so its id is the key, whichever user has added it.
    const line = {
      ...withFactor(orderLine),
      row_id: isNull(orderLine.omProductinfoid) ? newKey() : String(orderLine.omProductinfoid),
    }
    if (counting.inSalesUnits) {
      line.deliverUnitPrice = line.salesUnitprice ?? 0
      line.deliverTaxUnitPrice = line.salesTaxUnitPrice
      line.deliverStockNum = stockOf(line)
    }
    // An agreed price with tax is kept exactly, so it is only calculated if it is missing.
    if (!storedNumber(counting.figureOf(line, 'taxPrice')))
      Object.assign(line, counting.change(line, 'price', counting.figureOf(line, 'price') || 0, places))
    if (proposesQuantity) propose(line, edition, limits)
    else counting.write(line, counting.countedField, '')
    if (edition.isMeasured) line.everyWeight ??= ''
    return calculateNewLine(line, edition, places)
  })
}

/** Updates the remaining quantities and the stock of lines, and leaves what the user has entered. */
export function updateSupplyFigures(lines: DeliveryLine[], orderLines: DeliveryLine[]) {
  for (const line of lines) {
    const currentLine = orderLines.find(({ omProductinfoid }) => isSameId(omProductinfoid, line.omProductinfoid))
    // If a line is missing in the answer, nothing of it remains to be delivered.
    const { salesUnitQuantity, hasDeliverQuantity, waitDeliverQuantity = 0, stockNum } = currentLine ?? {}
    Object.assign(line, { salesUnitQuantity, hasDeliverQuantity, waitDeliverQuantity })
    // The stock refers to the chosen warehouse, or to all of them if none is chosen.
    if (currentLine && isAlike(currentLine.omDeliverstock, line.omDeliverstock))
      Object.assign(line, { stockNum, deliverStockNum: stockOf(currentLine) })
  }
}

/** Creates delivery lines for products without an order. */
export const productLines = (products: CustomerProduct[], edition: DeliveryEdition, places: Places): DeliveryLine[] =>
  products.map(product => {
    const line = { ...edition.lineOfProduct!(product), row_id: newKey() }
    return calculateNewLine(
      Object.assign(line, edition.counting.change(line, 'taxRate', line.omTaxrate, places)),
      edition,
      places,
    )
  })
