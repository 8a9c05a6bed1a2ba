import { storedText } from '@/utils/decimal'

/** "12.5 千克". What nobody has counted yet is none. */
export const amount = (quantity: unknown, unit?: string | null) => `${storedText(quantity || 0)} ${unit ?? ''}`
