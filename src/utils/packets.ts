import { decimal } from './decimal'

/** How many small packets a quantity in kilograms gives, and the other way round; nothing without a weight of the packet. */
export const packetsOf = (quantity: unknown, grammage: unknown) =>
  decimal(grammage).eq(0) ? decimal(0) : decimal(quantity).times(1000).div(decimal(grammage))
export const quantityOf = (packets: unknown, grammage: unknown) => decimal(packets).times(decimal(grammage)).div(1000)
