import { weighsMaterials } from '@/api/industryItem'
import { storedLine, type DraftLine } from '@/business/warehouse/documents/documentForm'
import { saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import type { InventoryService, StockOutDetailLine } from '@/business/warehouse/service'
import { manualStockOut } from '@/business/warehouse/links'
import { stockOutTypes } from '@/business/warehouse/stockOut/stockOutTypes'
import { issuedBatches } from '@/business/warehouse/stockOut/work'
import { placeLevels } from '@/components/places'
import { isAlike } from '@/kit/mergeForm'
import { isSameId } from '@/utils/tool'
import { chosenLine, newDocument, storedHead, type OtherStockKind } from './document'
import { materialFormColumn, type BatchRow, type ChosenBatch, type StockOutRow } from './stockOutColumns'

/** Line of the form: a material to issue. */
export interface StockOutLine extends StockOutRow, DraftLine {
  modelName?: string
  modelSpec?: string
  materialUnit?: string
  unitMeasure?: number | string | null
  batchNoList: ChosenBatch[]
}

/** Batches of a stored line: those that were entered, else those that the service has issued. */
const batchesOf = (line: StockOutDetailLine & Partial<StockOutRow>): ChosenBatch[] =>
  line.batchNoList ??
  issuedBatches(line).map(({ batchNoStockString: batchNo, stockInQuantity: quantity, ...batch }) => ({
    ...batch,
    batchNo,
    quantity,
  }))

/** Form line for a stored one. The available quantity is loaded again. */
const lineOf = (line: StockOutDetailLine & Partial<StockOutRow>): StockOutLine => ({
  ...storedLine(line),
  stockOutQuantity: line.stockOutQuantity ?? '',
  availableQuantity: undefined,
  batchNoList: batchesOf(line),
})

export const otherStockOut = (service: InventoryService): OtherStockKind<StockOutLine> => ({
  type: 'OTHER_OUT',
  title: stockOutTypes.otherStock.title,
  columns: materialFormColumn(weighsMaterials()),
  noLinesText: '请选择物料数据',
  faultOf: ({ materialNo }, message) => `物料${materialNo}：${message}`,
  lineFrom: (item, head) => ({
    ...chosenLine(item, head),
    availableQuantity: item.availableQuantityForItemAdd,
    stockOutQuantity: '',
    batchNoList: [],
  }),
  key: 'stockOutNo',
  lineKeyField: 'materialNo',
  // Includes the place, since the batches are stored there.
  figures: [...placeLevels, 'stockOutQuantity', 'batchNoList'],
  async open(stockOutNo) {
    if (!stockOutNo) return newDocument(service)
    const { data } = await service.stockOutQueryInfo({ stockOutNo })
    if (!data) return null
    const { stockOutDetailVoList, ...head } = data
    return { head: storedHead({ ...head, stockOutNo }), lines: (stockOutDetailVoList ?? []).map(lineOf), removedLines: [] }
  },
  save: saveOtherStockOut,
  link: manualStockOut,
})

/** Converts the batches of a line for the page where batches are chosen. */
export const toBatchChoice = (batches: ChosenBatch[]): ChosenBatch[] =>
  batches.map(batch => ({ ...batch, stockUnitNum: batch.stockOutUnitNum }))

/**
 * Converts the answer of the page where batches are chosen into batches of a line. The weight that a customer asked for stays
 * with its batch.
 */
export const fromBatchChoice = (batches: (BatchRow & ChosenBatch)[], isWeighed: boolean): ChosenBatch[] =>
  batches.map(batch => ({
    ...batch,
    customGrammage: batch.customGrammage ?? 0,
    stockOutUnitNum: isWeighed ? batch.stockUnitNum : batch.unitNum,
  }))

/** Whether two lists have the same batches with the same quantities. */
export const isSameChoice = (previous: ChosenBatch[], current: ChosenBatch[]) =>
  previous.length === current.length &&
  current.every(batch =>
    previous.some(
      other =>
        isSameBatch(other, batch) &&
        isAlike(other.quantity, batch.quantity) &&
        isAlike(other.stockOutUnitNum, batch.stockOutUnitNum),
    ),
  )

/** Compares the stock records of two batches, or their batch numbers if one has no record. */
export const isSameBatch = (one: BatchRow, other: BatchRow) =>
  one.shelfModelId && other.shelfModelId ? isSameId(one.shelfModelId, other.shelfModelId) : one.batchNo === other.batchNo
