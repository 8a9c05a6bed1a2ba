import type { DeliveredFrom } from '@/business/sales/deliveries/records'
import type { Counted } from '@/business/sales/lines/counting/counted'
import type { Places } from '@/business/sales/lines/currency'
import { decimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { ReturnLine } from '../records'
import { inReturnUnits } from './units'

/** What has left of an ordered line and has not come back yet, in the unit of its sale. Nothing: nobody knows. */
export const returnable = ({ salesStockOut, sumReturnQuantity }: ReturnLine) =>
  isNull(salesStockOut) ? undefined : Math.max(0, decimal(salesStockOut).minus(decimal(sumReturnQuantity)).toNumber())

/**
 * All that follows from a quantity, a unit or packages that the line has by now. Of what was ordered, no more comes back than has left,
 * in whichever unit it was typed: then it `isCut`.
 */
export function countReturned(line: ReturnLine, counted: Counted, { from, places }: { from: DeliveredFrom; places: Places }) {
  const change = inReturnUnits.count(line, counted, places)
  const most = from === 'order' ? returnable(line) : undefined
  if (most === undefined || !(storedNumber(change.returnUnitQuantity)! > most)) return { change, isCut: false }
  // Half a box may have left, also where boxes are only counted as whole ones.
  const cut: ReturnLine = { ...line, returnUnitQuantity: most, returnUnitMeasure: 6 }
  return { change: inReturnUnits.count(cut, 'salesUnitQuantity', places), isCut: true }
}

/** A new line, with all that follows from the quantity with which it begins. */
export const begun = (line: ReturnLine, from: DeliveredFrom, places: Places): ReturnLine => ({
  ...line,
  ...countReturned(line, 'salesUnitQuantity', { from, places }).change,
})
