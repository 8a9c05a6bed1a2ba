import { toRaw } from 'vue'
import { cutDecimal, decimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine } from '../records'

/** Available stock in the delivered unit, rounded down: 18 pieces are one box of 12. Undefined if it is unknown. */
export const stockOf = ({ stockNum, meteringCoefficient, deliverUnitMeasure }: DeliveryLine) =>
  isNull(stockNum) || !storedNumber(meteringCoefficient)
    ? undefined
    : cutDecimal(decimal(stockNum).div(decimal(meteringCoefficient)), storedNumber(deliverUnitMeasure) ?? 0).toNumber()

/** Lines whose quantity was proposed, and not entered by the user. */
const proposedLines = new WeakSet()
export const hasEnteredQuantity = (line: DeliveryLine) => !proposedLines.has(toRaw(line))
export const noteEnteredQuantity = (line: DeliveryLine) => void proposedLines.delete(toRaw(line))

/** Sets the quantity to what remains of the order or, if the stock is a limit, to the available part of it. */
export function propose(line: DeliveryLine, { counting }: DeliveryEdition, { checkAvailable }: DeliveryLimits) {
  const { inSalesUnits } = counting
  const [remaining, stock] = [line.waitDeliverQuantity, inSalesUnits ? stockOf(line) : line.stockNum].map(decimal)
  const quantity = checkAvailable && stock.lt(remaining) ? stock : remaining
  const places = storedNumber(inSalesUnits ? line.deliverUnitMeasure : line.unitMeasure) ?? (inSalesUnits ? 0 : 6)
  counting.write(line, counting.countedField, Math.max(0, cutDecimal(quantity, places).toNumber()))
  proposedLines.add(toRaw(line))
}
