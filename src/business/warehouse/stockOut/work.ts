import type { Place } from '@/components/places'
import { isAlike } from '@/kit/mergeForm'
import { decimal, sumOf } from '@/utils/decimal'
import { deWeight, isNull, isSameId, randomKey } from '@/utils/tool'
import type { BatchToIssue } from '../links'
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

/** Creates a batch of a line. Without a warehouse of its own, it gets the place of the line. */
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

/** Removes the id of a stock record, which must not be mistaken for the id of a batch. */
export const withoutStockId = (batch: BatchInStock) => ({ ...batch, id: undefined })

/** Replaces a batch by one from stock. Its quantity and its pieces are cleared. */
export function replaceBatch(line: StockOutWorkLine, batch: StockOutBatchEntry, stock: BatchInStock) {
  const noSerials = { stockOutSerialTemporaryStorageDomainList: [], stockOutWorkSerialCommandList: [] }
  const clearedBatch: Partial<StockOutBatchEntry> = batch
  for (const field of Object.keys(batch) as (keyof StockOutBatchEntry)[]) delete clearedBatch[field]
  Object.assign(batch, batchEntry(line, withoutStockId(stock)), noSerials, { quantity: '' })
}

/**
 * Prepares a loaded line for editing. Batches without a number are dropped. The stock record of the line is noted as a fallback
 * for batches at the same place, until a scan or the batch list finds the actual record.
 */
export function prepareLine(line: StockOutWorkLine): StockOutWorkLine {
  const batches = (line.stockOutWorkDetailBatchVoList ?? []).filter(({ batchNo }) => batchNo)
  const preparedLine = {
    ...line,
    ...placeOfStock(line),
    stockOutWorkDetailBatchVoList: batches.map(batch =>
      batchEntry(line, {
        ...batch,
        shelfModelIdOfLine: fitsPlace(batch, line) ? line.shelfModelId : undefined,
      }),
    ),
  }
  // With batches, the user cannot type the quantity of the line.
  if (batches.length && decimal(line.temporaryStorageStockOutQuantity).eq(0)) applyBatchTotal(preparedLine)
  return preparedLine
}

/**
 * Whether two batches are the same stock. A batch number may be in stock at several places, so the stock records are compared as
 * well, or else the places.
 */
export const isSameStock = (one: Partial<BatchInStock>, other: Partial<BatchInStock>) =>
  one.batchNo === other.batchNo &&
  (one.shelfModelId && other.shelfModelId ? isSameId(one.shelfModelId, other.shelfModelId) : fitsPlace(one, other))

/**
 * Matches the entries of two lists that describe the same stock: by stock record first, then by each of the `criteria` in turn,
 * and at last by the order in the lists.
 */
function matchStock<One extends Partial<BatchInStock>, Other extends Partial<BatchInStock>>(
  ones: readonly One[],
  others: readonly Other[],
  ...criteria: ((one: One, other: Other) => boolean)[]
) {
  const pairs = new Map<One, Other>()
  const isSameRecord = (one: One, other: Other) => isSameId(one.shelfModelId, other.shelfModelId)
  let unmatched = others
  for (const isMatch of [isSameRecord, ...criteria, () => true])
    unmatched = unmatched.filter(other => {
      const match = ones.find(one => !pairs.has(one) && isSameStock(one, other) && isMatch(one, other))
      if (match) pairs.set(match, other)
      return !match
    })
  return pairs
}

/**
 * Gives the batches of a reloaded line their previous `orderNum`, by which the form keeps what was typed for them, and the stock
 * record that was found for them. `formLines`: the lines as edited in the form. `loadedLines`: the lines as they were loaded
 * last.
 */
export function keepOrderNums(
  line: StockOutWorkLine,
  formLines: readonly StockOutWorkLine[],
  loadedLines: readonly StockOutWorkLine[] = [],
) {
  const [formBatches, loadedBatches] = [formLines, loadedLines].map(
    lines => lines.find(({ id }) => isSameId(id, line.id))?.stockOutWorkDetailBatchVoList ?? [],
  )
  const addedBatches = formBatches.filter(({ orderNum }) => !loadedBatches.some(batch => batch.orderNum === orderNum))
  const formBatchOf = ({ orderNum }: StockOutBatchEntry) => formBatches.find(entry => entry.orderNum === orderNum)
  const pairs = matchStock(
    [...loadedBatches, ...addedBatches],
    line.stockOutWorkDetailBatchVoList,
    (entry, batch) => loadedBatches.includes(entry) && decimal(entry.quantity).eq(decimal(batch.quantity)),
    // Changed or added by the user: a request whose answer was lost may have saved it.
    (entry, batch) => decimal(formBatchOf(entry)?.quantity).eq(decimal(batch.quantity)),
    // Changed by a colleague. Batches that the user has removed do not count.
    entry => loadedBatches.includes(entry) && !!formBatchOf(entry),
  )
  for (const [entry, batch] of pairs) {
    // The service may return an added batch without its place, which is then that of the line.
    if (addedBatches.includes(entry)) Object.assign(entry, placeOfStock(batch), { shelfModelIdOfLine: batch.shelfModelIdOfLine })
    batch.shelfModelId ||= formBatchOf(entry)?.shelfModelId
    batch.orderNum = entry.orderNum
  }
  return line
}

/**
 * Finds out which batch is taken from which stock. Saved batches may lack their stock record: if 30 pieces of "P1" lie on one
 * shelf and 1200 on another, a saved batch of 100 can only come from the second. `boxQuantity`: quantity that is issued from the
 * first stock in addition.
 */
export function batchesByStock<Stock extends Partial<BatchInStock>>(
  stock: readonly Stock[],
  batches: readonly StockOutBatchEntry[],
  boxQuantity: StockOutBatchEntry['quantity'] = 0,
) {
  const isEnough = (entry: Stock, { quantity }: StockOutBatchEntry, extra: StockOutBatchEntry['quantity'] = 0) =>
    decimal(entry.availableQuantity).gte(decimal(quantity).plus(decimal(extra)))
  const isEnoughWithBox = (entry: Stock, batch: StockOutBatchEntry) =>
    isEnough(entry, batch, entry === stock[0] ? boxQuantity : 0)
  /** Whether the stock is the same as when the batch was saved. */
  const isStockUnchanged = (entry: Stock, batch: StockOutBatchEntry) =>
    isEnough(entry, batch) && decimal(entry.availableQuantity).eq(decimal(batch.availableQuantity))
  const isStockOfLine = (entry: Stock, batch: StockOutBatchEntry) => isSameId(entry.shelfModelId, batch.shelfModelIdOfLine)
  const matchInOrder = (sortedBatches: readonly StockOutBatchEntry[]) =>
    matchStock(
      stock,
      sortedBatches,
      (entry, batch) => isEnoughWithBox(entry, batch) && isStockUnchanged(entry, batch),
      isStockUnchanged,
      (entry, batch) => !!batch.shelfCode && isSamePlace(entry, batch),
      (entry, batch) => isEnoughWithBox(entry, batch) && isStockOfLine(entry, batch),
      (entry, batch) => isEnoughWithBox(entry, batch) && isSamePlace(entry, batch),
      isEnoughWithBox,
      isEnough,
      isStockOfLine,
    )
  // Selected batches are in the order of the stock list. If that leaves one of them without enough stock, the largest is matched
  // first.
  const pairs = matchInOrder(batches)
  const isStockSufficient = [...pairs].every(([entry, batch]) => isEnoughWithBox(entry, batch))
  return isStockSufficient
    ? pairs
    : matchInOrder([...batches].sort((one, other) => decimal(other.quantity).cmp(decimal(one.quantity))))
}

/**
 * Returns the batch that is taken from this stock, if there is one. Sets the stock records of saved batches that lack them.
 * `others`: further stock with the same batch number. `boxQuantity`: quantity that will be added to the batch, or undefined if
 * its quantity will be replaced.
 */
export function findBatchOfStock(
  batches: StockOutBatchEntry[],
  stock: Partial<BatchInStock>,
  others: Partial<BatchInStock>[] = [],
  boxQuantity?: StockOutBatchEntry['quantity'],
) {
  const batchByStock = batchesByStock([stock, ...others], batches, boxQuantity)
  for (const [entry, batch] of batchByStock) {
    if (batch.shelfModelId) continue
    const isMoreThanStock = decimal(batch.quantity).gt(decimal(entry.availableQuantity))
    // The batch was saved for another shelf, or the service has already subtracted it from the stock.
    if (isMoreThanStock && (others.length || boxQuantity !== undefined || (entry.shelfCode && !batch.shelfCode)))
      batchByStock.delete(entry)
    // A batch with a shelf does not get the stock record of another shelf.
    else if (entry.shelfModelId && (entry === stock || !batch.shelfCode || entry.shelfCode === batch.shelfCode)) {
      batch.shelfModelId = entry.shelfModelId
      batch.availableQuantity ??= entry.availableQuantity
    }
  }
  return batchByStock.get(stock)
}

/**
 * Updates the available quantity of a saved batch if it has increased. A decrease is ignored, since the service may have
 * subtracted the saved batch itself.
 */
export function raiseAvailableQuantity(batch: StockOutBatchEntry, availableQuantity: StockOutBatchEntry['availableQuantity']) {
  if (!isNull(batch.availableQuantity) && decimal(availableQuantity).gt(decimal(batch.availableQuantity)))
    batch.availableQuantity = availableQuantity
}

export const hasBatches = ({ stockOutWorkDetailBatchVoList }: StockOutWorkLine) => stockOutWorkDetailBatchVoList.length > 0

export const batchTotal = (batches: readonly StockOutBatchEntry[]) => sumOf(batches, ({ quantity }) => quantity)

/** Sets the quantity of a line to the total of its batches. */
export function applyBatchTotal(line: StockOutWorkLine) {
  line.temporaryStorageStockOutQuantity = batchTotal(line.stockOutWorkDetailBatchVoList)
}

/**
 * Adds a batch to a line, or replaces its quantity if the line has it already. `others`: further stock with the same batch
 * number.
 */
export function putBatchOnLine(line: StockOutWorkLine, batch: StockOutBatchEntry, others?: Partial<BatchInStock>[]) {
  const existingBatch = findBatchOfStock(line.stockOutWorkDetailBatchVoList, batch, others)
  // The stock may have increased since the batch was saved.
  const { quantity, availableQuantity = existingBatch?.availableQuantity } = batch
  if (existingBatch) Object.assign(existingBatch, { quantity, availableQuantity })
  else line.stockOutWorkDetailBatchVoList.push(batch)
  applyBatchTotal(line)
}

/**
 * Creates the batch for a selected stock entry. If the line has it already, its pieces are kept, unless they exceed the quantity.
 */
function selectedBatch(line: StockOutWorkLine, { stockOutQuantity, orderNum, ...stock }: BatchToIssue): StockOutBatchEntry {
  const quantity = decimal(stockOutQuantity).toNumber()
  const batch = batchEntry(line, { ...withoutStockId(stock), quantity, scan: false })
  const existingBatch = line.stockOutWorkDetailBatchVoList.find(entry => entry.orderNum === orderNum)
  const canKeep =
    existingBatch && isSameStock(existingBatch, batch) && sumOf(serialsToShow(existingBatch), piece => piece.quantity) <= quantity
  return canKeep ? { ...existingBatch, ...batch, orderNum: existingBatch.orderNum } : batch
}

/**
 * Applies selected batches to a line. An unchanged selection changes nothing. `originalLine`: the line when the selection opened.
 */
export function applySelectedBatches(line: StockOutWorkLine, originalLine: StockOutWorkLine, selection: BatchToIssue[]) {
  const { stockOutWorkDetailBatchVoList: currentBatches } = line
  const selectedBatches = selection.map(batch => selectedBatch(originalLine, batch))
  const isUnchanged = ({ orderNum, quantity }: StockOutBatchEntry) =>
    selectedBatches.some(batch => batch.orderNum === orderNum && decimal(batch.quantity).eq(decimal(quantity)))
  if (currentBatches.length !== selectedBatches.length || !currentBatches.every(isUnchanged))
    line.stockOutWorkDetailBatchVoList = selectedBatches
  applyBatchTotal(line)
}

/** Requested quantity that has not been issued yet. */
export const remainingQuantity = (line: Partial<StockOutWorkLine>) =>
  decimal(line.stockOutQuantity).minus(decimal(line.alreadyStockOutQuantity)).toNumber()

/** Issued and requested quantity, such as "4/10". */
export const issuedText = (line: Pick<StockOutWorkLine, 'alreadyStockOutQuantity' | 'stockOutQuantity'>) =>
  `${line.alreadyStockOutQuantity ?? '--'}/${line.stockOutQuantity ?? '--'}`

/** Issued batches of a material. */
export const issuedBatches = ({ stockOutShelfModelVOList }: StockOutDetailLine) =>
  (stockOutShelfModelVOList ?? []).filter(({ batchNoStockString }) => batchNoStockString)

/** Issued pieces of a material, which the service returns with the line or with its batches. */
export const issuedSerials = ({ serialNos, stockOutShelfModelVOList }: StockOutDetailLine) =>
  serialNos
    ? serialNos.split(',').map(serialNo => ({ serialNo }))
    : (stockOutShelfModelVOList ?? []).flatMap(({ serialNoStockVOList }) => serialNoStockVOList ?? [])

/** Pieces of a batch: those selected in this session, and those that the service has stored. */
export const serialsToShow = (batch: StockOutBatchEntry): SerialNumEntry[] => {
  const selectedSerials = batch.stockOutSerialTemporaryStorageDomainList ?? []
  return [...selectedSerials, ...deWeight(selectedSerials, batch.stockOutWorkSerialCommandList ?? [], 'serialNo')]
}

/** Applies selected pieces to a batch. An unchanged selection changes nothing. */
export function applySelectedSerials(batch: StockOutBatchEntry, selectedSerials?: SerialNumEntry[]) {
  if (!selectedSerials || isAlike(selectedSerials, serialsToShow(batch))) return
  batch.stockOutSerialTemporaryStorageDomainList = selectedSerials
  // The pieces determine the stock record of their batch.
  batch.shelfModelId ||= selectedSerials.find(({ shelfModelId }) => shelfModelId)?.shelfModelId
}

/**
 * Pieces to send: only the new ones, since the service keeps those it has stored. Without a selection, the stored list is sent
 * back.
 */
export function serialsToPost(batch: StockOutBatchEntry) {
  const { stockOutSerialTemporaryStorageDomainList: selectedSerials, stockOutWorkSerialCommandList: storedSerials } = batch
  return selectedSerials?.length ? deWeight(storedSerials ?? [], selectedSerials, 'serialNo') : storedSerials
}

/** Batches of a line as they are sent to the service. */
export const batchesToPost = ({ stockOutWorkDetailBatchVoList }: StockOutWorkLine): StockOutBatchEntry[] =>
  stockOutWorkDetailBatchVoList.map(({ shelfModelIdOfLine, ...batch }) => ({
    ...batch,
    shelfModelId: batch.shelfModelId || shelfModelIdOfLine || undefined,
  }))

/** Request body for the lines of a document. The lines are not changed, so that the user can correct them after an error. */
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
