import type { Places } from './figures'

/** Converts a value to a number. Null and an empty text become NaN instead of 0. */
export const toNumber = (value: unknown) => (value === null || value === '' ? NaN : Number(value))
/** Largest difference between a number and its rounded value. */
export const roundingError = (places: number) => 0.5 / 10 ** places
/** `tolerance` allows for rounding. The small constant covers binary fractions. */
export const isNear = (value: unknown, exact: number, tolerance: number) => Math.abs(toNumber(value) - exact) <= tolerance + 1e-6

interface PricedLine {
  quantity: unknown
  price: unknown
  taxPrice: unknown
  amount: unknown
  taxAmount: unknown
  taxRate: unknown
}

/**
 * Checks that amounts follow from their prices, to the last decimal place of the currency, and returns an error message if not.
 * Prices are stored rounded, so the amounts may have been computed from the unrounded price. Used for orders, deliveries and
 * returns.
 */
export function amountFault({ quantity, price, taxPrice, amount, taxAmount, taxRate }: PricedLine, places: Places) {
  const withTax = 1 + toNumber(taxRate) / 100
  const priceError = roundingError(Math.min(places.price, 4))
  const amountError = roundingError(places.money)
  if (!(withTax >= 1)) return '税率有误'
  if (!isNear(taxPrice, toNumber(price) * withTax, priceError * (1 + withTax) + (2 * amountError) / toNumber(quantity)))
    return '单价有误'
  if (!isNear(taxAmount, toNumber(taxPrice) * toNumber(quantity), amountError + priceError * toNumber(quantity)))
    return '金额(含税)有误'
  return isNear(amount, toNumber(taxAmount) / withTax, amountError) ? undefined : '金额(不含税)有误'
}
