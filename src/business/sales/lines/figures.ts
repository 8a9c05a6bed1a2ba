import { storedNumber, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { FigureField, Quantity, SalesOrderLine } from '../records'
import type { Places } from './currency'

type Line = SalesOrderLine
type Field = FigureField<Line>
/** The fields of a line that hold its quantity, prices and amounts, and how the service rounds them. */
export interface LineFields {
  price: Field
  taxPrice: Field
  /** The quantity by which the price is multiplied, which may be the one in auxiliary units. */
  quantity: (line: Line) => Quantity | null | undefined
  amount: Field
  taxAmount: Field
  /** For orders, which also have list prices: how many units with that price are in one sold unit. */
  listPriceUnits?: (line: Line) => number
  round: (value: number, places: number) => number
  /** Rounds or formats an entered price for storage. */
  storedPrice: (price: number, places: number) => number | string
}
/** Unit price and amount of a line, each without and with tax. */
export type PriceFigure = 'price' | 'taxPrice' | 'amount' | 'taxAmount'

/** The value that has changed, by the user or by an answer of the service. */
export type ChangedFigure = 'quantity' | 'taxRate' | 'discount' | PriceFigure

export const isGift = ({ omGiftTag }: Pick<Line, 'omGiftTag'>) => String(omGiftTag) === 'true'

/**
 * Recalculates a line after one of its values has changed to `value`. Only a changed quantity is read from the
 * line itself. A quantity keeps the prices; a price sets the other price and the discount; a tax rate keeps the
 * prices without tax; an amount sets the prices.
 *
 * Calculates with floating-point numbers before rounding, as the service does: 0.15 × 1.5 gives 0.22.
 */
export function changeLine(
  line: Line,
  changedFigure: ChangedFigure,
  value: Quantity | null | undefined,
  { listPriceUnits, round: roundTo, storedPrice, ...fields }: LineFields,
  places: Places,
): Partial<Line> {
  const result: Partial<Line> = {}
  const read = (field: Field) => storedNumber(result[field] ?? line[field]) ?? 0
  const setPrice = (field: Field, price: number) => (result[field] = roundTo(price, places.price))
  const setMoney = (field: Field, money: number) => (result[field] = roundTo(money, places.money))
  const newValue = storedNumber(value) ?? 0

  if (changedFigure === 'taxRate') result.omTaxrate = isNull(value) ? '0.00' : value!
  const withTax = 1 + read('omTaxrate') / 100
  const quantity = storedNumber(fields.quantity(line)) ?? 0
  const { price, taxPrice, amount, taxAmount } = fields
  const listUnits = listPriceUnits?.(line) ?? 1

  /** Splits the amount with tax into the amount without tax and the tax. */
  function splitTax() {
    setMoney(amount, read(taxAmount) / withTax)
    setMoney('omTaxAmount', read(taxAmount) - read(amount))
  }
  function updateAmounts() {
    setMoney(taxAmount, read(taxPrice) * quantity)
    splitTax()
  }
  function updateListAmounts() {
    if (!listPriceUnits) return
    setMoney('omTaxProAmount', read('omTaxPrice') * listUnits * quantity)
    setMoney('omProAmount', read('omTaxProAmount') / withTax)
  }
  function updateDiscount(newPrice: number, listPrice: Field) {
    const listAmount = read(listPrice) * listUnits
    if (listPriceUnits) result.omDiscountrate = listAmount && newPrice ? roundTo(newPrice / listAmount, 2) : 1
  }
  function updatePricesFromAmounts() {
    setMoney('omTaxAmount', read(taxAmount) - read(amount))
    setPrice(price, quantity ? read(amount) / quantity : 0)
    setPrice(taxPrice, quantity ? read(taxAmount) / quantity : 0)
    updateDiscount(read(price), 'omPrice')
  }

  const recalculate: Record<ChangedFigure, () => void> = {
    quantity() {
      updateListAmounts()
      updateAmounts()
    },
    taxRate() {
      setPrice('omTaxPrice', read('omPrice') * withTax)
      setPrice(taxPrice, read(price) * withTax)
      updateListAmounts()
      updateAmounts()
    },
    discount() {
      result.omDiscountrate = isNull(value) ? '0.00' : value!
      // A gift stays free of charge with any discount.
      if (isGift(line)) return
      setPrice(price, read('omPrice') * listUnits * newValue)
      setPrice(taxPrice, read(price) * withTax)
      updateAmounts()
    },
    price() {
      result[price] = storedPrice(newValue, places.price)
      updateDiscount(newValue, 'omPrice')
      setPrice(taxPrice, newValue * withTax)
      updateAmounts()
    },
    // Calculates with the price as entered, not as rounded for storage.
    taxPrice() {
      result[taxPrice] = storedPrice(newValue, places.price)
      updateDiscount(newValue, 'omTaxPrice')
      setPrice(price, newValue / withTax)
      setMoney(taxAmount, newValue * quantity)
      splitTax()
    },
    amount() {
      result[amount] = newValue
      setMoney(taxAmount, newValue * withTax)
      updatePricesFromAmounts()
    },
    taxAmount() {
      result[taxAmount] = newValue
      setMoney(amount, newValue / withTax)
      updatePricesFromAmounts()
    },
  }
  recalculate[changedFigure]()
  return result
}

/** Totals of the lines, as they are sent with an order. */
export const orderTotals = (lines: readonly Line[]) => ({
  quantity: sumOf(lines, line => line.omQuantity),
  omProAmount: sumOf(lines, line => line.omProAmount),
  omTaxProAmount: sumOf(lines, line => line.omTaxProAmount),
  omSaleAmount: sumOf(lines, line => line.omSaleAmount),
  omTaxAmount: sumOf(lines, line => line.omTaxAmount),
  omTaxSaleAmount: sumOf(lines, line => line.omTaxSaleAmount),
})
