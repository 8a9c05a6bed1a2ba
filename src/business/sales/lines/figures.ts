import { storedNumber, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { FigureField, Quantity, SalesOrderLine } from '../records'
import type { Places } from './currency'

type Line = SalesOrderLine
type Field = FigureField<Line>
/** In which fields of a line the figures of a sale stand, and how the service reckons with them. */
export interface LineFields {
  price: Field
  taxPrice: Field
  /** The quantity that is paid for: of some lines it is the auxiliary one. */
  quantity: (line: Line) => Quantity | null | undefined
  amount: Field
  taxAmount: Field
  /** Orders also know what it would cost without a discount. Says how many units of the list price one of the sale has. */
  listed?: (line: Line) => number
  round: (value: number, places: number) => number
  /** How a typed price is kept. */
  kept: (price: number, places: number) => number | string
}
/** What a line costs: what a unit does, and all of them. */
export type Priced = 'price' | 'taxPrice' | 'amount' | 'taxAmount'

/** What a user or a service has changed. */
export type Changed = 'quantity' | 'taxRate' | 'discount' | Priced

export const isGift = ({ omGiftTag }: Pick<Line, 'omGiftTag'>) => String(omGiftTag) === 'true'

/**
 * The fields of a line that follow when one of its figures has changed: to `value`, or a quantity to what the line has. A quantity
 * keeps the prices; a price sets the other price and the discount; a tax rate keeps the prices without tax; an amount gives the prices.
 *
 * It multiplies and divides in binary fractions before it rounds, since the service does: 0.15 × 1.5 gives 0.22.
 */
export function changeLine(
  line: Line,
  changed: Changed,
  value: Quantity | null | undefined,
  { listed, round: roundTo, kept, ...fields }: LineFields,
  places: Places,
): Partial<Line> {
  const result: Partial<Line> = {}
  const read = (field: Field) => storedNumber(result[field] ?? line[field]) ?? 0
  const setPrice = (field: Field, price: number) => (result[field] = roundTo(price, places.price))
  const setMoney = (field: Field, money: number) => (result[field] = roundTo(money, places.money))
  const given = storedNumber(value) ?? 0

  if (changed === 'taxRate') result.omTaxrate = isNull(value) ? '0.00' : value!
  const withTax = 1 + read('omTaxrate') / 100
  const quantity = storedNumber(fields.quantity(line)) ?? 0
  const { price, taxPrice, amount, taxAmount } = fields
  const times = listed?.(line) ?? 1

  /** What is left of an amount with tax, and the tax itself. */
  function splitTax() {
    setMoney(amount, read(taxAmount) / withTax)
    setMoney('omTaxAmount', read(taxAmount) - read(amount))
  }
  function takeAmounts() {
    setMoney(taxAmount, read(taxPrice) * quantity)
    splitTax()
  }
  function takeListAmounts() {
    if (!listed) return
    setMoney('omTaxProAmount', read('omTaxPrice') * times * quantity)
    setMoney('omProAmount', read('omTaxProAmount') / withTax)
  }
  function takeDiscount(asked: number, listPrice: Field) {
    const full = read(listPrice) * times
    if (listed) result.omDiscountrate = full && asked ? roundTo(asked / full, 2) : 1
  }
  function takePricesOfAmounts() {
    setMoney('omTaxAmount', read(taxAmount) - read(amount))
    setPrice(price, quantity ? read(amount) / quantity : 0)
    setPrice(taxPrice, quantity ? read(taxAmount) / quantity : 0)
    takeDiscount(read(price), 'omPrice')
  }

  const follow: Record<Changed, () => void> = {
    quantity() {
      takeListAmounts()
      takeAmounts()
    },
    taxRate() {
      setPrice('omTaxPrice', read('omPrice') * withTax)
      setPrice(taxPrice, read(price) * withTax)
      takeListAmounts()
      takeAmounts()
    },
    discount() {
      result.omDiscountrate = isNull(value) ? '0.00' : value!
      // What is given away costs nothing, with any discount.
      if (isGift(line)) return
      setPrice(price, read('omPrice') * times * given)
      setPrice(taxPrice, read(price) * withTax)
      takeAmounts()
    },
    price() {
      result[price] = kept(given, places.price)
      takeDiscount(given, 'omPrice')
      setPrice(taxPrice, given * withTax)
      takeAmounts()
    },
    // The typed price counts, not the one that was rounded to be kept.
    taxPrice() {
      result[taxPrice] = kept(given, places.price)
      takeDiscount(given, 'omTaxPrice')
      setPrice(price, given / withTax)
      setMoney(taxAmount, given * quantity)
      splitTax()
    },
    amount() {
      result[amount] = given
      setMoney(taxAmount, given * withTax)
      takePricesOfAmounts()
    },
    taxAmount() {
      result[taxAmount] = given
      setMoney(amount, given / withTax)
      takePricesOfAmounts()
    },
  }
  follow[changed]()
  return result
}

/** What the lines of an order come to, as it is sent with them. */
export const orderTotals = (lines: readonly Line[]) => ({
  quantity: sumOf(lines, line => line.omQuantity),
  omProAmount: sumOf(lines, line => line.omProAmount),
  omTaxProAmount: sumOf(lines, line => line.omTaxProAmount),
  omSaleAmount: sumOf(lines, line => line.omSaleAmount),
  omTaxAmount: sumOf(lines, line => line.omTaxAmount),
  omTaxSaleAmount: sumOf(lines, line => line.omTaxSaleAmount),
})
