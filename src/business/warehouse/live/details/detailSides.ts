/*
 * Describes what differs between the detail pages of received and issued goods, so that one page
 * component can serve both. `detailScreen` passes one of the two sides to the page, where `load`
 * gets the booked lines and `fields` defines how each line is displayed. Issued lines are first
 * converted to the format of received ones, so both sides deliver `BookedLine` objects.
 */
import type { Fields } from '@/components/cards/fields'
import { placeText, type Place } from '@/components/places'
import { stockInTypeInfo } from '../../documents/stockInTypes'
import type { StatusTag } from '../../documents/status'
import type { BookedBatch, StockOutDetailLine } from '../../service'
import { statusTag as receiptStatusTag } from '../../stockIn/lists'
import { statusTag as issueStatusTag } from '../../stockOut/status'
import { stockOutTypeInfo } from '../../stockOut/stockOutTypes'
import { issuedBatches, issuedSerials } from '../../stockOut/work'
import { bothQuantities, unitNames } from '../quantities'
import type { LiveDocument, LiveService, Quantity, Units } from '../service'

// unconfirmed: the names of the auxiliary fields
type Quantities =
  | 'applyQuantity'
  | 'auxiliaryApplyQuantity'
  | 'stockInQuantity'
  | 'auxiliaryStockInQuantity'
  | 'stockOutQuantity'
  | 'auxiliaryStockOutQuantity'
  | 'alreadyStockOutQuantity'
  | 'auxiliaryAlreadyStockOutQuantity'

/** Booked goods of one material. */
export interface BookedLine extends Partial<Place>, Units, Partial<Record<Quantities, Quantity>> {
  id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  status?: string
  batchNo?: string
  /**
   * May be null or empty. For issued goods, an empty list is replaced by the result of
   * `issuedSerials`.
   */
  serialNoStockVOList?: { serialNo: string }[] | null
  batchNoStockVOList?: BookedBatch[] | null
}

/** Differences between the pages of stock-in and of stock-out documents. */
export interface DetailSide {
  /** Field with the document number. */
  number: 'stockInNo' | 'stockOutNo'
  typeOf(type: string): { title: string; partner?: Fields<LiveDocument>[number] }
  /**
   * Receipts are looked up by `id` and issues by `stockOutNo`, so the caller passes both. The
   * result is undefined if the response has no data.
   */
  load(service: LiveService, document: Pick<LiveDocument, 'id' | 'stockOutNo'>): Promise<BookedLine[] | null | undefined>
  fields: Fields<BookedLine>
  statusTag: StatusTag
}

/**
 * With the units 件 and 箱, a main quantity of 2 and no auxiliary one, the text is "2/-- 件/箱".
 * Without `unitName`, the unit names are left out.
 */
const quantityText = (units: Units, main: Quantity, auxiliary: Quantity) =>
  `${bothQuantities(units, main, auxiliary)} ${units.unitName ? unitNames(units) : ''}`

/**
 * The quantities are the only rows that differ between the sides; they go between the
 * specification and the place.
 */
const fieldsWith = (quantities: Fields<BookedLine>): Fields<BookedLine> => [
  ['物料名称', 'modelName'],
  ['规格型号', 'modelSpec'],
  ...quantities,
  ['厂别', 'factoryName'],
  ['仓库/库区/库位', line => placeText(line)],
]

/** Converts issued batches and serial numbers to the format of received ones. */
const withBatches = (line: StockOutDetailLine & Pick<BookedLine, 'serialNoStockVOList'>): BookedLine => ({
  ...line,
  serialNoStockVOList: line.serialNoStockVOList?.length ? line.serialNoStockVOList : issuedSerials(line),
  batchNoStockVOList: issuedBatches(line).map(({ batchNoStockString, stockInQuantity, serialNoStockVOList }) => ({
    batchNo: batchNoStockString,
    quantity: stockInQuantity,
    serialNoStockVOList,
  })),
})

export const receiptSide: DetailSide = {
  number: 'stockInNo',
  typeOf: stockInTypeInfo,
  load: async ({ inventory }, { id }) => (await inventory.getStockInDetail({ stockInId: id })).data?.stockInDetailExpVOList,
  fields: fieldsWith([
    ['申请入库数量', line => quantityText(line, line.applyQuantity, line.auxiliaryApplyQuantity)],
    ['已入库数量', line => quantityText(line, line.stockInQuantity, line.auxiliaryStockInQuantity)],
  ]),
  statusTag: receiptStatusTag,
}

/**
 * Here `stockOutQuantity` is the requested quantity and `alreadyStockOutQuantity` the booked one.
 * On receipts, `stockInQuantity` is the booked one, so the similar names must not be swapped.
 */
export const issueSide: DetailSide = {
  number: 'stockOutNo',
  typeOf: stockOutTypeInfo,
  // `withBatches` runs for each line; without a list in the response, the result stays undefined.
  load: async ({ inventory }, { stockOutNo = '' }) =>
    (await inventory.stockOutQueryInfo({ stockOutNo })).data?.stockOutDetailVoList?.map(withBatches),
  fields: fieldsWith([
    ['申请出库数量', line => quantityText(line, line.stockOutQuantity, line.auxiliaryStockOutQuantity)],
    ['已出库数量', line => quantityText(line, line.alreadyStockOutQuantity, line.auxiliaryAlreadyStockOutQuantity)],
  ]),
  statusTag: issueStatusTag,
}
