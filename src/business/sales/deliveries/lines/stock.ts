import { toRaw } from 'vue'
import { cutDecimal, decimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine } from '../records'
import type { Worded } from './entered'

/** What is in stock, in the unit of the delivery. Of 18 pieces only one box of 12 can leave. */
export const stockOf = ({ stockNum, meteringCoefficient, deliverUnitMeasure }: DeliveryLine) =>
  isNull(stockNum) || !storedNumber(meteringCoefficient)
    ? undefined
    : cutDecimal(decimal(stockNum).div(decimal(meteringCoefficient)), storedNumber(deliverUnitMeasure) ?? 0).toNumber()

/** The field in which it is said how much leaves, or comes back. */
export const quantityField = ({ words }: Worded) =>
  words.names[words.counts === 'salesUnits' ? 'salesUnitQuantity' : 'omQuantity']!

/** Lines whose quantity nobody has typed. */
const proposed = new WeakSet()
export const isTyped = (line: DeliveryLine) => !proposed.has(toRaw(line))
export const wasTyped = (line: DeliveryLine) => void proposed.delete(toRaw(line))

/** All that still waits is to leave, or as much of it as is in stock where that is a limit. */
export function propose(line: DeliveryLine, edition: DeliveryEdition, { checkAvailable }: DeliveryLimits) {
  const inUnits = edition.words.counts === 'salesUnits'
  const [waits, stock] = [line.waitDeliverQuantity, inUnits ? stockOf(line) : line.stockNum].map(decimal)
  const quantity = checkAvailable && stock.lt(waits) ? stock : waits
  const places = storedNumber(inUnits ? line.deliverUnitMeasure : line.unitMeasure) ?? (inUnits ? 0 : 6)
  line[quantityField(edition)] = Math.max(0, cutDecimal(quantity, places).toNumber())
  proposed.add(toRaw(line))
}
