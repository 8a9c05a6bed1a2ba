import { entriesOf, entryHead, restOf } from '@/business/warehouse/live/stockIn/entries'
import { hasQuantity, isNumbered } from '@/business/warehouse/live/rules'
import type { Counted, Quantity, StockInEntry, StockInLine, StockInPendingEntry, Units } from '@/business/warehouse/live/service'
import { placeOfStock } from '@/business/warehouse/places'
import { emptyPlace, type Place } from '@/components/places'
import type { Option } from '@/kit/notices/pickOne'
import { cutDecimal, decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { lacksAuxiliary } from '../auxiliary'

/** Something that comes in, with its own place and with how much may come in at the most. */
export interface Receipt extends Place, Counted {
  batchNo: string
  /** Of the stored one that is changed, else an empty text. */
  stockShelfId: string
  remainQty: number
  auxiliaryRemainQty: number
}

/** What a panel is opened for: a line, and where something is changed or was scanned, what is known of that. */
export interface ToReceive {
  line: StockInLine
  /** With a batch number. */
  byBatch: boolean
  entry?: StockInEntry
  /** A batch that was found by its label. */
  scanned?: Partial<StockInEntry>
}

/** What may still come in, to the places of the unit. What is changed gives its own quantity free. */
function limit(pending: Quantity, current: Quantity, measure: Units['unitMeasure'], own?: Quantity) {
  const rest = restOf(pending, current)
  if (rest.eq(0)) return decimal(own).toNumber()
  return cutDecimal(rest.plus(decimal(own)), Number(measure) || 0).toNumber()
}

export function receiptOf({ line, byBatch, entry, scanned }: ToReceive, factories: Option[]): Receipt {
  const source = scanned ?? entry
  const stored = byBatch || entry?.stockShelfId ? entry : undefined
  const remainQty = limit(line.pendingQuantity, line.currentQuantity, line.unitMeasure, stored?.quantity)
  const auxiliaryRemainQty = limit(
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

/** Where a line is meant to go. Whoever has one factory only need not choose it. */
function warehouseOf(line: StockInLine, factories: Option[]) {
  const { factoryCode, factoryName, warehouseCode, warehouseName } = placeOfStock(line)
  const only = !factoryCode && factories.length === 1 ? factories[0] : undefined
  return {
    factoryCode: only?.value ?? factoryCode,
    factoryName: only?.label ?? factoryName,
    warehouseCode,
    warehouseName,
  }
}

/** `repeats`: its number stands on the line already, and may not stand there twice. */
type Checked = Receipt & Units & { repeats: boolean }

/** Whether another receipt of the line has the same number. */
export const isRepeated = (line: StockInLine, { batchNo, stockShelfId }: Receipt) =>
  entriesOf(line).some(other => other.batchNo === batchNo && !isSameId(other.stockShelfId, stockShelfId))

export const quantityRules: Rule<Checked>[] = [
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

export const batchRules: Rule<Checked>[] = [
  isNumbered,
  [({ batchNo }) => /\W/.test(batchNo), '批次号输入有误'],
  [({ repeats }) => repeats, '批次号不允许重复'],
  ...quantityRules,
]

/** A receipt as it is kept. */
export const receiptEntry = ({ line, byBatch }: ToReceive, receipt: Receipt): StockInPendingEntry => ({
  appInsertType: byBatch ? line.appInsertType || '1' : '2',
  ...(byBatch && { batchNo: receipt.batchNo }),
  ...entryHead(line),
  ...placeOfStock(receipt),
  stockShelfId: receipt.stockShelfId,
  quantity: receipt.quantity,
  auxiliaryQuantity: receipt.auxiliaryQuantity,
})
