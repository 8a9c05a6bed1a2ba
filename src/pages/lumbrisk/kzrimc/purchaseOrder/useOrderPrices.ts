import type { Quantity } from '@/business/purchasing/records'
import { numMulti } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { priceOf } from '../money'
import { usePrices } from '../usePrices'
import type { Currency } from '../service'
import { isSome, mainPrice, startAnew, takeDiscount, takeDiscountPrice, takeFactor, takePrice, takeUnit } from './lineFigures'
import type { OrderInHand } from './order'
import type { OrderFormLine, OrderHead } from './records'
import { useMaterialNames } from './useMaterialNames'

/** Where the price of a line comes from, and so what it costs once its unit is another one, or holds more or less. */
interface Source {
  /**
   * "list": from the list of the supplier, less the discount. "stored": with the order, and it stays as it came. "agreed": for a main unit,
   * so that a box of 12 costs 12 times as much. "typed": for a box, however many there are in it.
   */
  from: 'list' | 'stored' | 'agreed' | 'typed'
  /** What a main unit costs by it, such as 2 where a box of 12 costs 24. Nothing where the list says it. */
  main?: Quantity
}

/** What the lines of an order have from its supplier: their prices, and how he names the materials. */
export function useOrderPrices(form: OrderInHand, currency: () => Currency) {
  const lines = () => form.lines
  /** By the `row_id` of the lines. */
  const sources = new Map<string, Source>()
  const sourceOf = ({ row_id }: OrderFormLine): Source => sources.get(row_id) ?? { from: 'list' }
  const followList = ({ row_id }: OrderFormLine) => sources.set(row_id, { from: 'list' })
  /** As long as its unit has no factor, a main one costs what it did. */
  function keepPrice(line: OrderFormLine, from: Source['from']) {
    const main = isSome(line.convertCoefficient) ? mainPrice(line) : sourceOf(line).main
    sources.set(line.row_id, { from, main })
  }

  /** It was stored without a price, and gets one only when its unit changes. */
  const isUnpriced = (line: OrderFormLine) =>
    sourceOf(line).from === 'stored' && !isSome(line.purchasePrice) && !isSome(line.discountPrice)

  /** Beside a price of its own, the list price still has to stand, unless it was stored so. */
  function needsList(line: OrderFormLine) {
    const { from } = sourceOf(line)
    return from === 'list' || (from !== 'stored' && !isSome(line.purchasePrice))
  }
  const { lists, due, priceOne, turnTo } = usePrices(
    () => lines().filter(needsList),
    (line, price) => {
      const { from, main } = sourceOf(line)
      const agreed = main === undefined ? undefined : numMulti(main, line.convertCoefficient)
      takePrice(line, price, currency(), from === 'typed' ? line.discountPrice : agreed)
    },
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

  return {
    lists,
    due,
    names,
    /** For lines that were added. */
    complete: () => complete(form.head.vendorCode),
    /** For an order as it is stored. */
    begin() {
      for (const line of lines()) {
        const from = sources.get(line.row_id)?.from ?? (line.id && 'stored')
        if (from === 'stored') keepPrice(line, from)
      }
      ask()
    },
    /** For another supplier or day. */
    renew() {
      lines().forEach(followList)
      lines().forEach(startAnew)
      ask()
    },
    /** The line is bought in another unit. */
    changeUnit(line: OrderFormLine, unit: string) {
      const { from } = sourceOf(line)
      if (isUnpriced(line)) followList(line)
      else if (from === 'stored' || from === 'typed') keepPrice(line, 'agreed')
      takeUnit(line, unit)
      priceOne(line)
    },
    changeFactor(line: OrderFormLine) {
      const { from, main } = sourceOf(line)
      if (isUnpriced(line)) followList(line)
      // Without a list price, somebody has typed it.
      else if (from === 'stored') sources.set(line.row_id, { from: isSome(line.purchasePrice) ? 'agreed' : 'typed', main })
      takeFactor(line)
      priceOne(line)
      // A main unit costs another part of it now.
      if (sourceOf(line).from === 'typed') keepPrice(line, 'typed')
    },
    changePrice(line: OrderFormLine) {
      const isEmptied = isNull(line.discountPrice)
      takeDiscountPrice(line, currency())
      if (isEmptied) followList(line)
      else keepPrice(line, 'typed')
    },
    /** From then on the line costs what is left of the list price. One that was stored has had another one. */
    changeDiscount(line: OrderFormLine) {
      const isStored = sourceOf(line).from === 'stored'
      if (!isStored && isSome(priceOf(lists.data, line.itemCode))) followList(line)
      takeDiscount(line, currency())
      if (isStored) keepPrice(line, 'stored')
    },
  }
}
