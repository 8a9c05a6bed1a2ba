import { toRaw } from 'vue'
import { cutDecimal, decimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine } from '../records'

/** What is in stock, in the unit of the delivery. Of 18 pieces only one box of 12 can leave. */
export const stockOf = ({ stockNum, meteringCoefficient, deliverUnitMeasure }: DeliveryLine) =>
  isNull(stockNum) || !storedNumber(meteringCoefficient)
    ? undefined
    : cutDecimal(decimal(stockNum).div(decimal(meteringCoefficient)), storedNumber(deliverUnitMeasure) ?? 0).toNumber()

/** Lines whose quantity nobody has typed. */
const proposed = new WeakSet()
export const isTyped = (line: DeliveryLine) => !proposed.has(toRaw(line))
export const wasTyped = (line: DeliveryLine) => void proposed.delete(toRaw(line))

/** All that still waits is to leave, or as much of it as is in stock where that is a limit. */
export function propose(line: DeliveryLine, { counting }: DeliveryEdition, { checkAvailable }: DeliveryLimits) {
  const { inSalesUnits } = counting
  const [waits, stock] = [line.waitDeliverQuantity, inSalesUnits ? stockOf(line) : line.stockNum].map(decimal)
  const quantity = checkAvailable && stock.lt(waits) ? stock : waits
  const places = storedNumber(inSalesUnits ? line.deliverUnitMeasure : line.unitMeasure) ?? (inSalesUnits ? 0 : 6)
  counting.write(line, counting.counted, Math.max(0, cutDecimal(quantity, places).toNumber()))
  proposed.add(toRaw(line))
}
