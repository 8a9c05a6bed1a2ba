import type { EnteredCount, StockInPendingEntry, WorkPlace } from '@/business/warehouse/live/service'
import { hasShelf, shelfOf } from '@/business/warehouse/live/shelf'
import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { lacksCode } from './shelfCodes'
import { hasBatches, isCounted, type TakeLine, type TakeRow } from './take'

/** A count while it is entered. */
export interface Count extends EnteredCount, ReturnType<typeof shelfOf> {
  /** The stock that is counted. Nothing: goods that the take does not know yet. */
  row?: TakeRow
  /** Not so where goods are kept without batches: then they are counted by their quantity alone. */
  hasBatch: boolean
  batchNo: string
  /** Asked for only where there is no batch, which has one of its own. */
  inventoryTypeCode?: string | null
}

/** Where the stock lies, or was found. */
const shelfOfRow = (row?: TakeRow) => shelfOf([row?.stockInShelfVO, row].find(hasShelf) ?? row ?? {})
const isOnShelf = (row?: TakeRow) => Object.values(shelfOfRow(row)).some(Boolean)

/** Begins with what was counted before, else with what the books say. */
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

/** 0 is a count: the goods are missing. */
export const countRules: Rule<{ line: TakeLine; count: Count }>[] = [
  [({ count }) => count.hasBatch && !count.batchNo.trim(), '请填写批次号'],
  [({ count }) => isMissing(count.quantity), '请填写盘点数量'],
  [({ line, count }) => line.auxiliaryUnitCode && isMissing(count.auxiliaryQuantity), '请填写盘点辅数量'],
  [({ count }) => lacksCode(count) || (isOnShelf(count.row) && !hasShelf(count)), '请扫描或选择库区/库位'],
]

/** A count as it is kept on the server. */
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
    // Without it a count would pass for goods that come in.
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
