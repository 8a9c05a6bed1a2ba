import type { DeliverableLines, DeliveryLimits } from './records'

/** Reads the limits for delivery lines, which services send as strings. */
export const limitsOf = ({ checkAvailable, requiredStock }: DeliverableLines): DeliveryLimits => ({
  checkAvailable: String(checkAvailable) === 'true',
  requiredStock: String(requiredStock) === 'true',
})
