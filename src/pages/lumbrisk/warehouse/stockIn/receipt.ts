import { entriesOf, entryHead, restOf } from '@/business/warehouse/live/stockIn/entries'
import { hasQuantity, isNumbered } from '@/business/warehouse/live/rules'
import type {
  QuantityPair,
  Quantity,
  StockInEntry,
  StockInLine,
  StockInPendingEntry,
  Units,
} from '@/business/warehouse/live/service'
import { placeOfStock } from '@/business/warehouse/places'
import { emptyPlace, type Place } from '@/components/places'
import type { Option } from '@/kit/notices/pickOne'
import { cutDecimal, decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { lacksAuxiliary } from '../auxiliary'

/** Batch or quantity to receive, with its place and the quantities that remain. */
export interface Receipt extends Place, QuantityPair {
  batchNo: string
  /** Id of the stored entry that is being changed, empty for a new one. */
  stockShelfId: string
  remainQty: number
  auxiliaryRemainQty: number
}

/** What the panel is opened for: a line, and optionally the entry to change or the scanned batch. */
export interface ReceiptSubject {
  line: StockInLine
  /** Whether the receipt has a batch number. */
  byBatch: boolean
  entry?: StockInEntry
  /** Batch that the service found for a scanned label. */
  scannedBatch?: Partial<StockInEntry>
}

/**
 * Quantity that can still be received, rounded down to the decimal places of the unit. Includes the stored quantity of the entry
 * that is being changed.
 */
function remainingQuantity(pending: Quantity, current: Quantity, measure: Units['unitMeasure'], storedQuantity?: Quantity) {
  const rest = restOf(pending, current)
  if (rest.eq(0)) return decimal(storedQuantity).toNumber()
  return cutDecimal(rest.plus(decimal(storedQuantity)), Number(measure) || 0).toNumber()
}

export function receiptOf({ line, byBatch, entry, scannedBatch }: ReceiptSubject, factories: Option[]): Receipt {
  const source = scannedBatch ?? entry
  const stored = byBatch || entry?.stockShelfId ? entry : undefined
  const remainQty = remainingQuantity(line.pendingQuantity, line.currentQuantity, line.unitMeasure, stored?.quantity)
  const auxiliaryRemainQty = remainingQuantity(
    line.auxiliarypendingQuantity,
    line.auxiliaryCurrentQuantity,
    line.auxiliaryUnitMeasure,
    stored?.auxiliaryQuantity,
  )
  const shelf = placeOfStock(source?.stockInShelfVO ?? {})
  const warehouse = warehouseOf(line, factories)
  const isElsewhere = !!shelf.warehouseCode && shelf.warehouseCode !== warehouse.warehouseCode
  const place = stored ? shelf : { ...(isElsewhere ? emptyPlace() : shelf), ...warehouse }
  return {
    ...place,
    batchNo: source?.batchNo ?? '',
    stockShelfId: source?.stockShelfId ?? '',
    quantity: source ? source.quantity : remainQty,
    auxiliaryQuantity: source ? source.auxiliaryQuantity : auxiliaryRemainQty,
    remainQty,
    auxiliaryRemainQty,
  }
}

/** Target warehouse of a line. If the user has only one factory, it is preselected. */
function warehouseOf(line: StockInLine, factories: Option[]) {
  const { factoryCode, factoryName, warehouseCode, warehouseName } = placeOfStock(line)
  const onlyFactory = !factoryCode && factories.length === 1 ? factories[0] : undefined
  return {
    factoryCode: onlyFactory?.value ?? factoryCode,
    factoryName: onlyFactory?.label ?? factoryName,
    warehouseCode,
    warehouseName,
  }
}

/** `hasRepeatedNumber`: another receipt of the line has the same batch number, which is not allowed. */
type CheckedReceipt = Receipt & Units & { hasRepeatedNumber: boolean }

/** Whether another receipt of the line has the same number. */
export const isRepeated = (line: StockInLine, { batchNo, stockShelfId }: Receipt) =>
  entriesOf(line).some(other => other.batchNo === batchNo && !isSameId(other.stockShelfId, stockShelfId))

export const quantityRules: Rule<CheckedReceipt>[] = [
  hasQuantity,
  [({ quantity, remainQty }) => decimal(quantity).gt(remainQty), ({ remainQty }) => `数量不能超过剩余数量${remainQty}`],
  [receipt => lacksAuxiliary(receipt, receipt.auxiliaryRemainQty), '辅数量需大于0'],
  [
    ({ auxiliaryUnitCode, auxiliaryQuantity, auxiliaryRemainQty }) =>
      auxiliaryUnitCode && decimal(auxiliaryQuantity).gt(auxiliaryRemainQty),
    ({ auxiliaryRemainQty }) => `辅数量不能超过剩余数量${auxiliaryRemainQty}`,
  ],
  [({ factoryCode }) => !factoryCode, '工厂必选'],
  [({ warehouseCode }) => !warehouseCode, '仓库必选'],
]

export const batchRules: Rule<CheckedReceipt>[] = [
  isNumbered,
  [({ batchNo }) => /\W/.test(batchNo), '批次号输入有误'],
  [({ hasRepeatedNumber }) => hasRepeatedNumber, '批次号不允许重复'],
  ...quantityRules,
]

/** Converts a receipt into the entry that is sent to the service. */
export const receiptEntry = ({ line, byBatch }: ReceiptSubject, receipt: Receipt): StockInPendingEntry => ({
  appInsertType: byBatch ? line.appInsertType || '1' : '2',
  ...(byBatch && { batchNo: receipt.batchNo }),
  ...entryHead(line),
  ...placeOfStock(receipt),
  stockShelfId: receipt.stockShelfId,
  quantity: receipt.quantity,
  auxiliaryQuantity: receipt.auxiliaryQuantity,
})
