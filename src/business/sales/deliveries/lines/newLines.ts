import { isNull, randomLenNum } from '@/utils/tool'
import type { Places } from '../../lines/currency'
import type { DeliveryEdition } from '../edition'
import type { CustomerProduct, DeliveryLimits, DeliveryLine } from '../records'

const key = () => randomLenNum(8, true)

/** The lines of a stored delivery as they are worked on. */
export const storedLines = (lines?: DeliveryLine[] | null): DeliveryLine[] =>
  (lines ?? []).map(line => ({ ...line, row_id: isNull(line.omProductinfoid) ? key() : String(line.omProductinfoid) }))

/** Lines of orders as they are to be delivered, each with the quantity that is proposed. */
export function orderedLines(_found: DeliveryLine[], _edition: DeliveryEdition, _limits: DeliveryLimits, _places: Places) {
  return [] as DeliveryLine[]
}

/** Products of a customer as they are to be delivered. */
export function productLines(_products: CustomerProduct[], _edition: DeliveryEdition, _places: Places) {
  return [] as DeliveryLine[]
}
