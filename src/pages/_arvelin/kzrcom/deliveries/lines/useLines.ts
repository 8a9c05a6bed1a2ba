import type { DeliveryInHand } from '@/business/sales/deliveries/deliveryInHand'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import type { Counted, CountedLine } from '@/business/sales/lines/counting/counted'
import type { Places } from '@/business/sales/lines/currency'
import type { Quantity } from '@/business/sales/records'
import { refuse } from '@/kit/notices/toast'
import { neededIf, useReply } from '@/kit/reply'
import { turnsOf } from '@/kit/turns'
import { isSameId } from '@/utils/tool'
import { followsBatches, fromBatches, isSaid } from '../batches/reckoned'
import type { SaleMethod, SentLine } from '../records'
import type { Supply } from '../useSupply'
import { exceedsStock, limitsStock, needsWay, shortOfStock } from './rules'

export const saleMethods: { value: SaleMethod; label: string }[] = [
  { value: 'byLargePackage', label: '按大包' },
  { value: 'byKg', label: '按公斤' },
]

/** What is entered of a line beside its quantity. */
export interface EnteredMore {
  quantities: (line: SentLine) => CountedLine
  price: (line: SentLine, changed: 'price' | 'taxPrice', price?: Quantity | null) => unknown
  /** What can be typed, and is not the sum of its batches. */
  mayCount: (line: SentLine) => boolean
}

interface Ways {
  supply: Supply
  places: () => Places
  /** The lines of the delivery as they are booked. */
  stored: () => SentLine[]
  /** The page itself fills something in: that alone is no work of the user. */
  fill: (change: () => unknown) => void
}

/** What the user says of the lines of a delivery, and what follows from it. */
export function useLines(form: DeliveryInHand, { supply, places, stored, fill }: Ways) {
  const { service, counting } = arvelinDeliveries
  /** Its warehouse was chosen, and nobody has said yet what lies there. */
  const isAwaited = ({ omDeliverstock, stockNum }: SentLine) => !!omDeliverstock && stockNum === undefined
  async function lookUp(line: SentLine) {
    const { omDeliverstock = '', omProductmodel: omProductmodels, omOrder } = line
    const asked = { omProductmodels, omDeliverstock, omOrder: omOrder || null }
    const { data } = await service.queryDeliverOrderStockNumByStorage(asked)
    // It may leave from another one by now.
    if (line.omDeliverstock !== omDeliverstock) return
    fill(() => (line.stockNum = data?.StockNum?.[0]?.value ?? 0))
    if (isShort(line)) refuse(shortOfStock)
  }
  /** More is to leave than there is. */
  const isShort = (line: SentLine) => limitsStock(supply.limits.value) && exceedsStock(line, stored(), form.lines)
  const stock = useReply(async () => {
    await Promise.all(form.lines.filter(isAwaited).map(lookUp))
    return true
  }, false)

  /** Something of a line changes to which its batches belonged. What is still looked up for them comes too late. */
  function changeOrigin(line: SentLine, change: Partial<SentLine>) {
    turnsOf(line).leave()
    const follows = followsBatches(line)
    Object.assign(line, change, { batchNoList: [] })
    Object.assign(line, fromBatches(line, places(), follows))
  }

  const remove = (lines: SentLine[]) => {
    for (const line of lines) turnsOf(line).leave()
    form.lines = form.lines.filter(line => !lines.includes(line))
  }

  return {
    isShort,
    add(news: SentLine[]) {
      // What is known so far may lie in several warehouses.
      for (const line of news) if (line.omDeliverstock) line.stockNum = undefined
      form.lines.push(...news)
      void stock.ask()
    },
    /** Where it is a limit, it has to be known before the delivery is sent. */
    stock: neededIf(() => limitsStock(supply.limits.value) && form.lines.some(isAwaited), stock),
    async chooseWarehouse(line: SentLine) {
      const chosen = await supply.pickWarehouse(line.omDeliverstock)
      if (!chosen || isSameId(chosen.sgCode, line.omDeliverstock)) return
      changeOrigin(line, { omDeliverstock: chosen.sgCode, omDeliverstockcn: chosen.sgName, stockNum: undefined })
      await stock.ask()
    },
    /** Whether the user says in which way the goods are sold. */
    needsWay: () => needsWay(form.head),
    sellBy(line: SentLine, saleMethod: SaleMethod) {
      if (saleMethod === line.saleMethod) return
      const saleMethodName = saleMethods.find(({ value }) => value === saleMethod)?.label
      changeOrigin(line, { saleMethod, saleMethodName, packageAmount: '' })
    },
    /** Other small packets go into a large package. */
    repack(line: SentLine) {
      if (followsBatches(line)) Object.assign(line, fromBatches(line, places()))
    },
    /** What can be typed, and is not the sum of its batches. */
    mayCount: (line: SentLine) => isSaid(line) || !line.batchNoList?.length,
    /** For the fields in which a quantity is typed, or how it is packed. */
    quantities: (line: SentLine) => ({
      line,
      names: counting.names,
      count: (counted: Counted) => void Object.assign(line, counting.count(line, counted, places())),
    }),
    price: (line: SentLine, changed: 'price' | 'taxPrice', price?: Quantity | null) =>
      Object.assign(line, counting.change(line, changed, price, places())),
    removeLine: (line: SentLine) => remove([line]),
    clear: () => remove(form.lines),
    /** Amounts have as many decimal places as their currency. */
    recount() {
      for (const line of form.lines) Object.assign(line, counting.count(line, 'omQuantity', places()))
    },
  }
}

export type LinesWork = ReturnType<typeof useLines>
