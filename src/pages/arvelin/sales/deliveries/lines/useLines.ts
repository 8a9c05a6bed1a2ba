import type { DeliveryFormData } from '@/business/sales/deliveries/deliveryFormData'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import type { CountedField, CountedLine } from '@/business/sales/lines/counting/countedFields'
import type { Places } from '@/business/sales/lines/currency'
import type { Quantity } from '@/business/sales/records'
import { showError } from '@/kit/notices/toast'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { actionQueueOf } from '@/kit/actionQueue'
import { isSameId } from '@/utils/tool'
import { followsBatches, fromBatches, isTypedByUser } from '../batches/batchQuantities'
import type { SaleMethod, SentLine } from '../records'
import type { Supply } from '../useSupply'
import { exceedsStock, isLimitedByStock, needsSaleMethod, shortageMessage } from './rules'

export const saleMethods: { value: SaleMethod; label: string }[] = [
  { value: 'byLargePackage', label: '按大包' },
  { value: 'byKg', label: '按公斤' },
]

/** Data and functions for the form rows of `MoreFields`. */
export interface MoreFieldsWork {
  countedLineOf: (line: SentLine) => CountedLine
  changePrice: (line: SentLine, changedFigure: 'price' | 'taxPrice', price?: Quantity | null) => unknown
  /** Whether the quantity can be typed, and is not the sum of the batches. */
  canTypeQuantity: (line: SentLine) => boolean
}

interface LinesContext {
  supply: Supply
  places: () => Places
  /** Returns the lines of the delivery as they are booked. */
  storedLines: () => SentLine[]
  /** Applies a change that the page makes itself, so that it does not count as unsaved work. */
  fill: (change: () => unknown) => void
}

/** Edits the lines of a delivery, and updates the values that depend on each other. */
export function useLines(form: DeliveryFormData, { supply, places, storedLines, fill }: LinesContext) {
  const { service, counting } = arvelinDeliveries
  /** Whether the stock of the chosen warehouse still has to be loaded. */
  const needsStock = ({ omDeliverstock, stockNum }: SentLine) => !!omDeliverstock && stockNum === undefined
  async function lookUp(line: SentLine) {
    const { omDeliverstock = '', omProductmodel: omProductmodels, omOrder } = line
    const stockQuery = { omProductmodels, omDeliverstock, omOrder: omOrder || null }
    const { data } = await service.queryDeliverOrderStockNumByStorage(stockQuery)
    // The user may have chosen another warehouse meanwhile.
    if (line.omDeliverstock !== omDeliverstock) return
    fill(() => (line.stockNum = data?.StockNum?.[0]?.value ?? 0))
    if (isShort(line)) showError(shortageMessage)
  }
  /** Whether a line exceeds the stock. */
  const isShort = (line: SentLine) => isLimitedByStock(supply.limits.value) && exceedsStock(line, storedLines(), form.lines)
  const stock = useReply(async () => {
    await Promise.all(form.lines.filter(needsStock).map(lookUp))
    return true
  }, false)

  /**
   * Changes a field on which the batches of a line depend, and removes them. Batches that are still being looked up are ignored.
   */
  function changeOrigin(line: SentLine, change: Partial<SentLine>) {
    actionQueueOf(line).dropEntries()
    const isFollowing = followsBatches(line)
    Object.assign(line, change, { batchNoList: [] })
    Object.assign(line, fromBatches(line, places(), isFollowing))
  }

  const remove = (lines: SentLine[]) => {
    for (const line of lines) actionQueueOf(line).dropEntries()
    form.lines = form.lines.filter(line => !lines.includes(line))
  }

  return {
    isShort,
    add(newLines: SentLine[]) {
      // The stock known so far may be the sum of several warehouses.
      for (const line of newLines) if (line.omDeliverstock) line.stockNum = undefined
      form.lines.push(...newLines)
      void stock.ask()
    },
    /** Stock of the lines. If it limits their quantities, the delivery is only sent once it has loaded. */
    stock: replyIfNeeded(() => isLimitedByStock(supply.limits.value) && form.lines.some(needsStock), stock),
    async chooseWarehouse(line: SentLine) {
      const warehouse = await supply.pickWarehouse(line.omDeliverstock)
      if (!warehouse || isSameId(warehouse.sgCode, line.omDeliverstock)) return
      changeOrigin(line, { omDeliverstock: warehouse.sgCode, omDeliverstockcn: warehouse.sgName, stockNum: undefined })
      await stock.ask()
    },
    /** Whether the user has to choose the way of sale. */
    needsSaleMethod: () => needsSaleMethod(form.head),
    sellBy(line: SentLine, saleMethod: SaleMethod) {
      if (saleMethod === line.saleMethod) return
      const saleMethodName = saleMethods.find(({ value }) => value === saleMethod)?.label
      changeOrigin(line, { saleMethod, saleMethodName, packageAmount: '' })
    },
    /** Updates the quantity after the number of small packets in a large package has changed. */
    repack(line: SentLine) {
      if (followsBatches(line)) Object.assign(line, fromBatches(line, places()))
    },
    /** Whether the quantity can be typed, and is not the sum of the batches. */
    canTypeQuantity: (line: SentLine) => isTypedByUser(line) || !line.batchNoList?.length,
    /** Data for the form rows of quantities and packing. */
    countedLineOf: (line: SentLine) => ({
      line,
      names: counting.names,
      count: (countedField: CountedField) => void Object.assign(line, counting.count(line, countedField, places())),
    }),
    changePrice: (line: SentLine, changedFigure: 'price' | 'taxPrice', price?: Quantity | null) =>
      Object.assign(line, counting.change(line, changedFigure, price, places())),
    removeLine: (line: SentLine) => remove([line]),
    clear: () => remove(form.lines),
    /** Calculates all amounts again, with the decimal places of the currency. */
    recount() {
      for (const line of form.lines) Object.assign(line, counting.count(line, 'omQuantity', places()))
    },
  }
}

export type LinesWork = ReturnType<typeof useLines>
