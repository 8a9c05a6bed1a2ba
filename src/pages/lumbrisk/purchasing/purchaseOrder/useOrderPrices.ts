import type { Quantity } from '@/business/purchasing/records'
import { numMulti } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { priceOf } from '../money'
import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import {
  isPositive,
  mainPrice,
  resetLine,
  applyDiscount,
  applyDiscountPrice,
  applyFactor,
  applyPrice,
  applyUnit,
} from './lineFigures'
import type { OrderFormState } from './order'
import type { OrderFormLine, OrderHead } from './records'
import { useMaterialNames } from './useMaterialNames'

/** Origin of the price of a line. It decides how the price changes with the unit and its coefficient. */
interface PriceSource {
  /**
   * "list": price list of the supplier, less the discount. "stored": price of the stored order, which is kept. "agreed": price
   * per main unit, so that a box of 12 costs 12 times as much. "typed": price per purchase unit, whatever its coefficient.
   */
  from: 'list' | 'stored' | 'agreed' | 'typed'
  /** Price per main unit, such as 2 if a box of 12 costs 24. Undefined for "list". */
  main?: Quantity
}

/** Data that the lines of an order get from its supplier: prices and names of the materials. */
export function useOrderPrices(form: OrderFormState, currency: () => Currency) {
  const lines = () => form.lines
  /** Price sources by the `row_id` of their lines. */
  const sources = new Map<string, PriceSource>()
  const sourceOf = ({ row_id }: OrderFormLine): PriceSource => sources.get(row_id) ?? { from: 'list' }
  const followList = ({ row_id }: OrderFormLine) => sources.set(row_id, { from: 'list' })
  /** Keeps the current price of a line. Without a coefficient, this is the previous price per main unit. */
  function keepPrice(line: OrderFormLine, from: PriceSource['from']) {
    const main = isPositive(line.convertCoefficient) ? mainPrice(line) : sourceOf(line).main
    sources.set(line.row_id, { from, main })
  }

  /** Whether a line was stored without a price. It only gets one when its unit changes. */
  const isUnpriced = (line: OrderFormLine) =>
    sourceOf(line).from === 'stored' && !isPositive(line.purchasePrice) && !isPositive(line.discountPrice)

  /**
   * Whether a line needs a price from the list. Lines with a price of their own need it only while they have no list price, from
   * which their discount is calculated. Stored ones do not.
   */
  function needsList(line: OrderFormLine) {
    const { from } = sourceOf(line)
    return from === 'list' || (from !== 'stored' && !isPositive(line.purchasePrice))
  }
  const { priceLists, neededPrices, priceOne, loadFor } = usePrices(
    () => lines().filter(needsList),
    (line, price) => {
      const { from, main } = sourceOf(line)
      const ownPrice = main === undefined ? undefined : numMulti(main, line.convertCoefficient)
      applyPrice(line, price, currency(), from === 'typed' ? line.discountPrice : ownPrice)
    },
  )
  const { names, complete } = useMaterialNames(lines)

  let lastQuery: Partial<OrderHead> = {}
  /** Loads prices and material names. Prices are only reloaded for another supplier or order date. */
  function loadPrices() {
    const { vendorCode, orderDate } = form.head
    const isSame = lastQuery.vendorCode === vendorCode && lastQuery.orderDate === orderDate
    if (priceLists.state !== 'answered' || !isSame) void loadFor({ vendorCode, orderDate })
    lastQuery = { vendorCode, orderDate }
    void complete(vendorCode)
  }

  return {
    priceLists,
    neededPrices,
    names,
    /** Loads the material names of added lines. */
    complete: () => complete(form.head.vendorCode),
    /** Starts with the prices of a loaded order. */
    begin() {
      for (const line of lines()) {
        const from = sources.get(line.row_id)?.from ?? (line.id && 'stored')
        if (from === 'stored') keepPrice(line, from)
      }
      loadPrices()
    },
    /** Clears the lines and loads the prices of another supplier or order date. */
    renew() {
      lines().forEach(followList)
      lines().forEach(resetLine)
      loadPrices()
    },
    /** Changes the purchase unit of a line. */
    changeUnit(line: OrderFormLine, unit: string) {
      const { from } = sourceOf(line)
      if (isUnpriced(line)) followList(line)
      else if (from === 'stored' || from === 'typed') keepPrice(line, 'agreed')
      applyUnit(line, unit)
      priceOne(line)
    },
    changeFactor(line: OrderFormLine) {
      const { from, main } = sourceOf(line)
      if (isUnpriced(line)) followList(line)
      // Without a list price, the stored price was typed.
      else if (from === 'stored') sources.set(line.row_id, { from: isPositive(line.purchasePrice) ? 'agreed' : 'typed', main })
      applyFactor(line)
      priceOne(line)
      // The price per main unit changes with the coefficient.
      if (sourceOf(line).from === 'typed') keepPrice(line, 'typed')
    },
    changePrice(line: OrderFormLine) {
      const isEmptied = isNull(line.discountPrice)
      applyDiscountPrice(line, currency())
      if (isEmptied) followList(line)
      else keepPrice(line, 'typed')
    },
    /** The price follows the list from then on. A stored line keeps the list price with which it was stored. */
    changeDiscount(line: OrderFormLine) {
      const isStored = sourceOf(line).from === 'stored'
      if (!isStored && isPositive(priceOf(priceLists.data, line.itemCode))) followList(line)
      applyDiscount(line, currency())
      if (isStored) keepPrice(line, 'stored')
    },
  }
}
