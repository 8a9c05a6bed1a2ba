import { computed, reactive } from 'vue'
import type { StockInEntry, StockInLine, StockInPendingEntry, StoredShelf, WorkPlace } from '@/business/warehouse/live/service'
import type { ShelfFields } from '@/business/warehouse/live/shelf'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import type { LiveStockInState } from '@/business/warehouse/live/stockIn/useStockInWork'
import { isSamePlace } from '@/business/warehouse/places'
import { isSameId } from '@/utils/tool'

export interface StoredEntry {
  line: StockInLine
  entry: StockInEntry
}

/** Warehouse of an entry. Undefined if the service does not know it. */
export const warehouseOf = ({ stockInShelfVO: shelf }: StockInEntry): WorkPlace | undefined =>
  shelf?.warehouseCode
    ? {
        factoryCode: shelf.factoryCode ?? '',
        factoryName: shelf.factoryName ?? '',
        warehouseCode: shelf.warehouseCode,
        warehouseName: shelf.warehouseName ?? '',
      }
    : undefined

/** Whether two shelves of one warehouse are the same. Two missing shelves are the same too. */
const isSameShelf = (one?: ShelfFields | null, other?: ShelfFields | null) =>
  isSamePlace({ ...one, warehouseCode: '-' }, { ...other, warehouseCode: '-' })

/** Stored entries of a document. If the service omits their warehouse, it is known only for those sent since the page opened. */
export function useStoredEntries({ work, untilLoaded }: LiveStockInState) {
  const storedEntries = computed((): StoredEntry[] =>
    work.data.lines.flatMap(line => entriesOf(line).map(entry => ({ line, entry }))),
  )
  const currentEntries = () => storedEntries.value.map(({ entry }) => entry)
  const sentShelves = reactive(new Map<string, StoredShelf>())

  function withWarehouse(entry: StockInEntry): StockInEntry {
    const sentShelf = sentShelves.get(String(entry.id))
    // A colleague may have moved the entry meanwhile.
    const isUnmoved = sentShelf && isSameShelf(entry.stockInShelfVO, sentShelf)
    return !entry.stockInShelfVO?.warehouseCode && isUnmoved ? { ...entry, stockInShelfVO: sentShelf } : entry
  }

  /**
   * Finds an entry by its id, else by line and batch number: preferably one that did not exist before, since new entries get
   * their id from the service. Goods without a batch number are identified by their shelf.
   */
  function findEntry(
    { batchNoStockId, stockShelfId, stockDetailId, batchNo }: Partial<StockInPendingEntry>,
    previousEntries = currentEntries(),
  ): StoredEntry | undefined {
    const similarEntries = storedEntries.value.filter(
      ({ line, entry }) => isSameId(line.stockInDetailId, stockDetailId) && (entry.batchNo || '') === (batchNo || ''),
    )
    return (
      storedEntries.value.find(({ entry }) => isSameId(entry.id, batchNoStockId)) ??
      similarEntries.filter(({ entry }) => !previousEntries.some(({ id }) => id === entry.id)).pop() ??
      (batchNo ? similarEntries.pop() : similarEntries.find(({ entry }) => isSameId(entry.stockShelfId, stockShelfId)))
    )
  }

  return {
    storedEntries,
    currentEntries,
    findEntry,

    /** Finds the entry that was sent and remembers its warehouse. An unknown one stays unknown if the shelf did not change. */
    async recordSentEntry(
      sentEntry: Partial<StockInPendingEntry>,
      place: WorkPlace,
      previousEntries?: StockInEntry[],
    ): Promise<StoredEntry | undefined> {
      const storedEntry = (await untilLoaded()) ? findEntry(sentEntry, previousEntries) : undefined
      if (!storedEntry) return undefined
      const { id, stockInShelfVO: shelf } = storedEntry.entry
      const previousEntry = previousEntries?.find(
        entry => isSameId(entry.id, sentEntry.batchNoStockId) || isSameId(entry.stockShelfId, sentEntry.stockShelfId),
      )
      const isWarehouseUnknown =
        previousEntry && !warehouseOf(withWarehouse(previousEntry)) && isSameShelf(previousEntry.stockInShelfVO, shelf)
      if (!isWarehouseUnknown) sentShelves.set(String(id), { ...shelf, ...place })
      return storedEntry
    },

    /** Copy of a line whose entries include their warehouse, if it is known. */
    withWarehouses: (line: StockInLine): StockInLine => ({
      ...line,
      batchNoStockVOList: entriesOf(line).map(withWarehouse),
    }),
  }
}
