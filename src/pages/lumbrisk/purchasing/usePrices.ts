import type { PriceLists, Quantity } from '@/business/purchasing/records'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { priceOf } from './money'
import { service } from './service'

/** Query for the price list of a supplier on a date. */
interface PriceListQuery {
  vendorCode: string
  orderDate: string
}

/**
 * Loads the price list of a supplier and applies it to the lines. `lines`: returns those whose price follows the list, which
 * stored lines often do not. `setPrice`: sets the price of a line from the price per main unit.
 */
export function usePrices<Line extends { itemCode: string }>(
  lines: () => Line[],
  setPrice: (line: Line, price: Quantity) => unknown,
) {
  const priceLists = useReply<PriceLists, PriceListQuery>(async query => (await service.getPrice(query)).data, {}, priceAll)
  const priceOne = (line: Line) => setPrice(line, priceOf(priceLists.data, line.itemCode))
  function priceAll() {
    lines().forEach(priceOne)
  }

  return {
    priceLists,
    /** For submitting: the price list is only awaited if a line depends on it. */
    neededPrices: replyIfNeeded(() => lines().length > 0, priceLists),
    priceOne,
    /** Loads the prices for another supplier or date. The previous prices are cleared at once, even if no new ones arrive. */
    loadFor(query: PriceListQuery) {
      priceLists.reset()
      priceAll()
      return query.vendorCode && query.orderDate ? priceLists.ask(query) : undefined
    },
  }
}
