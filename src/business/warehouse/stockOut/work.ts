import type { Place } from '@/components/places'
import { isAlike } from '@/kit/typed'
import { decimal, sumOf } from '@/utils/decimal'
import { deWeight, isNull, isSameId, randomKey } from '@/utils/tool'
import type { BatchToLeave } from '../links'
import { fitsPlace, isSamePlace, placeOfStock } from '../places'
import type {
  BatchInStock,
  OperationType,
  SerialNumEntry,
  StockOutBatchEntry,
  StockOutDetailLine,
  StockOutDocument,
  StockOutWorkLine,
  StockOutWorkRequest,
} from '../service'

/** A batch of a line, whatever it was made from. What it does not say of its place is that of the line. */
export function batchEntry(line: Partial<StockOutWorkLine>, batch: Partial<StockOutBatchEntry>): StockOutBatchEntry {
  const place: Place = batch.warehouseCode ? placeOfStock(batch) : placeOfStock(line)
  return {
    ...batch,
    ...place,
    orderNum: randomKey(),
    materialNo: line.materialNo,
    stockOutCreateRelationId: line.id,
  }
}

/** A batch in stock. Its own id is that of a stock record, and must not pass for one of a batch. */
export const batchOf = (batch: BatchInStock) => ({ ...batch, id: undefined })

/** Another batch takes the place of this one, of which nothing fits any more. */
export function exchangeBatch(line: StockOutWorkLine, batch: StockOutBatchEntry, chosen: BatchInStock) {
  const serials = { stockOutSerialTemporaryStorageDomainList: [], stockOutWorkSerialCommandList: [] }
  const emptied: Partial<StockOutBatchEntry> = batch
  for (const field of Object.keys(batch) as (keyof StockOutBatchEntry)[]) delete emptied[field]
  Object.assign(batch, batchEntry(line, batchOf(chosen)), serials, { quantity: '' })
}

/**
 * A line as the service has it, ready to be worked on. Batches without a number are no batches. One that does not say from which
 * stock it is taken counts as taken from that of the line, unless it lies elsewhere, until its label or the list of batches says better.
 */
export function prepareLine(line: StockOutWorkLine): StockOutWorkLine {
  const batches = (line.stockOutWorkDetailBatchVoList ?? []).filter(({ batchNo }) => batchNo)
  const prepared = {
    ...line,
    ...placeOfStock(line),
    stockOutWorkDetailBatchVoList: batches.map(batch =>
      batchEntry(line, {
        ...batch,
        shelfModelIdOfLine: fitsPlace(batch, line) ? line.shelfModelId : undefined,
      }),
    ),
  }
  // The user cannot type what the batches give.
  if (batches.length && decimal(line.temporaryStorageStockOutQuantity).eq(0)) takeTotalOfBatches(prepared)
  return prepared
}

/** A number may stand for stock at several places. Their records tell it apart, or else the places, as far as they are known. */
export const isSameStock = (one: Partial<BatchInStock>, other: Partial<BatchInStock>) =>
  one.batchNo === other.batchNo &&
  (one.shelfModelId && other.shelfModelId ? isSameId(one.shelfModelId, other.shelfModelId) : fitsPlace(one, other))

/**
 * Pairs two lists that speak of stock: by their records, and where these are missing by `signs`, the surest first. What no sign tells
 * apart is paired in its order.
 */
function pairsOf<One extends Partial<BatchInStock>, Other extends Partial<BatchInStock>>(
  ones: readonly One[],
  others: readonly Other[],
  ...signs: ((one: One, other: Other) => boolean)[]
) {
  const pairs = new Map<One, Other>()
  const isSameRecord = (one: One, other: Other) => isSameId(one.shelfModelId, other.shelfModelId)
  let open = others
  for (const isMeant of [isSameRecord, ...signs, () => true])
    open = open.filter(other => {
      const found = ones.find(one => !pairs.has(one) && isSameStock(one, other) && isMeant(one, other))
      if (found) pairs.set(found, other)
      return !found
    })
  return pairs
}

/**
 * Gives the batches of a line that comes anew the `orderNum` that they had, by which the form finds what was typed for them, and the
 * stock that was found for them here. `shown`: the lines as they stand in the form; `before`: as they came last.
 */
export function keepNames(line: StockOutWorkLine, shown: readonly StockOutWorkLine[], before: readonly StockOutWorkLine[] = []) {
  const [open, came] = [shown, before].map(
    lines => lines.find(({ id }) => isSameId(id, line.id))?.stockOutWorkDetailBatchVoList ?? [],
  )
  const added = open.filter(({ orderNum }) => !came.some(batch => batch.orderNum === orderNum))
  const shownAs = ({ orderNum }: StockOutBatchEntry) => open.find(entry => entry.orderNum === orderNum)
  const pairs = pairsOf(
    [...came, ...added],
    line.stockOutWorkDetailBatchVoList,
    (known, batch) => came.includes(known) && decimal(known.quantity).eq(decimal(batch.quantity)),
    // Changed or added here: a call whose answer was lost may have kept that.
    (known, batch) => decimal(shownAs(known)?.quantity).eq(decimal(batch.quantity)),
    // Changed by a colleague. It is none that was removed.
    known => came.includes(known) && !!shownAs(known),
  )
  for (const [known, batch] of pairs) {
    // One that was added here may come without its place.
    if (added.includes(known)) Object.assign(known, placeOfStock(batch), { shelfModelIdOfLine: batch.shelfModelIdOfLine })
    batch.shelfModelId ||= shownAs(known)?.shelfModelId
    batch.orderNum = known.orderNum
  }
  return line
}

/**
 * Which batch is taken from which stock. What was kept on an earlier visit may not say it: where 30 pieces of "P1" lie on one shelf and
 * 1200 on another, 100 that were kept can only come from the second. `more`: a box that is to leave of the first stock besides.
 */
export function batchesByStock<Stock extends Partial<BatchInStock>>(
  stock: readonly Stock[],
  batches: readonly StockOutBatchEntry[],
  more: StockOutBatchEntry['quantity'] = 0,
) {
  const isEnough = (entry: Stock, { quantity }: StockOutBatchEntry, box: StockOutBatchEntry['quantity'] = 0) =>
    decimal(entry.availableQuantity).gte(decimal(quantity).plus(decimal(box)))
  const isEnoughWithBox = (entry: Stock, batch: StockOutBatchEntry) => isEnough(entry, batch, entry === stock[0] ? more : 0)
  /** As much lies there as the batch says, which may have noted that when it was kept. */
  const isAsKept = (entry: Stock, batch: StockOutBatchEntry) =>
    isEnough(entry, batch) && decimal(entry.availableQuantity).eq(decimal(batch.availableQuantity))
  const isOfLine = (entry: Stock, batch: StockOutBatchEntry) => isSameId(entry.shelfModelId, batch.shelfModelIdOfLine)
  const pairsIn = (order: readonly StockOutBatchEntry[]) =>
    pairsOf(
      stock,
      order,
      (entry, batch) => isEnoughWithBox(entry, batch) && isAsKept(entry, batch),
      isAsKept,
      (entry, batch) => !!batch.shelfCode && isSamePlace(entry, batch),
      (entry, batch) => isEnoughWithBox(entry, batch) && isOfLine(entry, batch),
      (entry, batch) => isEnoughWithBox(entry, batch) && isSamePlace(entry, batch),
      isEnoughWithBox,
      isEnough,
      isOfLine,
    )
  // Batches that were ticked stand in the order of their list. Where one finds too little in it, the largest chooses first.
  const pairs = pairsIn(batches)
  const isFine = [...pairs].every(([entry, batch]) => isEnoughWithBox(entry, batch))
  return isFine ? pairs : pairsIn([...batches].sort((one, other) => decimal(other.quantity).cmp(decimal(one.quantity))))
}

/**
 * The batch that is taken from this stock, where there is one already. Batches that were kept without their stock record get it here.
 * `others`: what else lies there under the same number. `more`: the box that is to be added to the batch; nothing: another quantity
 * takes the place of its own.
 */
export function identify(
  batches: StockOutBatchEntry[],
  stock: Partial<BatchInStock>,
  others: Partial<BatchInStock>[] = [],
  more?: StockOutBatchEntry['quantity'],
) {
  const taken = batchesByStock([stock, ...others], batches, more)
  for (const [entry, batch] of taken) {
    if (batch.shelfModelId) continue
    const isMore = decimal(batch.quantity).gt(decimal(entry.availableQuantity))
    // More than lies there: it was kept for another shelf, or the service has taken it off the stock already.
    if (isMore && (others.length || more !== undefined || (entry.shelfCode && !batch.shelfCode))) taken.delete(entry)
    // One that names its shelf gets no record of another one.
    else if (entry.shelfModelId && (entry === stock || !batch.shelfCode || entry.shelfCode === batch.shelfCode)) {
      batch.shelfModelId = entry.shelfModelId
      batch.availableQuantity ??= entry.availableQuantity
    }
  }
  return taken.get(stock)
}

/**
 * More may lie there by now than when the batch was kept, and then more of it can leave. Less is no limit: the service may have taken
 * off what was kept.
 */
export function raiseStock(kept: StockOutBatchEntry, availableQuantity: StockOutBatchEntry['availableQuantity']) {
  if (!isNull(kept.availableQuantity) && decimal(availableQuantity).gt(decimal(kept.availableQuantity)))
    kept.availableQuantity = availableQuantity
}

export const hasBatches = ({ stockOutWorkDetailBatchVoList }: StockOutWorkLine) => stockOutWorkDetailBatchVoList.length > 0

export const batchTotal = (batches: readonly StockOutBatchEntry[]) => sumOf(batches, ({ quantity }) => quantity)

/** A line with batches issues what they give together. */
export function takeTotalOfBatches(line: StockOutWorkLine) {
  line.temporaryStorageStockOutQuantity = batchTotal(line.stockOutWorkDetailBatchVoList)
}

/** Adds the batch, or takes its quantity where the line has it already. `others`: what else lies there under its number. */
export function putBatchOnLine(line: StockOutWorkLine, batch: StockOutBatchEntry, others?: Partial<BatchInStock>[]) {
  const known = identify(line.stockOutWorkDetailBatchVoList, batch, others)
  // It may have been kept when less was there.
  const { quantity, availableQuantity = known?.availableQuantity } = batch
  if (known) Object.assign(known, { quantity, availableQuantity })
  else line.stockOutWorkDetailBatchVoList.push(batch)
  takeTotalOfBatches(line)
}

/** A batch that was ticked for a line. One that stood there before stays the same, with its pieces as long as they fit. */
function tickedBatch(line: StockOutWorkLine, { stockOutQuantity, orderNum, ...stock }: BatchToLeave): StockOutBatchEntry {
  const quantity = decimal(stockOutQuantity).toNumber()
  const batch = batchEntry(line, { ...batchOf(stock), quantity, scan: false })
  const known = line.stockOutWorkDetailBatchVoList.find(entry => entry.orderNum === orderNum)
  const stays = known && isSameStock(known, batch) && sumOf(serialsToShow(known), piece => piece.quantity) <= quantity
  return stays ? { ...known, ...batch, orderNum: known.orderNum } : batch
}

/** Takes the batches that were ticked for the line as it was `from`. The same ones again, in whatever order, change nothing. */
export function takeTicked(line: StockOutWorkLine, from: StockOutWorkLine, ticked: BatchToLeave[]) {
  const { stockOutWorkDetailBatchVoList: before } = line
  const now = ticked.map(batch => tickedBatch(from, batch))
  const stays = ({ orderNum, quantity }: StockOutBatchEntry) =>
    now.some(batch => batch.orderNum === orderNum && decimal(batch.quantity).eq(decimal(quantity)))
  if (before.length !== now.length || !before.every(stays)) line.stockOutWorkDetailBatchVoList = now
  takeTotalOfBatches(line)
}

/** What was asked for and has not left yet. */
export const stilStockOutQuantity = (line: Partial<StockOutWorkLine>) =>
  decimal(line.stockOutQuantity).minus(decimal(line.alreadyStockOutQuantity)).toNumber()

/** "4/10": what has left, and what was asked for. */
export const issuedText = (line: Pick<StockOutWorkLine, 'alreadyStockOutQuantity' | 'stockOutQuantity'>) =>
  `${line.alreadyStockOutQuantity ?? '--'}/${line.stockOutQuantity ?? '--'}`

/** The batches that have left of a material. */
export const issuedBatches = ({ stockOutShelfModelVOList }: StockOutDetailLine) =>
  (stockOutShelfModelVOList ?? []).filter(({ batchNoStockString }) => batchNoStockString)

/** The pieces that have left of a material, whether they come with the line or with its batches. */
export const issuedSerials = ({ serialNos, stockOutShelfModelVOList }: StockOutDetailLine) =>
  serialNos
    ? serialNos.split(',').map(serialNo => ({ serialNo }))
    : (stockOutShelfModelVOList ?? []).flatMap(({ serialNoStockVOList }) => serialNoStockVOList ?? [])

/** The pieces of a batch: those chosen now, and those that the service holds. */
export const serialsToShow = (batch: StockOutBatchEntry): SerialNumEntry[] => {
  const chosen = batch.stockOutSerialTemporaryStorageDomainList ?? []
  return [...chosen, ...deWeight(chosen, batch.stockOutWorkSerialCommandList ?? [], 'serialNo')]
}

/** Takes what the page for the pieces answers. The same ones again change nothing. */
export function takeSerials(batch: StockOutBatchEntry, chosen?: SerialNumEntry[]) {
  if (!chosen || isAlike(chosen, serialsToShow(batch))) return
  batch.stockOutSerialTemporaryStorageDomainList = chosen
  // The batch leaves from where its pieces lie.
  batch.shelfModelId ||= chosen.find(({ shelfModelId }) => shelfModelId)?.shelfModelId
}

/** The service keeps what it holds: only pieces that are new to it are sent. Where none were chosen, its own list goes back. */
export function serialsToPost(batch: StockOutBatchEntry) {
  const { stockOutSerialTemporaryStorageDomainList: chosen, stockOutWorkSerialCommandList: held } = batch
  return chosen?.length ? deWeight(held ?? [], chosen, 'serialNo') : held
}

/** The batches of a line as services know them. */
export const batchesToPost = ({ stockOutWorkDetailBatchVoList }: StockOutWorkLine): StockOutBatchEntry[] =>
  stockOutWorkDetailBatchVoList.map(({ shelfModelIdOfLine, ...batch }) => ({
    ...batch,
    shelfModelId: batch.shelfModelId || shelfModelIdOfLine || undefined,
  }))

/** What is sent of the lines. They themselves stay as they are, since a refused work is mended and sent again. */
export const buildStockOutWorkRequest = (
  { id, stockOutNo }: Partial<StockOutDocument>,
  lines: readonly StockOutWorkLine[],
  operationType: OperationType,
): StockOutWorkRequest => ({
  operationType,
  stockOutId: id,
  stockOutNo,
  stockOutWorkDetailCommandList: lines.map(line => ({
    ...line,
    stockOutWorkDetailBatchVoList: batchesToPost(line),
    currentQuantity: line.temporaryStorageStockOutQuantity,
    stockOutCreateRelationId: line.id,
    stockOutWorkBatchCommandList: batchesToPost(line).map(batch => ({
      ...batch,
      stockOutWorkSerialCommandList: serialsToPost(batch),
    })),
  })),
})
