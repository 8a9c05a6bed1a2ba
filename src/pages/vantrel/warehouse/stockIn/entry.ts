import { entriesOf, entryHead, restOf } from '@/business/warehouse/live/stockIn/entries'
import { fromMain } from '@/business/warehouse/live/quantities'
import { hasAuxiliary, hasQuantity, isNumbered } from '@/business/warehouse/live/rules'
import { hasShelf, shelfOf, type ShelfFields } from '@/business/warehouse/live/shelf'
import type {
  QuantityPair,
  EnteredQuantityPair,
  ScannedReceipt,
  ShelfPart,
  StockInEntry,
  StockInLine,
  StockInPendingEntry,
  Units,
  WorkPlace,
} from '@/business/warehouse/live/service'
import { sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isSameId, randomLenNum } from '@/utils/tool'

/** Form data of a batch. `shelfInfoList` is empty until a shelf is chosen. */
export interface BatchDraft extends EnteredQuantityPair {
  batchNo: string
  inventoryTypeCode?: string | null
  shelfInfoList: ShelfPart[]
  /** Ids of the stored batch that is edited. */
  stockShelfId: string
  batchNoStockId?: string
}

export const newUuid = () => randomLenNum(16, true)

/** Quantity of a line that was not entered yet. */
export const remainingQuantity = (line: StockInLine): QuantityPair => ({
  quantity: restOf(line.pendingQuantity, line.currentQuantity).toNumber() || '',
  auxiliaryQuantity: line.auxiliaryUnitCode
    ? restOf(line.auxiliarypendingQuantity, line.auxiliaryCurrentQuantity).toNumber()
    : '',
})

/** Part of a batch on one shelf. Unknown shelf fields are sent as null. */
export const shelfPart = (units: Units, quantities: EnteredQuantityPair, shelf: ShelfFields, uuid = newUuid()): ShelfPart => ({
  uuid,
  quantity: quantities.quantity,
  auxiliaryQuantity: quantities.auxiliaryQuantity,
  weighed: quantities.weighed,
  shelfAreaName: shelf.shelfAreaName || null,
  shelfAreaCode: shelf.shelfAreaCode || null,
  shelfName: shelf.shelfName || null,
  shelfCode: shelf.shelfCode || null,
  auxiliaryUnitCode: units.auxiliaryUnitCode,
})

export const isOnShelf = ({ stockInShelfVO, shelfInfoList }: Partial<StockInEntry>) =>
  hasShelf(stockInShelfVO) || !!shelfInfoList?.some(hasShelf)

function storedParts(line: StockInLine, storedEntry: Partial<StockInEntry>): ShelfPart[] {
  const { stockShelfId, stockInShelfVO: shelf, shelfInfoList } = storedEntry
  if (shelfInfoList?.some(hasShelf)) return shelfInfoList.map(part => shelfPart(line, part, part))
  // If there are several shelves, the service returns only the first one, which does not hold the whole batch.
  return hasShelf(shelf) && !String(stockShelfId).includes(',') ? [shelfPart(line, storedEntry, shelf)] : []
}

/** Form data to edit a stored batch, or for a new one. */
export const batchDraft = (line: StockInLine, storedEntry?: Partial<StockInEntry>): BatchDraft => ({
  batchNo: storedEntry?.batchNo ?? '',
  inventoryTypeCode: storedEntry?.inventoryTypeCode,
  ...(storedEntry
    ? { quantity: storedEntry.quantity, auxiliaryQuantity: storedEntry.auxiliaryQuantity }
    : remainingQuantity(line)),
  shelfInfoList: storedEntry ? storedParts(line, storedEntry) : [],
  stockShelfId: storedEntry?.stockShelfId ?? '',
  batchNoStockId: storedEntry?.id,
})

/** Whether a planned shelf is in the given warehouse. The first of `planned` that names a warehouse tells where the shelf is. */
const isPlannedFor = ({ warehouseCode }: WorkPlace, ...planned: (Partial<WorkPlace> | null | undefined)[]) =>
  (planned.find(place => place?.warehouseCode)?.warehouseCode ?? warehouseCode) === warehouseCode

/** Form data of a scanned batch. */
export const scannedDraft = (line: StockInLine, place: WorkPlace, receipt: ScannedReceipt): BatchDraft => ({
  ...batchDraft(line, receipt),
  ...(!isPlannedFor(place, receipt.stockInShelfVO, line) && { shelfInfoList: [] }),
})

/** Form data for the next batch, which goes to the same shelves. */
export const nextBatch = (draft: BatchDraft): BatchDraft => ({
  ...draft,
  batchNo: '',
  weighed: undefined,
  shelfInfoList: draft.shelfInfoList.map(part => ({ ...part, uuid: newUuid(), weighed: undefined })),
  stockShelfId: '',
  batchNoStockId: undefined,
})

/** Total quantity of a batch on its shelves. */
export const totalOf = (parts: ShelfPart[]): QuantityPair => ({
  quantity: sumOf(parts, part => part.quantity),
  auxiliaryQuantity: sumOf(parts, part => part.auxiliaryUnitCode && part.auxiliaryQuantity),
})

/** New part of a batch: the whole batch for its first shelf, then the remaining quantity of the line. */
export function newPart(line: StockInLine, place: WorkPlace, draft: BatchDraft): ShelfPart {
  const shelf = isPlannedFor(place, line) ? line : {}
  // The weight is that of the whole batch, and this part may be smaller.
  if (!draft.shelfInfoList.length) return shelfPart(line, { ...draft, weighed: undefined }, shelf)
  const others = entriesOf(line).filter(({ id }) => !isSameId(id, draft.batchNoStockId))
  const enteredParts = [...others, ...draft.shelfInfoList]
  const currentQuantity = sumOf(enteredParts, ({ quantity }) => quantity)
  const auxiliaryCurrentQuantity = sumOf(enteredParts, ({ auxiliaryQuantity }) => auxiliaryQuantity)
  const remaining = remainingQuantity({ ...line, currentQuantity, auxiliaryCurrentQuantity })
  // If pieces remain but no boxes, the number of boxes is calculated from the pieces.
  if (remaining.quantity && !remaining.auxiliaryQuantity)
    remaining.auxiliaryQuantity = fromMain(line, remaining.quantity).auxiliaryQuantity
  return shelfPart(line, remaining, shelf)
}

export const scannedRules = [isNumbered, hasQuantity, hasAuxiliary]
/** Goods from production may get their shelf by a later scan. */
const isPlaced: Rule<Pick<BatchDraft, 'shelfInfoList'> & Pick<StockInLine, 'type'>> = [
  ({ shelfInfoList, type }) => type !== 'PRODUCTION_IN' && !shelfInfoList.length,
  '请点击添加确认入库数量',
]
export const batchRules = [...scannedRules, isPlaced]

const warehouseCodes = ({ factoryCode, warehouseCode }: WorkPlace) => ({ factoryCode, warehouseCode })

/** Request body to save a batch. */
export const batchEntry = (line: StockInLine | ScannedReceipt, draft: BatchDraft, place: WorkPlace): StockInPendingEntry => {
  const [firstPart] = draft.shelfInfoList
  return {
    appInsertType: line.appInsertType || '1',
    ...entryHead(line),
    ...warehouseCodes(place),
    batchNo: draft.batchNo,
    shelfAreaCode: firstPart?.shelfAreaCode ?? null,
    shelfCode: firstPart?.shelfCode ?? null,
    quantity: draft.quantity,
    auxiliaryQuantity: draft.auxiliaryQuantity,
    inventoryTypeCode: draft.inventoryTypeCode,
    shelfInfoList: draft.shelfInfoList,
    stockShelfId: draft.stockShelfId,
    batchNoStockId: draft.batchNoStockId,
  }
}

/** Form data of goods without a batch number. */
export interface QuantityDraft extends QuantityPair, ShelfFields {
  stockShelfId: string
}

export const quantityDraft = (line: StockInLine, storedEntry?: StockInEntry): QuantityDraft => ({
  ...(storedEntry
    ? { quantity: storedEntry.quantity, auxiliaryQuantity: storedEntry.auxiliaryQuantity }
    : remainingQuantity(line)),
  stockShelfId: storedEntry?.stockShelfId ?? '',
  ...shelfOf(storedEntry?.stockInShelfVO ?? {}),
})

export const quantityRules = [hasQuantity, hasAuxiliary]

export const quantityEntry = (line: StockInLine, draft: QuantityDraft, place: WorkPlace): StockInPendingEntry => ({
  appInsertType: '2',
  ...entryHead(line),
  ...warehouseCodes(place),
  stockShelfId: draft.stockShelfId,
  shelfAreaCode: draft.shelfAreaCode,
  shelfCode: draft.shelfCode,
  quantity: draft.quantity,
  auxiliaryQuantity: draft.auxiliaryQuantity,
})
