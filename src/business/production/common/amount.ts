import { shortenNumbers } from '@/utils/decimal'

/** Quantity with its unit, such as "12.5 千克". A missing quantity is shown as 0. */
export const amount = (quantity: unknown, unit?: string | null) => `${shortenNumbers(quantity || 0)} ${unit ?? ''}`
