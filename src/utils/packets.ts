import { decimal } from './decimal'

/**
 * Converts a quantity in kilograms to a number of small packets, and back. `grammage` is the weight of a packet; without one
 * there are 0 packets.
 */
export const packetsOf = (quantity: unknown, grammage: unknown) =>
  decimal(grammage).eq(0) ? decimal(0) : decimal(quantity).times(1000).div(decimal(grammage))
export const quantityOf = (packets: unknown, grammage: unknown) => decimal(packets).times(decimal(grammage)).div(1000)
