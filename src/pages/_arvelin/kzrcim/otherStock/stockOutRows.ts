import { subIndustryItemB } from '@/api/industryItem'
import { linesToSend, storedLine, type WrittenLine } from '@/business/warehouse/documents/written'
import { saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import type { InventoryService, StockOutDetailLine } from '@/business/warehouse/service'
import { writtenStockOut } from '@/business/warehouse/links'
import { chosenLine, newDocument, storedHead, type OtherStockKind } from './document'
import { materialFormColumn, type BatchRow, type ChosenBatch, type StockOutRow } from './stockOutColumns'

/** A material on the form. */
export interface StockOutLine extends StockOutRow, WrittenLine {
  modelName?: string
  modelSpec?: string
  materialUnit?: string
  unitMeasure?: number | string | null
  batchNoList: ChosenBatch[]
}

/** A stored line; what is in stock is asked anew. */
const lineOf = (stored: StockOutDetailLine & Partial<StockOutRow>): StockOutLine => ({
  ...storedLine(stored),
  stockOutQuantity: stored.stockOutQuantity ?? '',
  availableQuantity: undefined,
  batchNoList: stored.batchNoList ?? [],
})

export const otherStockOut = (service: InventoryService): OtherStockKind<StockOutLine> => ({
  type: 'OTHER_OUT',
  title: '其它出库',
  columns: materialFormColumn(subIndustryItemB()),
  missing: '请选择物料数据',
  faultOf: ({ materialNo }, message) => `物料${materialNo}：${message}`,
  lineFrom: (item, head) => ({
    ...chosenLine(item, head),
    availableQuantity: item.availableQuantityForItemAdd,
    stockOutQuantity: '',
    batchNoList: [],
  }),
  key: 'stockOutNo',
  async open(stockOutNo) {
    if (!stockOutNo) return newDocument(service)
    const { data } = await service.stockOutQueryInfo({ stockOutNo })
    if (!data) return null
    const { stockOutDetailVoList, ...head } = data
    return { head: storedHead(head), lines: (stockOutDetailVoList ?? []).map(lineOf), removed: [] }
  },
  save: ({ head, ...lines }, isDraft) => saveOtherStockOut(head, linesToSend(lines), isDraft ? 'draft' : 'confirmed'),
  link: writtenStockOut,
})

/** The batches of a line as the choice of batches gets them. */
export const handedOver = (batches: ChosenBatch[]): ChosenBatch[] =>
  batches.map(batch => ({ ...batch, stockUnitNum: batch.stockOutUnitNum }))

/** What was chosen there. The weight that a customer asked for stays with its batch. */
export const takenBatches = (chosen: (BatchRow & ChosenBatch)[], isWeighed: boolean): ChosenBatch[] =>
  chosen.map(batch => ({
    ...batch,
    customGrammage: batch.customGrammage ?? 0,
    stockOutUnitNum: isWeighed ? batch.stockUnitNum : batch.unitNum,
  }))

/** Without a record of its own, a batch is known by its number. */
export const isSameBatch = (one: BatchRow, other: BatchRow) =>
  one.shelfModelId && other.shelfModelId ? one.shelfModelId === other.shelfModelId : one.batchNo === other.batchNo
