import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { placeCodes, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import {
  enteredOf,
  entryFields,
  entryLine,
  pendingOf,
  quantityOf,
  type ReceiptEntry,
  type ShelfRecord,
  type StoredPart,
} from '../../warehouse/receiptEntries'
import type { Receipt, ReceiptLine } from '../../warehouse/receipts'
import { auxiliary } from '../../warehouse/stock'
import { materialOf } from '../../warehouse/materials'
import type { CountEntry } from '../../warehouse/takes'

interface Shelf extends Partial<Record<'shelfAreaCode' | 'shelfCode', string | null>> {
  quantity?: Quantity
  auxiliaryQuantity?: Quantity
}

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

interface Submitted {
  idList: string[]
  stockInDetailIdList?: string[]
  stockInDetaildList?: { stockInDetailId: string }[]
}

/** Those of vantrel say nothing of the warehouse. */
function shelfRecordFor({ user }: UserCall): ShelfRecord {
  if (accountOf(user).account !== 'vantrel') return placeFields
  return place => {
    const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = placeFields(place)
    return { shelfAreaCode, shelfAreaName, shelfCode, shelfName }
  }
}

const isOpen = ({ status }: Receipt) => status === 'todo' || status === 'partial'

/** What the newer warehouse keeps of a document by which goods come in, until it is posted. */
export const stockInEntries: Trade = ({ receipts: all, takes, newId }) => {
  const { receipts, find, put, settle } = all

  /** The entry with that id, or with a place record of that id. */
  function entryWith(entryId?: string, shelfIds?: string | null) {
    const shelves = (shelfIds ?? '').split(',')
    for (const receipt of receipts)
      for (const line of receipt.lines) {
        const known = line.entries?.find(({ id, parts }) =>
          entryId ? id === entryId : parts.some(part => shelves.includes(part.id)),
        )
        if (known) return { receipt, line, known }
      }
    return undefined
  }
  const isGone = () => refuse(404, '该记录已被删除，请刷新')

  /** Where it is to lie. Nothing: the warehouse has no such shelf. */
  function placeIn(
    { factoryCode, warehouseCode }: Pick<Entry, 'factoryCode' | 'warehouseCode'>,
    shelf: Shelf,
  ): PlaceCodes | undefined {
    const asked = { factoryCode, warehouseCode, shelfAreaCode: shelf.shelfAreaCode ?? '', shelfCode: shelf.shelfCode ?? '' }
    const place = placeCodes(placeFields(asked))
    return place.warehouseCode && JSON.stringify(place) === JSON.stringify(asked) ? place : undefined
  }

  function keep(sent: Entry) {
    const receipt = find(sent.stockId)
    const line = receipt?.lines.find(({ id }) => id === sent.stockDetailId)
    if (!receipt || !line) return refuse(404, '单据明细不存在')
    if (!isOpen(receipt)) return refuse(400, `单据${receipt.stockInNo}已入库，请刷新`)
    const isChange = !!(sent.batchNoStockId || sent.stockShelfId)
    const known = isChange ? entryWith(sent.batchNoStockId, sent.stockShelfId)?.known : undefined
    if (isChange && !known) return isGone()
    const shelves = sent.shelfInfoList?.length ? sent.shelfInfoList : [sent]
    const places = shelves.map(shelf => placeIn(sent, shelf))
    if (places.includes(undefined)) return refuse(400, '库位不在当前仓库')
    const left = round(pendingOf(line) - enteredOf(line) + (known ? quantityOf(known) : 0))
    const quantity = sumOf(shelves, shelf => shelf.quantity)
    if (!(quantity > 0)) return refuse(400, '数量需大于0')
    if (quantity > left) return refuse(400, `物料${line.materialNo}入库数量超过待入库数量${left}`)
    const entry: ReceiptEntry = {
      id: known?.id ?? newId('batchNoStock'),
      batchNo: sent.batchNo ?? '',
      inventoryTypeCode: sent.inventoryTypeCode ?? null,
      parts: shelves.map((shelf, at): StoredPart => ({
        ...places[at]!,
        id: known?.parts[at]?.id ?? newId('stockInShelf'),
        quantity: shelf.quantity!,
        auxiliaryQuantity: shelf.auxiliaryQuantity ?? null,
      })),
    }
    const entries = line.entries ?? []
    line.entries = known ? entries.map(other => (other === known ? entry : other)) : [...entries, entry]
    return undefined
  }

  /** The goods of an arrival are packed in tenths; a plain number names a batch of the document itself. */
  function scanned(receipt: Receipt, batchNo: string, materialNo?: string) {
    const ofMaterial = receipt.lines.find(line => line.materialNo === materialNo)
    const [, at] = batchNo.startsWith(`${receipt.stockInNo}-`) ? (/-(\d+)$/.exec(batchNo) ?? []) : []
    return materialNo ? ofMaterial : receipt.lines[Number(at) - 1]
  }

  function book(receipt: Receipt, line: ReceiptLine) {
    for (const { batchNo, parts } of line.entries ?? [])
      for (const part of parts) put(receipt, line, part, { batchNo, quantity: part.quantity, serials: [] })
    line.entries = []
  }

  return {
    'stock-in-app/getStockInPendingWork': ({ id }: { id: string }, call) => {
      const receipt = find(id)
      if (!receipt || !isOpen(receipt)) return []
      return receipt.lines.filter(line => pendingOf(line) > 0).map(line => entryLine(receipt, line, shelfRecordFor(call)))
    },
    'stock-in-app/queryPendingWorkDetail': ({ id }: { id: string }, call) => {
      const receipt = find(id)
      if (!receipt) return undefined
      const shelfRecord = shelfRecordFor(call)
      const lines = receipt.lines.map(line => ({ line, shown: entryLine(receipt, line, shelfRecord) }))
      const stored = ({ line, shown }: (typeof lines)[number]) => ({
        ...shown,
        batchNoStockVOList: line.stored.map(({ batchNo, quantity, place }, at) => ({
          id: `${line.id}-${at}`,
          batchNo,
          quantity,
          auxiliaryQuantity: auxiliary(materialOf(line.materialNo)!, quantity),
          stockInShelfVO: shelfRecord(place),
        })),
      })
      return {
        currentStockInDetailList: lines.filter(({ line }) => line.entries?.length).map(({ shown }) => shown),
        pendingStockInDetailList: lines
          .filter(({ line }) => isOpen(receipt) && pendingOf(line) > enteredOf(line))
          .map(({ shown }) => ({ ...shown, batchNoStockVOList: [] })),
        stockInDetailExpVOList: lines.filter(({ line }) => line.received > 0).map(stored),
      }
    },

    /** What is counted in a stock take is kept in the same way. */
    'stock-in-app/insertPendingData': (sent: Entry & { type: string }) =>
      sent.type === 'TAKE_TOCK' ? takes.count(sent as Entry & CountEntry) : keep(sent),
    'stock-in-app/deletePendingData': ({ batchNoStockId, stockShelfId }: Record<string, string>) => {
      if (takes.forget(batchNoStockId)) return undefined
      const found = entryWith(batchNoStockId, stockShelfId)
      if (!found) return isGone()
      found.line.entries = found.line.entries!.filter(entry => entry !== found.known)
      return undefined
    },
    'stock-in-app/updateShelfArea': ({ batchNoStockId, stockShelfId, ...sent }: Entry) => {
      const found = entryWith(batchNoStockId, stockShelfId)
      if (!found) return isGone()
      const place = placeIn(sent, sent)
      if (!place) return refuse(400, '库位不在当前仓库')
      const { line, known } = found
      const [{ id }] = known.parts
      const auxiliaryQuantity = sumOf(known.parts, part => part.auxiliaryQuantity)
      known.parts = [{ ...place, id, quantity: quantityOf(known), auxiliaryQuantity }]
      line.entries = [...line.entries!]
      return undefined
    },

    'stock-in-app/queryBatchInfo': ({ stockId, batchNo, materialNo }: Record<string, string>, call) => {
      if (takes.find(stockId)) return takes.batch(batchNo, materialNo)
      const receipt = find(stockId)
      if (!receipt || !isOpen(receipt)) return refuse(400, '单据已入库，请刷新')
      const shelfRecord = shelfRecordFor(call)
      for (const line of receipt.lines) {
        const known = line.entries?.find(entry => entry.batchNo === batchNo && (!materialNo || line.materialNo === materialNo))
        if (known) return { ...entryLine(receipt, line, shelfRecord), ...entryFields(known, shelfRecord) }
      }
      const line = scanned(receipt, batchNo, materialNo)
      if (!line) return refuse(400, `批次${batchNo}不属于该单据`)
      const quantity = Math.min(round(pendingOf(line) - enteredOf(line)), Math.ceil(line.wanted / 10))
      const auxiliaryQuantity = auxiliary(materialOf(line.materialNo)!, quantity)
      return { ...entryLine(receipt, line, shelfRecord), batchNo, quantity, auxiliaryQuantity, inventoryTypeCode: 'QUALIFIED' }
    },

    'stock-in-app/submitStockInWork': ({ idList: [id], stockInDetailIdList, stockInDetaildList }: Submitted) => {
      const receipt = find(id)
      if (!receipt) return refuse(404, '单据不存在')
      if (!isOpen(receipt)) return refuse(400, `单据${receipt.stockInNo}已入库，请刷新`)
      const ids = stockInDetailIdList ?? stockInDetaildList?.map(({ stockInDetailId }) => stockInDetailId) ?? []
      const lines = receipt.lines.filter(line => ids.includes(line.id) && line.entries?.length)
      if (!lines.length) return refuse(400, '没有需要入库的数据')
      const tooMuch = lines.find(line => enteredOf(line) > pendingOf(line))
      if (tooMuch) return refuse(400, `物料${tooMuch.materialNo}入库数量超过待入库数量`)
      for (const line of lines) book(receipt, line)
      settle(receipt)
      return { stockInId: id }
    },
  }
}
