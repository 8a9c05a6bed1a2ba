import type { Places } from './figures'

/** Nothing at all is no number, not 0. */
export const number = (value: unknown) => (value === null || value === '' ? NaN : Number(value))
/** How far a rounded number may be from the exact one. */
export const half = (places: number) => 0.5 / 10 ** places
/** `spread`: what may have been rounded away. Binary fractions lose a little more. */
export const isNear = (one: unknown, other: number, spread: number) => Math.abs(number(one) - other) <= spread + 1e-6

interface Priced {
  quantity: unknown
  price: unknown
  taxPrice: unknown
  amount: unknown
  taxAmount: unknown
  taxRate: unknown
}

/**
 * Amounts have to follow from their prices, to the last place of the currency. A price was rounded to be kept, and the amounts may still
 * be those of the one that was typed. The same holds for what is ordered, delivered and given back.
 */
export function amountFault({ quantity, price, taxPrice, amount, taxAmount, taxRate }: Priced, places: Places) {
  const withTax = 1 + number(taxRate) / 100
  const kept = half(Math.min(places.price, 4))
  const last = half(places.money)
  if (!(withTax >= 1)) return '税率有误'
  if (!isNear(taxPrice, number(price) * withTax, kept * (1 + withTax) + (2 * last) / number(quantity))) return '单价有误'
  if (!isNear(taxAmount, number(taxPrice) * number(quantity), last + kept * number(quantity))) return '金额(含税)有误'
  return isNear(amount, number(taxAmount) / withTax, last) ? undefined : '金额(不含税)有误'
}
