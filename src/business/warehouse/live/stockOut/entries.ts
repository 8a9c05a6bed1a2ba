import type { Fields } from '@/components/cards/fields'
import { sumOf } from '@/utils/decimal'
import { bothQuantities } from '../quantities'
import type {
  Counted,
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

/** What a document asks for of a material. */
export interface Need {
  stockOutQuantity: Quantity
  /** Issued by earlier work. */
  alreadyStockOutQuantity: Quantity
  waitOutQuantity: Quantity
  waitOutAuxiliaryQuantity: Quantity
  /** What is to leave with it besides the entry in hand. */
  others: number
}

export const batchesOf = ({ stockOutWorkDetailBatchVoList }: Pick<StockOutLine, 'stockOutWorkDetailBatchVoList'>) =>
  stockOutWorkDetailBatchVoList ?? []

export const hasEntries = (line: StockOutLine) => !!line.stockTempStorageId || batchesOf(line).length > 0

/** A scanned batch may leave with any of the lines of its material. */
export const needOf = (lines: StockOutLine[], isOther: (entry: StockOutEntry) => boolean): Need => ({
  stockOutQuantity: sumOf(lines, line => line.stockOutQuantity),
  alreadyStockOutQuantity: sumOf(lines, line => line.alreadyStockOutQuantity),
  waitOutQuantity: sumOf(lines, line => line.waitOutQuantity),
  waitOutAuxiliaryQuantity: sumOf(lines, line => line.waitOutAuxiliaryQuantity),
  others: sumOf(lines.flatMap(batchesOf).filter(isOther), ({ quantity }) => quantity),
})

/** What a card says of an entry. */
export const entryFields = (units: Units): Fields<Counted & ShelfFields> => [
  ['数量', entry => bothQuantities(units, entry.quantity, entry.auxiliaryQuantity)],
  ['库区/库位', shelfText],
]

const codesOf = ({ factoryCode, warehouseCode }: WorkPlace) => ({ factoryCode, warehouseCode })

/** With which line of which document something leaves. */
const lineIds = ({ stockOutId, stockOutDetailId, id }: StockOutLine) => ({
  stockOutId,
  stockOutDetailId,
  stockOutCreateRelationId: id,
})

/** A plain quantity as it is kept, taken from a shelf of the warehouse. */
export const quantityCommand = (
  line: StockOutLine,
  { shelfAreaCode, shelfCode }: Pick<StockOutLine, 'shelfAreaCode' | 'shelfCode'>,
  { quantity, auxiliaryQuantity }: Counted,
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

/** What changes in a batch that is kept. */
export const entryCommand = (
  { osWarehouseCode }: StockOutLine,
  { stockOutBatchNoStockId }: StockOutEntry,
  { quantity, auxiliaryQuantity }: Counted,
  place: WorkPlace,
) => ({ stockOutBatchNoStockId, quantity, auxiliaryQuantity, ...codesOf(place), osWarehouseCode })

/** All batches of a line as they are kept. */
export const batchesCommand = (line: StockOutLine, chosen: readonly BatchRow[], place: WorkPlace) => ({
  osWarehouseCode: line.osWarehouseCode,
  ...lineIds(line),
  ...codesOf(place),
  materialNo: line.materialNo,
  stockBatchNoTempCommandList: chosen.map((row): StockOutBatchCommand => ({
    stockOutBatchNoStockId: row.stockOutBatchNoStockId,
    shelfAreaCode: row.shelfAreaCode,
    shelfCode: row.shelfCode,
    batchNo: row.batchNo,
    quantity: row.quantity,
    auxiliaryQuantity: row.auxiliaryQuantity,
    inventoryTypeCode: row.inventoryTypeCode,
  })),
})

/** A scanned batch as it is kept: the service finds out with which of the lines it leaves. */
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

const textOf = ({ quantity, auxiliaryQuantity, shelfAreaCode, shelfCode }: Counted & ShelfFields) =>
  [quantity, auxiliaryQuantity, shelfAreaCode, shelfCode].join()
/** What the user has looked at when he posts: entry by entry and in no order, since each answer may have one of its own. */
export const seenOf = (lines: readonly StockOutLine[]): string[] =>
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

/** Posts what is kept for a document. Lines that have nothing go along. */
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
