import { computed, reactive } from 'vue'
import type { StockInEntry, StockInLine, StockInPendingEntry, StoredShelf, WorkPlace } from '@/business/warehouse/live/service'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import type { StockInWorkInHand } from '@/business/warehouse/live/stockIn/useStockInWork'
import { isSamePlace } from '@/business/warehouse/places'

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

/**
 * What is kept for a document, entry by entry. The service may tell the shelf of one without its warehouse: that is then known only
 * of what was sent since the page opened.
 */
export function useStoredEntries({ work, known }: StockInWorkInHand) {
  const stored = computed((): Stored[] => work.data.lines.flatMap(line => entriesOf(line).map(entry => ({ line, entry }))))
  const idsNow = () => new Set(stored.value.map(({ entry }) => entry.id))
  const places = reactive(new Map<string, StoredShelf>())

  /**
   * By its id, else by line and batch number, and there rather one that was not there `before`: the service gives a new one its id.
   * Goods without a number are only known by their shelf.
   */
  function find(
    { batchNoStockId, stockShelfId, stockDetailId, batchNo }: Partial<StockInPendingEntry>,
    before = idsNow(),
  ): Stored | undefined {
    const alike = stored.value.filter(
      ({ line, entry }) => line.stockInDetailId === stockDetailId && (entry.batchNo || '') === (batchNo || ''),
    )
    return (
      stored.value.find(({ entry }) => entry.id === batchNoStockId) ??
      alike.filter(({ entry }) => !before.has(entry.id)).pop() ??
      (batchNo ? alike.pop() : alike.find(({ entry }) => !!stockShelfId && entry.stockShelfId === stockShelfId))
    )
  }

  return {
    stored,
    idsNow,
    find,

    /** What was sent for a warehouse, once it is there. */
    async arrived(sent: Partial<StockInPendingEntry>, place: WorkPlace, before?: Set<string>): Promise<Stored | undefined> {
      const found = (await known()) ? find(sent, before) : undefined
      if (found) places.set(found.entry.id, { ...found.entry.stockInShelfVO, ...place })
      return found
    },

    /** A line whose entries name their warehouses, as far as these are known. */
    withWarehouses: (line: StockInLine): StockInLine => ({
      ...line,
      batchNoStockVOList: entriesOf(line).map(entry => {
        const shelf = entry.stockInShelfVO ?? {}
        const place = places.get(entry.id)
        // A colleague may have put it elsewhere since then.
        const isThere = place && isSamePlace({ ...shelf, warehouseCode: place.warehouseCode }, place)
        return !shelf.warehouseCode && isThere ? { ...entry, stockInShelfVO: place } : entry
      }),
    }),
  }
}
