import type { DeliverableLines, DeliveryLimits } from './records'

/** What lines have to keep to, as a service says it. */
export const limitsOf = ({ checkAvailable, requiredStock }: DeliverableLines): DeliveryLimits => ({
  checkAvailable: String(checkAvailable) === 'true',
  requiredStock: String(requiredStock) === 'true',
})
