import type { SalesOrderLine } from '@/business/sales/records'

export interface Places {
  price: number
  money: number
}

/** Prices and amounts are reckoned in binary fractions, halves upwards. */
export const rounded = (value: number, places: number) => Math.round(value * 10 ** places) / 10 ** places

/** What something costs without tax: `price` for a unit of the sale, `listPrice` for a main unit, of which it has `factor`. */
export interface Sale {
  price: number
  listPrice: number
  factor: number
  quantity: number
  taxRate: number
}

/** The amounts of a sale. The one with tax comes first; the others follow from it. */
export function amountsOf({ price, listPrice, factor, quantity, taxRate }: Sale, places: Places) {
  const withTax = 1 + taxRate / 100
  const taxPrice = rounded(price * withTax, places.price)
  const omTaxSaleAmount = rounded(taxPrice * quantity, places.money)
  const omSaleAmount = rounded(omTaxSaleAmount / withTax, places.money)
  const omTaxProAmount = rounded(rounded(listPrice * withTax, places.price) * factor * quantity, places.money)
  return {
    taxPrice,
    omTaxSaleAmount,
    omSaleAmount,
    omTaxAmount: rounded(omTaxSaleAmount - omSaleAmount, places.money),
    omTaxProAmount,
    omProAmount: rounded(omTaxProAmount / withTax, places.money),
  }
}

/** What an order comes to, by the fields in which it is sent. */
const totalled = {
  quantity: 'omQuantity',
  omProAmount: 'omProAmount',
  omTaxProAmount: 'omTaxProAmount',
  omSaleAmount: 'omSaleAmount',
  omTaxAmount: 'omTaxAmount',
  omTaxSaleAmount: 'omTaxSaleAmount',
} as const
export type Totals = Record<keyof typeof totalled, number>

export const totalsOf = (lines: SalesOrderLine[]) =>
  Object.fromEntries(
    Object.entries(totalled).map(([total, field]) => [
      total,
      rounded(
        lines.reduce((sum, line) => sum + Number(line[field] ?? 0), 0),
        6,
      ),
    ]),
  ) as Totals
