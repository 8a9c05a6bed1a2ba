import type { SalesOrderLine } from '@/business/sales/records'

export interface Places {
  price: number
  money: number
}

/** Rounds prices and amounts half up, with binary fractions. */
export const roundTo = (value: number, places: number) => Math.round(value * 10 ** places) / 10 ** places

/**
 * Prices without tax: `price` for one sales unit, `listPrice` for one main unit. `factor` is the number of main units in a sales
 * unit.
 */
export interface Sale {
  price: number
  listPrice: number
  factor: number
  quantity: number
  taxRate: number
}

/** Amounts of a sale. The amount with tax is computed first; the others follow from it. */
export function amountsOf({ price, listPrice, factor, quantity, taxRate }: Sale, places: Places) {
  const withTax = 1 + taxRate / 100
  const taxPrice = roundTo(price * withTax, places.price)
  const omTaxSaleAmount = roundTo(taxPrice * quantity, places.money)
  const omSaleAmount = roundTo(omTaxSaleAmount / withTax, places.money)
  const omTaxProAmount = roundTo(roundTo(listPrice * withTax, places.price) * factor * quantity, places.money)
  return {
    taxPrice,
    omTaxSaleAmount,
    omSaleAmount,
    omTaxAmount: roundTo(omTaxSaleAmount - omSaleAmount, places.money),
    omTaxProAmount,
    omProAmount: roundTo(omTaxProAmount / withTax, places.money),
  }
}

/** Totals of an order, each with the line field that it sums. */
const totalFields = {
  quantity: 'omQuantity',
  omProAmount: 'omProAmount',
  omTaxProAmount: 'omTaxProAmount',
  omSaleAmount: 'omSaleAmount',
  omTaxAmount: 'omTaxAmount',
  omTaxSaleAmount: 'omTaxSaleAmount',
} as const
export type Totals = Record<keyof typeof totalFields, number>

export const totalsOf = (lines: SalesOrderLine[]) =>
  Object.fromEntries(
    Object.entries(totalFields).map(([total, field]) => [
      total,
      roundTo(
        lines.reduce((sum, line) => sum + Number(line[field] ?? 0), 0),
        6,
      ),
    ]),
  ) as Totals
