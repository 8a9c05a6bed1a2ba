import type { Quantity } from '@/business/purchasing/records'
import { decimal } from '@/utils/decimal'
import { priceOf } from '../money'
import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import { mainPrice, startAnew, takeDiscount, takeDiscountPrice, takeFactor, takePrice, takeUnit } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine } from './records'
import { useMaterialNames } from './useMaterialNames'

/** What the lines of an order have from its supplier: their prices, and how he names the materials. */
export function useOrderPrices(form: OrderInHand, currency: () => Currency) {
  const lines = () => form.lines
  /** Those that keep their prices: the stored ones do until the supplier or the day changes. */
  let agreed: OrderFormLine[] = []
  /** What a main unit was agreed to cost of lines that have come into another unit since. By `row_id`, as those below. */
  const carried = new Map<string, Quantity>()
  /** Whose price was typed for the unit in which they are bought, whatever that holds. */
  const typed = new Set<string>()
  const ownPrice = (line: OrderFormLine) => (typed.has(line.row_id) ? mainPrice(line) : carried.get(line.row_id))
  const { lists, due, priceOne, turnTo } = usePrices(
    () => lines().filter(line => !agreed.includes(line)),
    (line, price) => takePrice(line, price, currency(), ownPrice(line)),
  )
  const { names, complete } = useMaterialNames(lines)

  function ask() {
    const { vendorCode, orderDate } = form.head
    void turnTo({ vendorCode, orderDate })
    void complete(vendorCode)
  }

  /**
   * A line that comes into another unit still costs what it did `before`. Where that is only what the supplier asks, his list says it
   * more exactly.
   */
  function carry(line: OrderFormLine, before: Quantity) {
    const isOwn = typed.delete(line.row_id) || agreed.includes(line)
    if (isOwn && decimal(before).gt(0)) carried.set(line.row_id, before)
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
      agreed = [...lines()]
      ask()
    },
    /** For another supplier or day. */
    renew() {
      agreed = []
      carried.clear()
      typed.clear()
      lines().forEach(startAnew)
      ask()
    },
    /** The line is bought in another unit. */
    changeUnit(line: OrderFormLine, unit: string) {
      carry(line, mainPrice(line))
      takeUnit(line, unit)
      repriceLine(line)
    },
    /** `before`: what a main unit cost with the factor that stood there. */
    changeFactor(line: OrderFormLine, before: Quantity) {
      if (!typed.has(line.row_id)) carry(line, before)
      takeFactor(line)
      repriceLine(line)
    },
    changePrice(line: OrderFormLine) {
      typed.add(line.row_id)
      // It comes for nothing, in each unit.
      if (!decimal(line.discountPrice).gt(0)) carried.delete(line.row_id)
      takeDiscountPrice(line, currency())
    },
    /** From then on the line costs what is left of the list price. */
    changeDiscount(line: OrderFormLine) {
      if (decimal(priceOf(lists.data, line.itemCode)).gt(0)) {
        typed.delete(line.row_id)
        carried.delete(line.row_id)
      }
      takeDiscount(line, currency())
    },
  }
}
