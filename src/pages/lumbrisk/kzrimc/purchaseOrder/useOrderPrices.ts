import type { Quantity } from '@/business/purchasing/records'
import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import { mainPrice, startAnew, takeDiscountPrice, takeFactor, takePrice, takeUnit } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine } from './records'
import { useMaterialNames } from './useMaterialNames'

/** What the lines of an order have from its supplier: their prices, and how he names the materials. */
export function useOrderPrices(form: OrderInHand, currency: () => Currency) {
  const lines = () => form.lines
  /** Those that keep their prices: the stored ones do until the supplier or the day changes. */
  let agreed: OrderFormLine[] = []
  /** What a main unit costs of lines that have come into another unit, until the user types another price. By `row_id`. */
  const carried = new Map<string, Quantity>()
  const { lists, due, priceOne, turnTo } = usePrices(
    () => lines().filter(line => !agreed.includes(line)),
    (line, price) => takePrice(line, price, currency(), carried.get(line.row_id)),
  )
  const { names, complete } = useMaterialNames(lines)

  function ask() {
    const { vendorCode, orderDate } = form.head
    void turnTo({ vendorCode, orderDate })
    void complete(vendorCode)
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
      lines().forEach(startAnew)
      ask()
    },
    /** The line is bought in another unit. */
    changeUnit(line: OrderFormLine, unit: string) {
      if (!carried.has(line.row_id)) carried.set(line.row_id, mainPrice(line))
      takeUnit(line, unit)
      repriceLine(line)
    },
    changeFactor(line: OrderFormLine) {
      takeFactor(line)
      repriceLine(line)
    },
    changePrice(line: OrderFormLine) {
      carried.delete(line.row_id)
      takeDiscountPrice(line, currency())
    },
  }
}
