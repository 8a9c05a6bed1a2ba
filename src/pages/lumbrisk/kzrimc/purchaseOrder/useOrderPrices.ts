import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import { startAnew, takePrice } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine } from './records'
import { useMaterialNames } from './useMaterialNames'

/** What the lines of an order have from its supplier: their prices, and how he names the materials. */
export function useOrderPrices(form: OrderInHand, currency: () => Currency) {
  const lines = () => form.lines
  /** Those that keep their prices: the stored ones do until the supplier or the day changes. */
  let agreed: OrderFormLine[] = []
  const { lists, due, priceOne, turnTo } = usePrices(
    () => lines().filter(line => !agreed.includes(line)),
    (line, price) => takePrice(line, price, currency()),
  )
  const { names, complete } = useMaterialNames(lines)

  function ask() {
    const { vendorCode, orderDate } = form.head
    void turnTo({ vendorCode, orderDate })
    void complete(vendorCode)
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
      lines().forEach(startAnew)
      ask()
    },
    /** For a line that is bought in another unit. */
    repriceLine(line: OrderFormLine) {
      agreed = agreed.filter(other => other !== line)
      priceOne(line)
    },
  }
}
