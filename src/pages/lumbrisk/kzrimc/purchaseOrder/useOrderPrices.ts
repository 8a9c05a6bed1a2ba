import type { Quantity } from '@/business/purchasing/records'
import { decimal } from '@/utils/decimal'
import { priceOf } from '../money'
import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import { mainPrice, startAnew, takeDiscount, takeDiscountPrice, takeFactor, takePrice, takeUnit } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine, OrderHead } from './records'
import { useMaterialNames } from './useMaterialNames'

/** What the lines of an order have from its supplier: their prices, and how he names the materials. */
export function useOrderPrices(form: OrderInHand, currency: () => Currency) {
  const lines = () => form.lines
  /** Those that keep their prices: the stored ones do until the supplier or the day changes. */
  let agreed: OrderFormLine[] = []
  /** Another supplier or day was chosen. What was agreed before is gone, also when the user comes back to it. */
  let isAnew = false
  /** What a main unit of a line was agreed to cost, which it still does in another unit. By `row_id`, as those below. */
  const carried = new Map<string, Quantity>()
  /** Whose price was typed for the unit in which they are bought, whatever that holds. */
  const typed = new Set<string>()
  const ownPrice = (line: OrderFormLine) => (typed.has(line.row_id) ? mainPrice(line) : carried.get(line.row_id))
  const { lists, due, priceOne, turnTo } = usePrices(
    () => lines().filter(line => !agreed.includes(line)),
    (line, price) => takePrice(line, price, currency(), ownPrice(line)),
  )
  const { names, complete } = useMaterialNames(lines)

  let askedFor: Partial<OrderHead> = {}
  /** Prices that are known stay as they are when the order comes anew. */
  function ask() {
    const { vendorCode, orderDate } = form.head
    const isSame = askedFor.vendorCode === vendorCode && askedFor.orderDate === orderDate
    if (lists.state !== 'answered' || !isSame) void turnTo({ vendorCode, orderDate })
    askedFor = { vendorCode, orderDate }
    void complete(vendorCode)
  }

  /** What comes for nothing does so in each unit. As long as one has no factor, nobody knows what a main unit costs. */
  function carry(line: OrderFormLine) {
    const price = mainPrice(line)
    if (decimal(price).gt(0)) carried.set(line.row_id, price)
    else if (decimal(line.convertCoefficient).gt(0)) carried.delete(line.row_id)
  }

  function repriceLine(line: OrderFormLine) {
    agreed = agreed.filter(other => other !== line)
    priceOne(line)
  }

  return {
    lists,
    due,
    names,
    /** For lines that were added. */
    complete: () => complete(form.head.vendorCode),
    /** For an order as it is stored. */
    begin() {
      // One that was added here meanwhile still gets its price.
      agreed = lines().filter(({ id }) => id && !isAnew)
      for (const line of agreed) {
        carry(line)
        // Without a list price, somebody has typed it.
        if (!decimal(line.purchasePrice).gt(0) && decimal(line.discountPrice).gt(0)) typed.add(line.row_id)
      }
      ask()
    },
    /** For another supplier or day. */
    renew() {
      isAnew = true
      agreed = []
      carried.clear()
      typed.clear()
      lines().forEach(startAnew)
      ask()
    },
    /** The line is bought in another unit. */
    changeUnit(line: OrderFormLine, unit: string) {
      // Else it costs what was agreed, or what the supplier asks: his list says it more exactly.
      if (typed.delete(line.row_id)) carry(line)
      takeUnit(line, unit)
      repriceLine(line)
    },
    changeFactor(line: OrderFormLine) {
      takeFactor(line)
      // What another box has cost says nothing of the next one.
      if (!decimal(line.convertCoefficient).gt(0) && !typed.has(line.row_id)) line.discountPrice = 0
      repriceLine(line)
    },
    changePrice(line: OrderFormLine) {
      typed.add(line.row_id)
      takeDiscountPrice(line, currency())
    },
    /** From then on the line costs what is left of the list price. One that keeps its price has had another one. */
    changeDiscount(line: OrderFormLine) {
      if (decimal(priceOf(lists.data, line.itemCode)).gt(0)) {
        typed.delete(line.row_id)
        carried.delete(line.row_id)
      }
      takeDiscount(line, currency())
      if (agreed.includes(line)) carry(line)
    },
  }
}
