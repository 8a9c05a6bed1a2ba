import { isAlike } from '@/kit/typed'
import { storedNumber } from '@/utils/decimal'
import { isNull, isSameId, randomLenNum } from '@/utils/tool'
import type { Places } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { CustomerProduct, DeliveryLimits, DeliveryLine } from '../records'
import { wholeMeasures } from './measures'
import { propose, stockOf } from './stock'

const newKey = () => randomLenNum(8, true)

/** Of the main unit itself, a service may not say how many main units it has. */
const withFactor = (line: DeliveryLine): DeliveryLine =>
  !storedNumber(line.meteringCoefficient) && isSameId(line.deliverUnit, line.omUnit) ? { ...line, meteringCoefficient: 1 } : line

/** Lumbrisk gives the customer's names of a product as plain texts. */
const storedNames = ({ custProductNameList: names, omCustProductNameList }: DeliveryLine) =>
  names ? names.map(name => ({ label: name, value: name })) : (omCustProductNameList ?? [])

/** The lines of a stored delivery as they are worked on. */
export const storedLines = (lines?: DeliveryLine[] | null): DeliveryLine[] =>
  (lines ?? []).map(withFactor).map((line): DeliveryLine => ({
    ...line,
    hasCoefficient: !isNull(line.meteringCoefficient),
    deliverStockNum: stockOf(line),
    omCustProductNameList: storedNames(line),
    workedOut: undefined,
  }))

/** All that follows from the quantity with which a new line begins. */
function begin(line: DeliveryLine, { counting, isMeasured }: DeliveryEdition, places: Places) {
  Object.assign(line, counting.count(line, counting.counted, places))
  return Object.assign(line, isMeasured && wholeMeasures(line))
}

/**
 * Lines of orders as they are to be delivered, each with the quantity that is proposed. One that is `present` already stays as it is
 * there: it would pass its limit twice.
 */
export function orderedLines(
  found: DeliveryLine[],
  edition: DeliveryEdition,
  limits: DeliveryLimits,
  placesOf: (line: DeliveryLine) => Places,
  present: DeliveryLine[] = [],
): DeliveryLine[] {
  const { counting, proposesQuantity } = edition
  const isFirst = ({ omProductinfoid: id }: DeliveryLine, at: number) =>
    ![...present, ...found.slice(0, at)].some(line => isSameId(line.omProductinfoid, id))
  return found.filter(isFirst).map(ordered => {
    const places = placesOf(ordered)
    // An ordered line is there only once, whoever has added it.
    const line = { ...withFactor(ordered), row_id: isNull(ordered.omProductinfoid) ? newKey() : String(ordered.omProductinfoid) }
    if (counting.inSalesUnits) {
      line.deliverUnitPrice = line.salesUnitprice ?? 0
      line.deliverTaxUnitPrice = line.salesTaxUnitPrice
      line.deliverStockNum = stockOf(line)
    }
    // What was agreed in the order stays, to the cent.
    if (!storedNumber(counting.figureOf(line, 'taxPrice')))
      Object.assign(line, counting.change(line, 'price', counting.figureOf(line, 'price') || 0, places))
    if (proposesQuantity) propose(line, edition, limits)
    else counting.write(line, counting.counted, '')
    if (edition.isMeasured) line.everyWeight ??= ''
    return begin(line, edition, places)
  })
}

/** What the service knows by now of lines that are present: it changes while a phone sleeps. Nothing typed changes. */
export function renewOrdered(present: DeliveryLine[], found: DeliveryLine[]) {
  for (const line of present) {
    const now = found.find(({ omProductinfoid }) => isSameId(omProductinfoid, line.omProductinfoid))
    // Of what the service no longer names nothing waits, whatever was stored.
    const { salesUnitQuantity, hasDeliverQuantity, waitDeliverQuantity = 0, stockNum } = now ?? {}
    Object.assign(line, { salesUnitQuantity, hasDeliverQuantity, waitDeliverQuantity })
    // Where none was chosen, it is the stock of all.
    if (now && isAlike(now.omDeliverstock, line.omDeliverstock)) Object.assign(line, { stockNum, deliverStockNum: stockOf(now) })
  }
}

/** Products of a customer as they are to be delivered. */
export const productLines = (products: CustomerProduct[], edition: DeliveryEdition, places: Places): DeliveryLine[] =>
  products.map(product => {
    const line = { ...edition.ofProduct!(product), row_id: newKey() }
    return begin(Object.assign(line, edition.counting.change(line, 'taxRate', line.omTaxrate, places)), edition, places)
  })
