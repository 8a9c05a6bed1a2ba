import type { EnteredQuantityPair, StockInPendingEntry, WorkPlace } from '@/business/warehouse/live/service'
import { hasShelf, shelfOf } from '@/business/warehouse/live/shelf'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { lacksCode } from './shelfCodes'
import { hasBatches, isCounted, type TakeLine, type TakeRow } from './take'

/** Form data of a count. */
export interface Count extends EnteredQuantityPair, ReturnType<typeof shelfOf> {
  /** The stock that is counted. Undefined for goods that are not in the stock take yet. */
  row?: TakeRow
  /** Whether the goods have a batch number. If not, they are counted by quantity only. */
  hasBatch: boolean
  batchNo: string
  /** Entered only for goods without a batch number, since a batch has its own quality type. */
  inventoryTypeCode?: string | null
}

/** Shelf on which the stock was found during a count, else that of the books. */
const shelfOfRow = (row?: TakeRow) => shelfOf([row?.stockInShelfVO, row].find(hasShelf) ?? row ?? {})
const isOnShelf = (row?: TakeRow) => Object.values(shelfOfRow(row)).some(Boolean)

/** Form data of a count. It starts with the previous count, else with the book quantity. */
export function countOf(line: TakeLine, row?: TakeRow): Count {
  const shelf = shelfOfRow(row)
  if (!row) {
    const { pendingQuantity = '', auxiliarypendingQuantity = '' } = line
    return {
      ...shelf,
      hasBatch: hasBatches(line),
      batchNo: '',
      quantity: pendingQuantity,
      auxiliaryQuantity: auxiliarypendingQuantity,
    }
  }
  const [quantity, auxiliaryQuantity] = isCounted(line, row)
    ? [row.checkQuantity, row.auxiliaryCheckQuantity]
    : [row.quantity, row.auxiliaryQuantity]
  const { batchNo, inventoryTypeCode } = row
  return {
    ...shelf,
    row,
    hasBatch: !!batchNo,
    batchNo: batchNo ?? '',
    inventoryTypeCode,
    quantity,
    auxiliaryQuantity,
  }
}

const isMissing = (value: unknown) => isNull(value) || decimal(value).lt(0)

/** Rules for a count. A quantity of 0 is valid: the goods are missing. */
export const countRules: Rule<{ line: TakeLine; count: Count }>[] = [
  [({ count }) => count.hasBatch && !count.batchNo.trim(), '请填写批次号'],
  [({ count }) => isMissing(count.quantity), '请填写盘点数量'],
  [({ line, count }) => line.auxiliaryUnitCode && isMissing(count.auxiliaryQuantity), '请填写盘点辅数量'],
  [({ count }) => lacksCode(count) || (isOnShelf(count.row) && !hasShelf(count)), '请扫描或选择库区/库位'],
]

/** Request body to save a count. */
export function countEntry(
  line: TakeLine,
  { row, hasBatch, batchNo, inventoryTypeCode, ...count }: Count,
  { factoryCode, warehouseCode }: WorkPlace,
) {
  const entry: StockInPendingEntry = {
    appInsertType: hasBatch ? line.appInsertType || '1' : '2',
    // unconfirmed: that the service takes the quality
    ...(hasBatch ? { batchNo: batchNo.trim() } : { inventoryTypeCode }),
    stockInNo: line.stockInNo,
    stockDetailId: line.stockDetailId || line.stockInDetailId,
    stockId: line.stockId || line.stockInId,
    materialNo: line.materialNo,
    modelName: line.modelName,
    modelSpec: line.modelSpec,
    materialProperties: line.materialProperties,
    // Without a type, the count would be booked as incoming goods.
    type: line.type || 'TAKE_TOCK',
    stockShelfId: row?.stockShelfId ?? '',
    factoryCode,
    warehouseCode,
    shelfAreaCode: count.shelfAreaCode,
    shelfCode: count.shelfCode,
    quantity: count.quantity,
    auxiliaryQuantity: count.auxiliaryQuantity,
  }
  return entry
}
