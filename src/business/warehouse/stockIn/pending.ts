import type { Place } from '@/components/places'
import { decimal, sumOf } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import { placeOfStock } from '../places'
import type { StockInBatchRow, StockInPendingLine } from '../service'

/** Line whose goods are being put away. */
export interface StockInLine extends StockInPendingLine {
  /** Whether the quantity is the total of the batches, instead of being typed. */
  isCounted: boolean
}

export const batchesOf = ({ batchNoStockVOList }: Pick<StockInPendingLine, 'batchNoStockVOList'>): StockInBatchRow[] =>
  batchNoStockVOList ?? []

/**
 * Whether the goods have no batch numbers. They are received with the quantity of their line, whatever was stored for them
 * before.
 */
export function isWithoutBatchNo(line: Pick<StockInPendingLine, 'batchNoStockVOList'>): boolean {
  const batches = batchesOf(line)
  return !batches.length || (batches.length === 1 && !batches[0].batchNo)
}

/** Place that was saved for the line: that of its last batch with a place, since newer batches may have none yet. */
function storedPlace(line: StockInPendingLine, defaultPlace: Partial<Place>): Place {
  const batches = batchesOf(line)
  const shelves = batches.flatMap(({ stockInShelfVO: shelf }) => (shelf?.factoryCode ? shelf : []))
  return placeOfStock(batches.length ? (shelves.pop() ?? {}) : defaultPlace)
}

const prepare = (line: StockInPendingLine, defaultPlace: Partial<Place>): StockInLine => ({
  ...line,
  ...storedPlace(line, defaultPlace),
  isCounted: !isWithoutBatchNo(line),
})

/** Prepares the loaded lines for editing. */
export const prepareLines = (lines: StockInPendingLine[]) => lines.map(line => prepare(line, {}))

/**
 * Like `prepareLines`, but a line without batches keeps the place given by its document. Used by lumbrisk, and for scanned
 * materials.
 */
export const prepareAtDocumentPlace = (lines: StockInPendingLine[]) => lines.map(line => prepare(line, line))

/**
 * Updates a line after its batches or pieces were edited on another page. A typed quantity is only kept if there are no batch
 * numbers.
 */
export function updateBatches(line: StockInLine, storedLines: readonly StockInPendingLine[]) {
  const storedLine = storedLines.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
  if (!storedLine) return
  if (!isWithoutBatchNo(line) || !isWithoutBatchNo(storedLine)) line.currentQuantity = storedLine.currentQuantity
  line.batchNoStockVOList = storedLine.batchNoStockVOList
  line.stockInQuantity = storedLine.stockInQuantity
  line.pendingQuantity = storedLine.pendingQuantity
  line.isCounted = !isWithoutBatchNo(storedLine)
}

/** Total quantity of the batches of a line. */
export const batchTotal = (line: StockInPendingLine) => sumOf(batchesOf(line), ({ quantity }) => quantity)

/** Quantity of a line that is received now. Falls back to the total of its batches. */
export const incomingQuantity = (line: StockInPendingLine) =>
  isWithoutBatchNo(line) || decimal(line.currentQuantity).gt(0) ? line.currentQuantity : batchTotal(line)

type LineQuantities = Partial<Pick<StockInPendingLine, 'stockInQuantity' | 'applyQuantity' | 'pendingQuantity'>>
/** Quantity received so far. Computed from the pending quantity if the service sends only that. */
const receivedQuantity = ({ stockInQuantity, applyQuantity, pendingQuantity }: LineQuantities) =>
  isNull(stockInQuantity) && !isNull(pendingQuantity)
    ? decimal(applyQuantity).minus(decimal(pendingQuantity)).toNumber()
    : stockInQuantity
export const pendingQuantityOf = (line: LineQuantities) => decimal(line.applyQuantity).minus(decimal(receivedQuantity(line)))

/** Received and requested quantity, such as "4/10". */
export const receivedText = (line: LineQuantities) => `${receivedQuantity(line) ?? '--'}/${line.applyQuantity ?? '--'}`
