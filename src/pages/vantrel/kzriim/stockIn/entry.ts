import { entryHead, restOf } from '@/business/warehouse/live/stockIn/entries'
import { hasAuxiliary, hasQuantity, isNumbered } from '@/business/warehouse/live/rules'
import type { ShelfFields } from '@/business/warehouse/live/ShelfField.vue'
import type {
  Counted,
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
import { randomLenNum } from '@/utils/tool'

/** A batch as it is entered: all of it at one place that is still open, or so much on each of several shelves. */
export interface BatchDraft extends Counted {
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
export const shelfPart = (units: Units, counted: Counted, shelf: ShelfFields, uuid = newUuid()): ShelfPart => ({
  uuid,
  quantity: counted.quantity,
  auxiliaryQuantity: counted.auxiliaryQuantity,
  shelfAreaName: shelf.shelfAreaName || null,
  shelfAreaCode: shelf.shelfAreaCode || null,
  shelfName: shelf.shelfName || null,
  shelfCode: shelf.shelfCode || null,
  auxiliaryUnitCode: units.auxiliaryUnitCode,
})

function storedParts(units: Units, stored: Partial<StockInEntry>): ShelfPart[] {
  const { stockShelfId, stockInShelfVO: shelf, shelfInfoList } = stored
  const isPlaced = (place?: ShelfFields | null) => !!(place?.shelfAreaCode || place?.shelfCode)
  if (shelfInfoList?.some(isPlaced)) return shelfInfoList.map(part => shelfPart(units, part, part))
  // Of several shelves only the first one is told: all of it there would be wrong.
  return isPlaced(shelf) && !stockShelfId?.includes(',') ? [shelfPart(units, stored, shelf!)] : []
}

/** `stored`: the batch that is changed, or what was found for a scanned one. */
export const batchDraft = (line: StockInLine, stored?: Partial<StockInEntry>): BatchDraft => ({
  batchNo: stored?.batchNo ?? '',
  inventoryTypeCode: stored?.inventoryTypeCode,
  ...(stored ? { quantity: stored.quantity, auxiliaryQuantity: stored.auxiliaryQuantity } : openQuantity(line)),
  shelfInfoList: stored ? storedParts(line, stored) : [],
  stockShelfId: stored?.stockShelfId ?? '',
  batchNoStockId: stored?.id,
})

/** The next batch goes to the same shelves. */
export const nextBatch = (draft: BatchDraft): BatchDraft => ({
  ...draft,
  batchNo: '',
  shelfInfoList: draft.shelfInfoList.map(part => ({ ...part, uuid: newUuid() })),
  stockShelfId: '',
  batchNoStockId: undefined,
})

/** What lies on the shelves of a batch together. */
export const totalOf = (parts: ShelfPart[]): Counted => ({
  quantity: sumOf(parts, part => part.quantity),
  auxiliaryQuantity: sumOf(parts, part => part.auxiliaryUnitCode && part.auxiliaryQuantity),
})

/** More of a batch: as much as the line still waits for, where it wants to have it. */
export function newPart(line: StockInLine, { shelfInfoList }: BatchDraft): ShelfPart {
  const open = openQuantity(line)
  const placed = totalOf(shelfInfoList)
  const quantity = restOf(open.quantity, placed.quantity).toNumber() || ''
  const auxiliary = restOf(open.auxiliaryQuantity, placed.auxiliaryQuantity).toNumber()
  return shelfPart(line, { quantity, auxiliaryQuantity: line.auxiliaryUnitCode ? auxiliary : '' }, line)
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

export function quantityDraft(line: StockInLine, stored?: StockInEntry): QuantityDraft {
  const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = stored?.stockInShelfVO ?? {}
  return {
    ...(stored ? { quantity: stored.quantity, auxiliaryQuantity: stored.auxiliaryQuantity } : openQuantity(line)),
    stockShelfId: stored?.stockShelfId ?? '',
    shelfAreaCode: shelfAreaCode ?? '',
    shelfAreaName: shelfAreaName ?? '',
    shelfCode: shelfCode ?? '',
    shelfName: shelfName ?? '',
  }
}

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
