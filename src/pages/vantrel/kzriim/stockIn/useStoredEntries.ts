import { computed, reactive } from 'vue'
import type { StockInEntry, StockInLine, StockInPendingEntry, StoredShelf, WorkPlace } from '@/business/warehouse/live/service'
import type { ShelfFields } from '@/business/warehouse/live/shelf'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import type { StockInWorkInHand } from '@/business/warehouse/live/stockIn/useStockInWork'
import { isSamePlace } from '@/business/warehouse/places'
import { isSameId } from '@/utils/tool'

export interface Stored {
  line: StockInLine
  entry: StockInEntry
}

/** Where something was entered. Nothing: nobody knows. */
export const warehouseOf = ({ stockInShelfVO: shelf }: StockInEntry): WorkPlace | undefined =>
  shelf?.warehouseCode
    ? {
        factoryCode: shelf.factoryCode ?? '',
        factoryName: shelf.factoryName ?? '',
        warehouseCode: shelf.warehouseCode,
        warehouseName: shelf.warehouseName ?? '',
      }
    : undefined

/** Whether two shelves of one warehouse are the same. None is one, too. */
const isSameShelf = (one?: ShelfFields | null, other?: ShelfFields | null) =>
  isSamePlace({ ...one, warehouseCode: '-' }, { ...other, warehouseCode: '-' })

/**
 * What is kept for a document, entry by entry. The service may tell the shelf of one without its warehouse: that is then known only
 * of what was sent since the page opened.
 */
export function useStoredEntries({ work, known }: StockInWorkInHand) {
  const stored = computed((): Stored[] => work.data.lines.flatMap(line => entriesOf(line).map(entry => ({ line, entry }))))
  const keptNow = () => stored.value.map(({ entry }) => entry)
  const places = reactive(new Map<string, StoredShelf>())

  function withWarehouse(entry: StockInEntry): StockInEntry {
    const place = places.get(String(entry.id))
    // A colleague may have put it elsewhere since then.
    const isThere = place && isSameShelf(entry.stockInShelfVO, place)
    return !entry.stockInShelfVO?.warehouseCode && isThere ? { ...entry, stockInShelfVO: place } : entry
  }

  /**
   * By its id, else by line and batch number, and there rather one that was not there `before`: the service gives a new one its id.
   * Goods without a number are only known by their shelf.
   */
  function find(
    { batchNoStockId, stockShelfId, stockDetailId, batchNo }: Partial<StockInPendingEntry>,
    before = keptNow(),
  ): Stored | undefined {
    const alike = stored.value.filter(
      ({ line, entry }) => isSameId(line.stockInDetailId, stockDetailId) && (entry.batchNo || '') === (batchNo || ''),
    )
    return (
      stored.value.find(({ entry }) => isSameId(entry.id, batchNoStockId)) ??
      alike.filter(({ entry }) => !before.some(({ id }) => id === entry.id)).pop() ??
      (batchNo ? alike.pop() : alike.find(({ entry }) => isSameId(entry.stockShelfId, stockShelfId)))
    )
  }

  return {
    stored,
    keptNow,
    find,

    /**
     * What was sent for a warehouse, once it is there. Where nobody knew `before` in which one it lay, a correction that left it on
     * its shelf does not tell either.
     */
    async arrived(sent: Partial<StockInPendingEntry>, place: WorkPlace, before?: StockInEntry[]): Promise<Stored | undefined> {
      const found = (await known()) ? find(sent, before) : undefined
      if (!found) return undefined
      const { id, stockInShelfVO: shelf } = found.entry
      const earlier = before?.find(
        entry => isSameId(entry.id, sent.batchNoStockId) || isSameId(entry.stockShelfId, sent.stockShelfId),
      )
      const isOpen = earlier && !warehouseOf(withWarehouse(earlier)) && isSameShelf(earlier.stockInShelfVO, shelf)
      if (!isOpen) places.set(String(id), { ...shelf, ...place })
      return found
    },

    /** A line whose entries name their warehouses, as far as these are known. */
    withWarehouses: (line: StockInLine): StockInLine => ({
      ...line,
      batchNoStockVOList: entriesOf(line).map(withWarehouse),
    }),
  }
}
