import { subIndustryItemB } from '@/api/industryItem'
import { storedLine, type WrittenLine } from '@/business/warehouse/documents/written'
import { saveOtherStockOut } from '@/business/warehouse/otherStockOut'
import type { InventoryService, StockOutDetailLine } from '@/business/warehouse/service'
import { writtenStockOut } from '@/business/warehouse/links'
import { stockOutTypes } from '@/business/warehouse/stockOut/stockOutTypes'
import { issuedBatches } from '@/business/warehouse/stockOut/work'
import { placeLevels } from '@/components/places'
import { isAlike } from '@/kit/typed'
import { isSameId } from '@/utils/tool'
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

/** The batches of a stored line: as they were entered, or as the service tells what leaves. */
const batchesOf = (stored: StockOutDetailLine & Partial<StockOutRow>): ChosenBatch[] =>
  stored.batchNoList ??
  issuedBatches(stored).map(({ batchNoStockString: batchNo, stockInQuantity: quantity, ...batch }) => ({
    ...batch,
    batchNo,
    quantity,
  }))

/** A stored line; what is in stock is asked anew. */
const lineOf = (stored: StockOutDetailLine & Partial<StockOutRow>): StockOutLine => ({
  ...storedLine(stored),
  stockOutQuantity: stored.stockOutQuantity ?? '',
  availableQuantity: undefined,
  batchNoList: batchesOf(stored),
})

export const otherStockOut = (service: InventoryService): OtherStockKind<StockOutLine> => ({
  type: 'OTHER_OUT',
  title: stockOutTypes.otherStock.title,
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
  by: 'materialNo',
  // Its batches lie there.
  figures: [...placeLevels, 'stockOutQuantity', 'batchNoList'],
  async open(stockOutNo) {
    if (!stockOutNo) return newDocument(service)
    const { data } = await service.stockOutQueryInfo({ stockOutNo })
    if (!data) return null
    const { stockOutDetailVoList, ...head } = data
    return { head: storedHead({ ...head, stockOutNo }), lines: (stockOutDetailVoList ?? []).map(lineOf), removed: [] }
  },
  save: saveOtherStockOut,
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

/** Whether as much leaves of the same batches as before. */
export const isSameChoice = (before: ChosenBatch[], now: ChosenBatch[]) =>
  before.length === now.length &&
  now.every(batch =>
    before.some(
      known =>
        isSameBatch(known, batch) &&
        isAlike(known.quantity, batch.quantity) &&
        isAlike(known.stockOutUnitNum, batch.stockOutUnitNum),
    ),
  )

/** Without a record of its own, a batch is known by its number. */
export const isSameBatch = (one: BatchRow, other: BatchRow) =>
  one.shelfModelId && other.shelfModelId ? isSameId(one.shelfModelId, other.shelfModelId) : one.batchNo === other.batchNo
