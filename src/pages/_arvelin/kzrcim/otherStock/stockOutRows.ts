import { placeOfStock } from '@/business/warehouse/places'
import type { InventoryItem, InventoryService, StockOutDetailLine } from '@/business/warehouse/service'
import { randomLenNum } from '@/utils/tool'
import type { BaseForm } from './baseForm'
import type { BatchRow, ChosenBatch, StockOutRow } from './stockOutColumns'

/** A material on the form. */
export interface StockOutLine extends StockOutRow {
  row_id: string
  /** Of a stored line. */
  id?: string
  materialUnit?: string
  unitMeasure?: number | string | null
  batchNoList: ChosenBatch[]
}

/** A chosen material. It lies where the list says, else where the whole document takes from. */
const lineFrom = (item: InventoryItem, head: BaseForm): StockOutLine => ({
  ...item,
  ...placeOfStock(item.factoryCode ? item : head),
  row_id: randomLenNum(5, true),
  id: undefined,
  materialNo: item.itemCode,
  modelName: item.itemName,
  modelSpec: item.itemSpec,
  materialUnit: item.unitCode,
  availableQuantity: item.availableQuantityForItemAdd,
  stockOutQuantity: '',
  batchNoList: [],
  stockOutDate: head.billDate,
})

/** The lines for those materials that the form does not have yet. One that was ticked at two places comes twice. */
export function linesFrom(items: InventoryItem[], lines: StockOutLine[], head: BaseForm): StockOutLine[] {
  const known = new Set(lines.map(({ materialNo }) => materialNo))
  return items.filter(({ itemCode }) => !known.has(itemCode)).map(item => lineFrom(item, head))
}

/** The whole document. */
export interface OtherStockOut {
  head: BaseForm
  lines: StockOutLine[]
  /** Those that the user took out. */
  removed: StockOutLine[]
}

/** A stored line; what is in stock is asked anew. */
const lineOf = (stored: StockOutDetailLine & Partial<StockOutRow>): StockOutLine => ({
  ...stored,
  ...placeOfStock(stored),
  row_id: randomLenNum(5, true),
  stockOutQuantity: stored.stockOutQuantity ?? '',
  availableQuantity: undefined,
  batchNoList: stored.batchNoList ?? [],
})

type Stored = NonNullable<Awaited<ReturnType<InventoryService['stockOutQueryInfo']>>['data']>

// unconfirmed: that a stored document comes back with all that was entered
export const stockOutOf = ({ stockOutDetailVoList, ...head }: Stored & Partial<BaseForm>): OtherStockOut => ({
  head: {
    ...head,
    ...placeOfStock(head),
    materialProperties: head.materialProperties ?? '',
    materialPropertiesName: head.materialPropertiesName ?? '',
    billDate: head.billDate ?? '',
    remark: head.remark ?? '',
  },
  lines: (stockOutDetailVoList ?? []).map(lineOf),
  removed: [],
})

/** The batches of a line as the choice of batches gets them. */
export const handedOver = (batches: ChosenBatch[]): ChosenBatch[] =>
  batches.map(batch => ({ ...batch, stockUnitNum: batch.stockOutUnitNum }))

/** What was chosen there. The weight that a customer asked for stays with its batch. */
export const takenBatches = (chosen: (BatchRow & ChosenBatch)[], subIndustryItemB: boolean): ChosenBatch[] =>
  chosen.map(batch => ({
    ...batch,
    customGrammage: batch.customGrammage ?? 0,
    stockOutUnitNum: subIndustryItemB ? batch.stockUnitNum : batch.unitNum,
  }))

/** Without a record of its own, a batch is known by its number. */
export const isSameBatch = (one: BatchRow, other: BatchRow) =>
  one.shelfModelId && other.shelfModelId ? one.shelfModelId === other.shelfModelId : one.batchNo === other.batchNo
