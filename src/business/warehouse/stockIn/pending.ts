import type { Place } from '@/components/places'
import { decimal, sumOf } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import { placeOfStock } from '../places'
import type { StockInBatchRow, StockInPendingLine } from '../service'

/** A line that is being put away. */
export interface StockInLine extends StockInPendingLine {
  /** Its quantity comes from its batches, and is not typed. */
  isCounted: boolean
}

export const batchesOf = ({ batchNoStockVOList }: Pick<StockInPendingLine, 'batchNoStockVOList'>): StockInBatchRow[] =>
  batchNoStockVOList ?? []

/** Goods without a batch number come in with the quantity of their line, whatever an earlier visit stored. */
export function isPlain(line: Pick<StockInPendingLine, 'batchNoStockVOList'>): boolean {
  const batches = batchesOf(line)
  return !batches.length || (batches.length === 1 && !batches[0].batchNo)
}

/** Where the line was put on an earlier visit: its last batch with a place decides. Newer ones may have been entered without. */
function storedPlace(line: StockInPendingLine, withoutBatches: Partial<Place>): Place {
  const batches = batchesOf(line)
  const shelves = batches.flatMap(({ stockInShelfVO: shelf }) => (shelf?.factoryCode ? shelf : []))
  return placeOfStock(batches.length ? (shelves.pop() ?? {}) : withoutBatches)
}

const prepare = (line: StockInPendingLine, withoutBatches: Partial<Place>): StockInLine => ({
  ...line,
  ...storedPlace(line, withoutBatches),
  isCounted: !isPlain(line),
})

/** The lines as the service has them, ready to be worked on. */
export const prepareLines = (lines: StockInPendingLine[]) => lines.map(line => prepare(line, {}))

/** lumbrisk, and wherever one material is put away: what has no batches stays where the document wants it. */
export const prepareInPlace = (lines: StockInPendingLine[]) => lines.map(line => prepare(line, line))

/** The batches of the line or their pieces may have been changed on a page of their own. A quantity that was typed stays. */
export function takeBatches(line: StockInLine, stored: readonly StockInPendingLine[]) {
  const now = stored.find(({ stockInDetailId }) => isSameId(stockInDetailId, line.stockInDetailId))
  if (!now) return
  if (!isPlain(line) || !isPlain(now)) line.currentQuantity = now.currentQuantity
  line.batchNoStockVOList = now.batchNoStockVOList
  line.stockInQuantity = now.stockInQuantity
  line.pendingQuantity = now.pendingQuantity
  line.isCounted = !isPlain(now)
}

/** What the batches of a line give together. */
export const batchTotal = (line: StockInPendingLine) => sumOf(batchesOf(line), ({ quantity }) => quantity)

/** How much comes in of a line now. Where it does not say so, its batches do. */
export const comingIn = (line: StockInPendingLine) =>
  isPlain(line) || decimal(line.currentQuantity).gt(0) ? line.currentQuantity : batchTotal(line)

type Counted = Partial<Pick<StockInPendingLine, 'stockInQuantity' | 'applyQuantity' | 'pendingQuantity'>>
/** How much has come in, where the service says that or what still waits. */
const received = ({ stockInQuantity, applyQuantity, pendingQuantity }: Counted) =>
  isNull(stockInQuantity) && !isNull(pendingQuantity)
    ? decimal(applyQuantity).minus(decimal(pendingQuantity)).toNumber()
    : stockInQuantity
export const waiting = (line: Counted) => decimal(line.applyQuantity).minus(decimal(received(line)))

/** "4/10": what has come in, and what was asked for. */
export const receivedText = (line: Counted) => `${received(line) ?? '--'}/${line.applyQuantity ?? '--'}`
