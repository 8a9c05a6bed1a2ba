import type { Fields } from '@/components/cards/fields'
import { sumOf } from '@/utils/decimal'
import { bothQuantities } from '../quantities'
import type {
  QuantityPair,
  LiveDocument,
  LiveStockOutRequest,
  Quantity,
  ScannedIssue,
  StockOutBatchCommand,
  StockOutEntry,
  StockOutLine,
  StockTempStorage,
  Units,
  WorkPlace,
} from '../service'
import { shelfText, type ShelfFields } from '../shelf'
import type { BatchRow } from './batches'

/** Quantities of a material that a document requires. */
export interface Need {
  stockOutQuantity: Quantity
  /** Quantity issued before. */
  alreadyStockOutQuantity: Quantity
  waitOutQuantity: Quantity
  waitOutAuxiliaryQuantity: Quantity
  /** Quantity of all entries except the current one. */
  otherEntriesQuantity: number
}

export const batchesOf = ({ stockOutWorkDetailBatchVoList }: Pick<StockOutLine, 'stockOutWorkDetailBatchVoList'>) =>
  stockOutWorkDetailBatchVoList ?? []

export const hasEntries = (line: StockOutLine) => !!line.stockTempStorageId || batchesOf(line).length > 0

/**
 * Totals of several lines, since a scanned batch may be issued with any line of its material. `isOther`: false for the current
 * entry.
 */
export const needOf = (lines: StockOutLine[], isOther: (entry: StockOutEntry) => boolean): Need => ({
  stockOutQuantity: sumOf(lines, line => line.stockOutQuantity),
  alreadyStockOutQuantity: sumOf(lines, line => line.alreadyStockOutQuantity),
  waitOutQuantity: sumOf(lines, line => line.waitOutQuantity),
  waitOutAuxiliaryQuantity: sumOf(lines, line => line.waitOutAuxiliaryQuantity),
  otherEntriesQuantity: sumOf(lines.flatMap(batchesOf).filter(isOther), ({ quantity }) => quantity),
})

/** Fields on the card of an entry. */
export const entryFields = (units: Units): Fields<QuantityPair & ShelfFields> => [
  ['数量', entry => bothQuantities(units, entry.quantity, entry.auxiliaryQuantity)],
  ['库区/库位', shelfText],
]

const codesOf = ({ factoryCode, warehouseCode }: WorkPlace) => ({ factoryCode, warehouseCode })

/** Ids of the document and the line, as they are sent. */
const lineIds = ({ stockOutId, stockOutDetailId, id }: StockOutLine) => ({
  stockOutId,
  stockOutDetailId,
  stockOutCreateRelationId: id,
})

/** Request body that stores a quantity without batches, taken from a shelf of the warehouse. */
export const quantityCommand = (
  line: StockOutLine,
  { shelfAreaCode, shelfCode }: Pick<StockOutLine, 'shelfAreaCode' | 'shelfCode'>,
  { quantity, auxiliaryQuantity }: QuantityPair,
  place: WorkPlace,
): StockTempStorage => ({
  osWarehouseCode: line.osWarehouseCode,
  ...lineIds(line),
  stockTempStorageId: line.stockTempStorageId ?? '',
  ...codesOf(place),
  shelfAreaCode,
  shelfCode,
  currentQuantity: quantity,
  auxiliaryCurrentQuantity: auxiliaryQuantity,
})

/** Request body that changes the quantity of a stored batch. */
export const entryCommand = (
  { osWarehouseCode }: StockOutLine,
  { stockOutBatchNoStockId }: StockOutEntry,
  { quantity, auxiliaryQuantity }: QuantityPair,
  place: WorkPlace,
) => ({ stockOutBatchNoStockId, quantity, auxiliaryQuantity, ...codesOf(place), osWarehouseCode })

/** Request body that stores all batches of a line. */
export const batchesCommand = (line: StockOutLine, selectedRows: readonly BatchRow[], place: WorkPlace) => ({
  osWarehouseCode: line.osWarehouseCode,
  ...lineIds(line),
  ...codesOf(place),
  materialNo: line.materialNo,
  stockBatchNoTempCommandList: selectedRows.map((row): StockOutBatchCommand => ({
    stockOutBatchNoStockId: row.stockOutBatchNoStockId,
    shelfAreaCode: row.shelfAreaCode,
    shelfCode: row.shelfCode,
    batchNo: row.batchNo,
    quantity: row.quantity,
    auxiliaryQuantity: row.auxiliaryQuantity,
    inventoryTypeCode: row.inventoryTypeCode,
  })),
})

/** Request body that stores a scanned batch. The service assigns it to one of the lines. */
export const scannedCommand = ({ id }: LiveDocument, lines: readonly StockOutLine[], batch: ScannedIssue, place: WorkPlace) => ({
  osWarehouseCode: batch.osWarehouseCode,
  batchNo: batch.batchNo ?? '',
  materialNo: batch.materialNo,
  ...codesOf(place),
  shelfAreaCode: batch.shelfAreaCode,
  shelfCode: batch.shelfCode,
  quantity: batch.quantity,
  auxiliaryQuantity: batch.auxiliaryQuantity,
  stockOutId: id,
  inventoryTypeCode: batch.inventoryTypeCode || null,
  createRelationIdList: lines.map(line => line.id),
})

const textOf = ({ quantity, auxiliaryQuantity, shelfAreaCode, shelfCode }: QuantityPair & ShelfFields) =>
  [quantity, auxiliaryQuantity, shelfAreaCode, shelfCode].join()
/**
 * Content of all entries, to find out whether they have changed since the user saw them. Sorted, since the order may differ
 * between responses.
 */
export const comparableEntries = (lines: readonly StockOutLine[]): string[] =>
  lines
    .flatMap(line => [
      [line.id, line.osWarehouseCode, textOf({ ...line, quantity: line.temporaryStorageStockOutQuantity })],
      ...batchesOf(line).map(batch => [
        line.id,
        batch.stockOutBatchNoStockId,
        batch.batchNo,
        batch.inventoryTypeCode,
        textOf(batch),
      ]),
    ])
    .map(String)
    .sort()

/** Request body that posts the entries of a document. It includes lines without entries. */
export const stockOutPost = (
  { id, stockOutNo }: LiveDocument,
  lines: readonly StockOutLine[],
  place: WorkPlace,
): LiveStockOutRequest => ({
  stockOutId: id,
  operationType: 'confirmed',
  stockOutNo,
  stockOutWorkDetailCommandList: lines.map(line => ({
    osWarehouseCode: line.osWarehouseCode,
    currentQuantity: line.temporaryStorageStockOutQuantity,
    auxiliaryQuantity: line.auxiliaryQuantity,
    ...codesOf(place),
    shelfAreaCode: line.shelfAreaCode,
    shelfCode: line.shelfCode,
    materialNo: line.materialNo,
    ...lineIds(line),
    stockOutWorkBatchCommandList: batchesOf(line),
  })),
})
