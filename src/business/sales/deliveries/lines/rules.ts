import type { DeliveryEdition } from '../edition'
import type { DeliveredFrom, DeliveryLimits, DeliveryLine } from '../records'

interface Ways {
  edition: DeliveryEdition
  from: DeliveredFrom
  limits: DeliveryLimits
  /** The goods are inspected before they leave. */
  isInspected: boolean
}

/** What is wrong first with the lines of a delivery before it is sent, and with which of them. */
export function lineFault(_lines: DeliveryLine[], _ways: Ways): { text: string; line: DeliveryLine } | undefined {
  return undefined
}
