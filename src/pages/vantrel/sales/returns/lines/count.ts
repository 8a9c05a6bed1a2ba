import type { LineOrigin } from '@/business/sales/deliveries/records'
import type { CountedField } from '@/business/sales/lines/counting/countedFields'
import type { Places } from '@/business/sales/lines/currency'
import { decimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { ReturnLine } from '../records'
import { returnCounting } from './units'

/** Quantity of an order line that was delivered and not returned yet, in the sales unit. Undefined if unknown. */
export const returnableQuantity = ({ salesStockOut, sumReturnQuantity }: ReturnLine) =>
  isNull(salesStockOut) ? undefined : Math.max(0, decimal(salesStockOut).minus(decimal(sumReturnQuantity)).toNumber())

/**
 * Calculates the figures that follow from the quantity, unit or packages of a line. Order lines are limited to what was
 * delivered: `isCut` if the quantity was reduced.
 */
export function calculateReturn(
  line: ReturnLine,
  changedField: CountedField,
  { origin, places }: { origin: LineOrigin; places: Places },
) {
  const change = returnCounting.count(line, changedField, places)
  const maximum = origin === 'order' ? returnableQuantity(line) : undefined
  if (maximum === undefined || !(storedNumber(change.returnUnitQuantity)! > maximum)) return { change, isCut: false }
  // Half a box may have been delivered even if the unit only allows whole boxes.
  const reducedLine: ReturnLine = { ...line, returnUnitQuantity: maximum, returnUnitMeasure: 6 }
  return { change: returnCounting.count(reducedLine, 'salesUnitQuantity', places), isCut: true }
}

/** Completes a new line with the figures that follow from its first quantity. */
export const withFigures = (line: ReturnLine, origin: LineOrigin, places: Places): ReturnLine => ({
  ...line,
  ...calculateReturn(line, 'salesUnitQuantity', { origin, places }).change,
})
