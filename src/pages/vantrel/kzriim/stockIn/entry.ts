import { entriesOf, entryHead, restOf } from '@/business/warehouse/live/stockIn/entries'
import { fromMain } from '@/business/warehouse/live/quantities'
import { hasAuxiliary, hasQuantity, isNumbered } from '@/business/warehouse/live/rules'
import { hasShelf, shelfOf, type ShelfFields } from '@/business/warehouse/live/shelf'
import type {
  Counted,
  EnteredCount,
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

/** A batch as it is entered: all of it at one place that is still open, or so much on each of several shelves. */
export interface BatchDraft extends EnteredCount {
  batchNo: string
  inventoryTypeCode?: string | null
  shelfInfoList: ShelfPart[]
  /** Of the stored one that is changed. */
  stockShelfId: string
  batchNoStockId?: string
}

export const newUuid = () => randomLenNum(16, true)

/** What a line still waits for. */
export const openQuantity = (line: StockInLine): Counted => ({
  quantity: restOf(line.pendingQuantity, line.currentQuantity).toNumber() || '',
  auxiliaryQuantity: line.auxiliaryUnitCode
    ? restOf(line.auxiliarypendingQuantity, line.auxiliaryCurrentQuantity).toNumber()
    : '',
})

/** So much of a batch on one shelf. What is not known of that is sent as null. */
export const shelfPart = (units: Units, counted: EnteredCount, shelf: ShelfFields, uuid = newUuid()): ShelfPart => ({
  uuid,
  quantity: counted.quantity,
  auxiliaryQuantity: counted.auxiliaryQuantity,
  weighed: counted.weighed,
  shelfAreaName: shelf.shelfAreaName || null,
  shelfAreaCode: shelf.shelfAreaCode || null,
  shelfName: shelf.shelfName || null,
  shelfCode: shelf.shelfCode || null,
  auxiliaryUnitCode: units.auxiliaryUnitCode,
})

export const isOnShelf = ({ stockInShelfVO, shelfInfoList }: Partial<StockInEntry>) =>
  hasShelf(stockInShelfVO) || !!shelfInfoList?.some(hasShelf)

function storedParts(line: StockInLine, stored: Partial<StockInEntry>): ShelfPart[] {
  const { stockShelfId, stockInShelfVO: shelf, shelfInfoList } = stored
  if (shelfInfoList?.some(hasShelf)) return shelfInfoList.map(part => shelfPart(line, part, part))
  // Of several shelves only the first one is told: all of it there would be wrong.
  return hasShelf(shelf) && !String(stockShelfId).includes(',') ? [shelfPart(line, stored, shelf)] : []
}

/** `stored`: the batch that is changed. */
export const batchDraft = (line: StockInLine, stored?: Partial<StockInEntry>): BatchDraft => ({
  batchNo: stored?.batchNo ?? '',
  inventoryTypeCode: stored?.inventoryTypeCode,
  ...(stored ? { quantity: stored.quantity, auxiliaryQuantity: stored.auxiliaryQuantity } : openQuantity(line)),
  shelfInfoList: stored ? storedParts(line, stored) : [],
  stockShelfId: stored?.stockShelfId ?? '',
  batchNoStockId: stored?.id,
})

/**
 * A line, or a batch that is not entered yet, may bring a shelf along, in the warehouse for which it is planned. Goods that come to
 * another one need another shelf.
 */
const isPlannedFor = ({ warehouseCode }: WorkPlace, ...planned: (Partial<WorkPlace> | null | undefined)[]) =>
  (planned.find(place => place?.warehouseCode)?.warehouseCode ?? warehouseCode) === warehouseCode

/** A batch that was found by its label. */
export const scannedDraft = (line: StockInLine, place: WorkPlace, found: ScannedReceipt): BatchDraft => ({
  ...batchDraft(line, found),
  ...(!isPlannedFor(place, found.stockInShelfVO, line) && { shelfInfoList: [] }),
})

/** The next batch goes to the same shelves. */
export const nextBatch = (draft: BatchDraft): BatchDraft => ({
  ...draft,
  batchNo: '',
  weighed: undefined,
  shelfInfoList: draft.shelfInfoList.map(part => ({ ...part, uuid: newUuid(), weighed: undefined })),
  stockShelfId: '',
  batchNoStockId: undefined,
})

/** What lies on the shelves of a batch together. */
export const totalOf = (parts: ShelfPart[]): Counted => ({
  quantity: sumOf(parts, part => part.quantity),
  auxiliaryQuantity: sumOf(parts, part => part.auxiliaryUnitCode && part.auxiliaryQuantity),
})

/** A batch on a shelf: all of it, or beside others as much as the line still waits for. */
export function newPart(line: StockInLine, place: WorkPlace, draft: BatchDraft): ShelfPart {
  const shelf = isPlannedFor(place, line) ? line : {}
  // The whole batch was weighed, and less of it may lie here.
  if (!draft.shelfInfoList.length) return shelfPart(line, { ...draft, weighed: undefined }, shelf)
  const others = entriesOf(line).filter(({ id }) => !isSameId(id, draft.batchNoStockId))
  const entered = [...others, ...draft.shelfInfoList]
  const currentQuantity = sumOf(entered, ({ quantity }) => quantity)
  const auxiliaryCurrentQuantity = sumOf(entered, ({ auxiliaryQuantity }) => auxiliaryQuantity)
  const open = openQuantity({ ...line, currentQuantity, auxiliaryCurrentQuantity })
  // Where all 4 boxes that the line waits for stand elsewhere already, the 20 pieces that are left still lie in some.
  if (open.quantity && !open.auxiliaryQuantity) open.auxiliaryQuantity = fromMain(line, open.quantity).auxiliaryQuantity
  return shelfPart(line, open, shelf)
}

export const scannedRules = [isNumbered, hasQuantity, hasAuxiliary]
/** Production may leave the shelf to the next scan. */
const isPlaced: Rule<Pick<BatchDraft, 'shelfInfoList'> & Pick<StockInLine, 'type'>> = [
  ({ shelfInfoList, type }) => type !== 'PRODUCTION_IN' && !shelfInfoList.length,
  '请点击添加确认入库数量',
]
export const batchRules = [...scannedRules, isPlaced]

const at = ({ factoryCode, warehouseCode }: WorkPlace) => ({ factoryCode, warehouseCode })

/** A batch as it is kept. */
export const batchEntry = (line: StockInLine | ScannedReceipt, draft: BatchDraft, place: WorkPlace): StockInPendingEntry => {
  const [first] = draft.shelfInfoList
  return {
    appInsertType: line.appInsertType || '1',
    ...entryHead(line),
    ...at(place),
    batchNo: draft.batchNo,
    shelfAreaCode: first?.shelfAreaCode ?? null,
    shelfCode: first?.shelfCode ?? null,
    quantity: draft.quantity,
    auxiliaryQuantity: draft.auxiliaryQuantity,
    inventoryTypeCode: draft.inventoryTypeCode,
    shelfInfoList: draft.shelfInfoList,
    stockShelfId: draft.stockShelfId,
    batchNoStockId: draft.batchNoStockId,
  }
}

/** Goods without a batch number. */
export interface QuantityDraft extends Counted, ShelfFields {
  stockShelfId: string
}

export const quantityDraft = (line: StockInLine, stored?: StockInEntry): QuantityDraft => ({
  ...(stored ? { quantity: stored.quantity, auxiliaryQuantity: stored.auxiliaryQuantity } : openQuantity(line)),
  stockShelfId: stored?.stockShelfId ?? '',
  ...shelfOf(stored?.stockInShelfVO ?? {}),
})

export const quantityRules = [hasQuantity, hasAuxiliary]

export const quantityEntry = (line: StockInLine, draft: QuantityDraft, place: WorkPlace): StockInPendingEntry => ({
  appInsertType: '2',
  ...entryHead(line),
  ...at(place),
  stockShelfId: draft.stockShelfId,
  shelfAreaCode: draft.shelfAreaCode,
  shelfCode: draft.shelfCode,
  quantity: draft.quantity,
  auxiliaryQuantity: draft.auxiliaryQuantity,
})
