import type { PriceLists, Quantity } from '@/business/purchasing/records'
import { neededIf, useReply } from '@/kit/reply'
import { priceOf } from './money'
import { service } from './service'

/** What a supplier asks for the goods on a day. */
interface Question {
  vendorCode: string
  orderDate: string
}

/**
 * The lines cost what the supplier asks on that day. `lines`: those whose price follows his list; what is stored often keeps the
 * one at which it was stored. `price` gives a line what a unit of its material costs.
 */
export function usePrices<Line extends { itemCode: string }>(
  lines: () => Line[],
  price: (line: Line, price: Quantity) => unknown,
) {
  const lists = useReply<PriceLists, Question>(async asked => (await service.getPrice(asked)).data, {}, priceAll)
  const priceOne = (line: Line) => price(line, priceOf(lists.data, line.itemCode))
  function priceAll() {
    lines().forEach(priceOne)
  }

  return {
    lists,
    /** For what is sent: where no price follows the lists, nobody waits for them. */
    due: neededIf(() => lines().length > 0, lists),
    priceOne,
    /** No price of another supplier or day stays, also when the new ones do not come. */
    turnTo(asked: Question) {
      lists.reset()
      priceAll()
      return asked.vendorCode && asked.orderDate ? lists.ask(asked) : undefined
    },
  }
}
