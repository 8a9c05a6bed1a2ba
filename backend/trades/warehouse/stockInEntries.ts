/*
 * Keeps what users enter for a receipt on its lines until a submit posts it to stock. saveEntry
 * checks place and quantity and stores the entry, the queries read it back through entryLine, and
 * submitStockInWork passes each part to put and then calls settle. Stored entries reduce the open
 * quantity of their line, so later entries can't claim the same goods. Some addresses also serve
 * stock takes and hand those requests on to stockTakes.
 */
import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { placeCodes, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import {
  enteredQuantity,
  entryFields,
  entryLine,
  pendingQuantity,
  quantityOf,
  type ReceiptEntry,
  type ShelfRecord,
  type ShelfPart,
} from '../../warehouse/receiptEntries'
import type { Receipt, ReceiptLine } from '../../warehouse/receipts'
import { auxiliary } from '../../warehouse/stock'
import { materialOf } from '../../warehouse/materials'
import type { CountEntry } from '../../warehouse/stockTakes'

/**
 * The codes may be missing or null; placeIn treats both as an empty string.
 */
interface Shelf extends Partial<Record<'shelfAreaCode' | 'shelfCode', string | null>> {
  quantity?: Quantity
  auxiliaryQuantity?: Quantity
}

/**
 * Extends Shelf because a request without shelfInfoList describes its only shelf in its own
 * fields. A batchNoStockId or stockShelfId marks the change of a stored entry.
 */
interface Entry extends Shelf {
  stockId: string
  stockDetailId: string
  batchNo?: string
  stockShelfId: string
  batchNoStockId?: string
  inventoryTypeCode?: string | null
  factoryCode: string
  warehouseCode: string
  shelfInfoList?: Shelf[]
}

/**
 * The lines to post come in one of two forms, as plain ids or as objects with an id. The first id
 * of idList is the receipt.
 */
interface SubmitBody {
  idList: string[]
  stockInDetailIdList?: string[]
  stockInDetaildList?: { stockInDetailId: string }[]
}

/** Shelf records of vantrel do not contain the warehouse. */
function shelfRecordFor({ user }: UserCall): ShelfRecord {
  if (accountOf(user).account !== 'vantrel') return placeFields
  return place => {
    const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = placeFields(place)
    return { shelfAreaCode, shelfAreaName, shelfCode, shelfName }
  }
}

/**
 * Only receipts in these states accept entries and submits.
 */
const isOpen = ({ status }: Receipt) => status === 'todo' || status === 'partial'

/** Stock-in entries of the newer warehouse service, which are stored until they are posted. */
export const stockInEntries: Trade = ({ receipts: receiptStore, stockTakes, newId }) => {
  const { receipts, findReceipt, put, settle } = receiptStore

  /** Finds an entry by its id, or by the ids of its shelf records. */
  function entryWith(entryId?: string, shelfIds?: string | null) {
    // Without shelf ids this is [''], which matches no part that has an id.
    const shelves = (shelfIds ?? '').split(',')
    for (const receipt of receipts)
      for (const line of receipt.lines) {
        // A given entry id decides alone; the shelf ids are compared only without one, and then
        // one matching part is enough.
        const entry = line.entries?.find(({ id, parts }) =>
          entryId ? id === entryId : parts.some(part => shelves.includes(part.id)),
        )
        if (entry) return { receipt, line, entry }
      }
    return undefined
  }
  const entryNotFound = () => refuse(404, '该记录已被删除，请刷新')

  /** Place of a shelf in a warehouse. Undefined if the warehouse has no such shelf. */
  function placeIn(
    { factoryCode, warehouseCode }: Pick<Entry, 'factoryCode' | 'warehouseCode'>,
    shelf: Shelf,
  ): PlaceCodes | undefined {
    const requestedPlace = {
      factoryCode,
      warehouseCode,
      shelfAreaCode: shelf.shelfAreaCode ?? '',
      shelfCode: shelf.shelfCode ?? '',
    }
    // Looks the codes up and converts them back, so a code that does not resolve to itself makes
    // the two objects differ. The comparison is by JSON text, so requestedPlace must list its keys
    // in the order in which placeCodes returns them.
    const place = placeCodes(placeFields(requestedPlace))
    return place.warehouseCode && JSON.stringify(place) === JSON.stringify(requestedPlace) ? place : undefined
  }

  function saveEntry(body: Entry) {
    const receipt = findReceipt(body.stockId)
    const line = receipt?.lines.find(({ id }) => id === body.stockDetailId)
    if (!receipt || !line) return refuse(404, '单据明细不存在')
    if (!isOpen(receipt)) return refuse(400, `单据${receipt.stockInNo}已入库，请刷新`)
    const isChange = !!(body.batchNoStockId || body.stockShelfId)
    // An id that matches nothing is refused below instead of creating a second entry, as the
    // record may have been deleted meanwhile.
    const existing = isChange ? entryWith(body.batchNoStockId, body.stockShelfId)?.entry : undefined
    if (isChange && !existing) return entryNotFound()
    // From here on, a request with one place and a request with several are treated alike.
    const shelves = body.shelfInfoList?.length ? body.shelfInfoList : [body]
    const places = shelves.map(shelf => placeIn(body, shelf))
    if (places.includes(undefined)) return refuse(400, '库位不在当前仓库')
    // The entry being changed is already part of the entered quantity, so its own share is given
    // back. With 40 pending, 30 entered and 10 of these in this entry, up to 40 - 30 + 10 = 20 are
    // allowed.
    const openQuantity = round(pendingQuantity(line) - enteredQuantity(line) + (existing ? quantityOf(existing) : 0))
    const quantity = sumOf(shelves, shelf => shelf.quantity)
    // Written as a negation so that NaN is refused as well as 0 and negative sums.
    if (!(quantity > 0)) return refuse(400, '数量需大于0')
    if (quantity > openQuantity) return refuse(400, `物料${line.materialNo}入库数量超过待入库数量${openQuantity}`)
    // Ids are kept by position: the first shelf of the request takes the id of the first stored
    // part, and shelves beyond the stored parts get new ids. This way clients can go on using the
    // ids they know.
    const entry: ReceiptEntry = {
      id: existing?.id ?? newId('batchNoStock'),
      batchNo: body.batchNo ?? '',
      inventoryTypeCode: body.inventoryTypeCode ?? null,
      parts: shelves.map((shelf, at): ShelfPart => ({
        ...places[at]!,
        id: existing?.parts[at]?.id ?? newId('stockInShelf'),
        quantity: shelf.quantity!,
        auxiliaryQuantity: shelf.auxiliaryQuantity ?? null,
      })),
    }
    const entries = line.entries ?? []
    // A changed entry keeps its position among the others; a new one goes to the end.
    line.entries = existing ? entries.map(other => (other === existing ? entry : other)) : [...entries, entry]
    return undefined
  }

  /**
   * Finds the line of a scanned batch: by its material or, if that is unknown, by a batch number that consists of the number of
   * the document and the position of the line, such as "CG26121040-2".
   */
  function scannedLine(receipt: Receipt, batchNo: string, materialNo?: string) {
    const ofMaterial = receipt.lines.find(line => line.materialNo === materialNo)
    // For receipt CG26121040, the batch "CG26121040-2" gives at = '2' and so lines[1]. For any
    // other batch number, `at` is undefined, the index becomes NaN and no line is found.
    const [, at] = batchNo.startsWith(`${receipt.stockInNo}-`) ? (/-(\d+)$/.exec(batchNo) ?? []) : []
    // If a material is given, it decides alone: a material that is not on the receipt gives
    // undefined, even if the batch number would fit.
    return materialNo ? ofMaterial : receipt.lines[Number(at) - 1]
  }

  function book(receipt: Receipt, line: ReceiptLine) {
    // Each part is put separately because it has its own place; the parts of one entry share the
    // batch number.
    for (const { batchNo, parts } of line.entries ?? [])
      for (const part of parts) put(receipt, line, part, { batchNo, quantity: part.quantity, serials: [] })
    // The entries must go once they are posted, or they would count as entered a second time.
    line.entries = []
  }

  return {
    'stock-in-app/getStockInPendingWork': ({ id }: { id: string }, call) => {
      const receipt = findReceipt(id)
      // A receipt that has been closed in the meantime gives an empty list, not a refusal.
      if (!receipt || !isOpen(receipt)) return []
      return receipt.lines.filter(line => pendingQuantity(line) > 0).map(line => entryLine(receipt, line, shelfRecordFor(call)))
    },
    'stock-in-app/queryPendingWorkDetail': ({ id }: { id: string }, call) => {
      const receipt = findReceipt(id)
      if (!receipt) return undefined
      const shelfRecord = shelfRecordFor(call)
      // Line and view stay together because the filters below need the line, while the reply
      // contains the view.
      const lines = receipt.lines.map(line => ({ line, view: entryLine(receipt, line, shelfRecord) }))
      // Replaces the entries in the view by the batches already in stock. Their ids are made from
      // the line and the position, so the second batch of line L gets "L-1".
      const storedView = ({ line, view }: (typeof lines)[number]) => ({
        ...view,
        batchNoStockVOList: line.storedBatches.map(({ batchNo, quantity, place }, at) => ({
          id: `${line.id}-${at}`,
          batchNo,
          quantity,
          auxiliaryQuantity: auxiliary(materialOf(line.materialNo)!, quantity),
          stockInShelfVO: shelfRecord(place),
        })),
      })
      // One line can be in all three lists. With 10 received, 30 pending and 5 entered, it has
      // entries, has more left to enter and has stored batches.
      return {
        currentStockInDetailList: lines.filter(({ line }) => line.entries?.length).map(({ view }) => view),
        pendingStockInDetailList: lines
          .filter(({ line }) => isOpen(receipt) && pendingQuantity(line) > enteredQuantity(line))
          .map(({ view }) => ({ ...view, batchNoStockVOList: [] })),
        stockInDetailExpVOList: lines.filter(({ line }) => line.receivedQuantity > 0).map(storedView),
      }
    },

    /** Counts of a stock take are sent to the same address. */
    'stock-in-app/insertPendingData': (body: Entry & { type: string }) =>
      body.type === 'TAKE_TOCK' ? stockTakes.count(body as Entry & CountEntry) : saveEntry(body),
    'stock-in-app/deletePendingData': ({ batchNoStockId, stockShelfId }: Record<string, string>) => {
      // The request does not say what kind of record it means, so the stock takes are tried first;
      // only if they removed nothing is an entry looked for.
      if (stockTakes.removeCount(batchNoStockId)) return undefined
      const match = entryWith(batchNoStockId, stockShelfId)
      if (!match) return entryNotFound()
      match.line.entries = match.line.entries!.filter(entry => entry !== match.entry)
      return undefined
    },
    'stock-in-app/updateShelfArea': ({ batchNoStockId, stockShelfId, ...body }: Entry) => {
      const match = entryWith(batchNoStockId, stockShelfId)
      if (!match) return entryNotFound()
      // The body serves both as warehouse and as shelf, since a move names a single place.
      const place = placeIn(body, body)
      if (!place) return refuse(400, '库位不在当前仓库')
      const { line, entry } = match
      // The parts of the entry merge into one at the new place, under the id of the first. Parts
      // of 20 and 20 with 2 and 3 boxes become one of 40 with 5 boxes.
      const [{ id }] = entry.parts
      const auxiliaryQuantity = sumOf(entry.parts, part => part.auxiliaryQuantity)
      entry.parts = [{ ...place, id, quantity: quantityOf(entry), auxiliaryQuantity }]
      line.entries = [...line.entries!]
      return undefined
    },

    'stock-in-app/queryBatchInfo': ({ stockId, batchNo, materialNo }: Record<string, string>, call) => {
      // Stock takes share this address and are recognised by the id, so this check precedes the
      // search for a receipt.
      if (stockTakes.findStockTake(stockId)) return stockTakes.findBatch(batchNo, materialNo)
      const receipt = findReceipt(stockId)
      if (!receipt || !isOpen(receipt)) return refuse(400, '单据已入库，请刷新')
      const shelfRecord = shelfRecordFor(call)
      for (const line of receipt.lines) {
        // A batch that was already entered is returned with its stored values, so that scanning it
        // again shows the entry instead of proposing a new one.
        const storedEntry = line.entries?.find(
          entry => entry.batchNo === batchNo && (!materialNo || line.materialNo === materialNo),
        )
        // The fields of the entry come last and override those of the line.
        if (storedEntry) return { ...entryLine(receipt, line, shelfRecord), ...entryFields(storedEntry, shelfRecord) }
      }
      const line = scannedLine(receipt, batchNo, materialNo)
      if (!line) return refuse(400, `批次${batchNo}不属于该单据`)
      // Each scanned package contains a tenth of the line.
      const quantity = Math.min(round(pendingQuantity(line) - enteredQuantity(line)), Math.ceil(line.requestedQuantity / 10))
      // With 95 requested, a package counts Math.ceil(9.5) = 10, but if only 4 are still open, the
      // quantity is 4. The second unit is derived from this limited value.
      const auxiliaryQuantity = auxiliary(materialOf(line.materialNo)!, quantity)
      // This is only a proposal: nothing is stored until the values are sent to insertPendingData.
      return { ...entryLine(receipt, line, shelfRecord), batchNo, quantity, auxiliaryQuantity, inventoryTypeCode: 'QUALIFIED' }
    },

    'stock-in-app/submitStockInWork': ({ idList: [id], stockInDetailIdList, stockInDetaildList }: SubmitBody) => {
      const receipt = findReceipt(id)
      if (!receipt) return refuse(404, '单据不存在')
      if (!isOpen(receipt)) return refuse(400, `单据${receipt.stockInNo}已入库，请刷新`)
      const ids = stockInDetailIdList ?? stockInDetaildList?.map(({ stockInDetailId }) => stockInDetailId) ?? []
      // Chosen lines without entries are passed over; the request fails only if none is left.
      const lines = receipt.lines.filter(line => ids.includes(line.id) && line.entries?.length)
      if (!lines.length) return refuse(400, '没有需要入库的数据')
      // The lines are checked together before the first is booked, so an excess on one does not
      // leave others posted.
      const excessLine = lines.find(line => enteredQuantity(line) > pendingQuantity(line))
      if (excessLine) return refuse(400, `物料${excessLine.materialNo}入库数量超过待入库数量`)
      for (const line of lines) book(receipt, line)
      // Runs once, after the last line is booked.
      settle(receipt)
      return { stockInId: id }
    },
  }
}
