/*
 * Keeps stock moves in memory and answers the requests that list, save, delete and prepare them. A
 * save with status `confirmed` posts the move: goods are taken from the source, put at the target,
 * and the parts taken are remembered by line id. Correcting or deleting a posted line first
 * reverses those parts, so line ids must stay matched to them. Stock changes run inside
 * `stock.allOrNothing`, and the stored move is changed only after they succeed. How stock is
 * grouped into rows depends on the user's account.
 */
import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { pageOf, timeText } from '../../records'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeFields, placeWithCode, type PlaceCodes } from '../../warehouse/places'
import { sumOf } from '../../warehouse/quantities'
import { groupRecords, isSamePlace, stockFields, type StockRecord } from '../../warehouse/stock'

type Side = 'out' | 'in'
/**
 * Two sides with four levels each, such as `outWarehouseCode` or `inShelfCode`, all optional.
 */
type SideCodes = Partial<Record<`${Side}${'Factory' | 'Warehouse' | 'ShelfArea' | 'Shelf'}Code`, string>>

/**
 * Quantities may be text, so they go through `Number` before they reach the stock.
 */
interface Line extends SideCodes {
  id?: string
  itemCode: string
  batchNo?: string
  inventoryTypeCode?: string
  moveQuantity: number | string
  /** Only set if the move also corrects the stock: the quantity taken, of which `moveQuantity` arrives. */
  outMoveQuantity?: number | string
}

/**
 * The place codes here apply to lines that have no `outWarehouseCode` of their own.
 */
interface Move extends SideCodes {
  id: string
  moveNo: string
  status: string
  moveDate: string
  remark: string
  consigneeId?: string
  moveDetailList: Line[]
}

/**
 * The page number comes as `pageNo` or `currentPage`, depending on the request.
 */
interface MoveQuery extends SideCodes {
  keyWord?: string
  barcode?: string
  pageNo?: number
  currentPage?: number
  pageSize: number
}

const statusNames: Record<string, string> = { newing: '新建', confirmed: '已提交' }

/**
 * Missing codes become empty strings, so a place always has all four levels and can be compared.
 */
const placeAt = (codes: SideCodes, side: Side): PlaceCodes => ({
  factoryCode: codes[`${side}FactoryCode`] ?? '',
  warehouseCode: codes[`${side}WarehouseCode`] ?? '',
  shelfAreaCode: codes[`${side}ShelfAreaCode`] ?? '',
  shelfCode: codes[`${side}ShelfCode`] ?? '',
})

/** Codes and names of a place, prefixed with the side, such as "outFactoryCode". */
const sideFields = (codes: SideCodes, side: Side) =>
  Object.fromEntries(
    Object.entries(placeFields(placeAt(codes, side))).map(([name, value]) => [
      `${side}${name[0].toUpperCase()}${name.slice(1)}`,
      value,
    ]),
  )

/** Key by which stock records are combined into one row. */
const keys: Record<'batch' | 'place' | 'material', (record: StockRecord) => string> = {
  // Materials of one delivery can share a batch number, and a batch can be in several warehouses.
  batch: record => [record.materialNo, record.batchNo, record.warehouseCode].join('-'),
  // Batches on one shelf fall into the same row here, while two shelves of a warehouse stay apart.
  place: record => [record.materialNo, record.warehouseCode, record.shelfAreaCode, record.shelfCode].join('-'),
  material: record => record.materialNo,
}

export const stockMoves: Trade = ({ stock, newId, newNumber, keyOf }) => {
  // Newest first, since `save` adds new moves at the front.
  const moves: Move[] = []

  /** Some editions send the places with each line, others with the move. */
  const placesOf = (line: Line, move: Move): SideCodes => (line.outWarehouseCode ? line : move)
  // Finds the records a line may draw from. Without a batch number, all batches of the material
  // qualify. If the places come from the move, `exactRecords` stays empty and everything found at
  // the source is offered.
  function stockOf(line: Line, move: Move) {
    const place = placeAt(placesOf(line, move), 'out')
    const placeRecords = stock
      .at(place)
      .filter(record => record.materialNo === line.itemCode && (!line.batchNo || record.batchNo === line.batchNo))
    // A line with its own place means exactly that place, even if it names no shelf.
    const exactRecords = placeRecords.filter(record => line.outWarehouseCode && isSamePlace(record, place))
    // Any available amount at the exact place decides: with 5 on the floor and 50 on shelves, only
    // the floor records are returned. If the floor has none available, the shelf records are used.
    return exactRecords.some(stock.available) ? exactRecords : placeRecords
  }

  /** Stock parts that each submitted line has moved, by line id. */
  const movedParts = new Map<string, StockRecord[]>()

  /** Reverses submitted lines, before they are changed or deleted. Fails if the goods have left their new place. */
  function reverseLines(move: Move, lines = move.moveDetailList) {
    for (const line of lines) {
      // Lines of a draft were never posted and have no parts, so there is nothing to reverse.
      const parts = movedParts.get(line.id!)
      if (!parts) continue
      const correctedParts = [{ batchNo: line.batchNo ?? '', quantity: Number(line.moveQuantity) }]
      // A correcting line arrived as one part with its own batch and quantity. If 20 were taken
      // and 15 arrived, 15 are taken back from the target and 20 returned to the source.
      const arrivedParts = line.outMoveQuantity === undefined ? parts : correctedParts
      const target = placeAt(placesOf(line, move), 'in')
      // `stock.at` also finds records on shelves below the target, but the goods were put at
      // exactly this place.
      const placeRecords = stock.at(target).filter(record => record.materialNo === line.itemCode && isSamePlace(record, target))
      const ofBatch = (batchNo: string) => placeRecords.filter(record => record.batchNo === batchNo)
      // The serials tell `stock.take` which pieces to take back, as other moves may have brought
      // the same material here.
      const pieces = parts.flatMap(({ serials }) => serials)
      // Earlier parts or lines may already be taken back when one fails, so callers must run this
      // inside `stock.allOrNothing`.
      if (!arrivedParts.every(({ batchNo, quantity }) => stock.take(ofBatch(batchNo), quantity, pieces)))
        return refuse(400, `物料${line.itemCode}移入后已被使用，不能修改`)
      // Each part still holds the place, batch and serials it was taken from, so it serves both as
      // target and as origin.
      for (const part of parts) stock.put(part, part.materialNo, part.batchNo, part.quantity, part)
    }
    // The parts stay in `movedParts`. If a later step refuses the change, the old lines remain
    // with their ids and can still be reversed next time.
    return undefined
  }

  /** Posts a submitted move. `previousMove`: the earlier version of the move, which is reversed first. */
  const postMove = (move: Move, previousMove?: Move) =>
    stock.allOrNothing(() => {
      // Reversing comes first so that the new version can use the goods of the old one: if all 100
      // were moved, a correction to 60 finds stock only after the 100 are back.
      const fault = previousMove && reverseLines(previousMove)
      if (fault) return fault
      for (const line of move.moveDetailList) {
        const arrivingQuantity = Number(line.moveQuantity)
        // Lines are posted in order, so a second line for the same material sees what the first
        // has left.
        const takenParts = stock.take(stockOf(line, move), Number(line.outMoveQuantity ?? arrivingQuantity))
        if (!takenParts) return refuse(400, `物料${line.itemCode}在移出位置的可用库存不足`)
        const target = placeAt(placesOf(line, move), 'in')
        // Copied before the goods are put at the target, so that later stock changes can't alter
        // what a reversal will return.
        movedParts.set(line.id!, structuredClone(takenParts))
        if (line.outMoveQuantity === undefined)
          for (const part of takenParts) stock.put(target, part.materialNo, part.batchNo, part.quantity, part)
        else {
          // Only as many serials arrive as pieces do: of 20 taken with 15 arriving, the first 15
          // serials go on.
          const serials = takenParts.flatMap(part => part.serials).slice(0, arrivingQuantity)
          stock.put(target, line.itemCode, line.batchNo ?? '', arrivingQuantity, { serials })
        }
      }
      return undefined
    })

  // Creates a move, or updates the one with the given number. A draft is just stored, while a
  // submitted one must be posted successfully first.
  function save(body: Omit<Move, 'id' | 'moveNo'> & { moveNo?: string }) {
    const existing = moves.find(({ moveNo }) => moveNo === body.moveNo)
    if (body.moveNo && !existing) return refuse(404, '单据不存在')
    // Another user has submitted the draft meanwhile.
    if (existing?.status === 'confirmed' && body.status === 'newing') return refuse(400, '单据已提交，不能再修改')
    const { id, moveNo } = existing ?? { id: newId('stockMove'), moveNo: newNumber('YD') }
    // `id` and `moveNo` come last, because a new move may be sent with `moveNo` present but
    // undefined.
    const move: Move = { ...existing, ...body, id, moveNo }
    // New ids keep the new lines apart from the old ones, whose parts `postMove` still needs for
    // the reversal. `existing` keeps its old list until posting has succeeded.
    move.moveDetailList = body.moveDetailList.map(line => ({ ...line, id: newId('stockMoveDetail') }))
    const fault = move.status === 'confirmed' && postMove(move, existing)
    if (fault) return fault
    // Updating the object in place keeps the move's position in the list.
    if (existing) Object.assign(existing, move)
    else moves.unshift(move)
    return { moveNo: move.moveNo }
  }

  const moveView = (move: Move) => ({
    ...move,
    ...sideFields(move, 'out'),
    ...sideFields(move, 'in'),
    statusName: statusNames[move.status] ?? move.status,
  })

  /** A line with its stock. If it names no batch or place, the first row that the edition would offer is used. */
  function detail(line: Line, move: Move, user: Person) {
    const material = materialOf(line.itemCode)
    const row = accountOf(user).moves
    // In editions whose rows are places, the line will be sent with the places of its move.
    const [records = []] = groupRecords(stockOf(row === 'place' ? { ...move, ...line } : line, move), keys[row])
    // Only the given place is shown, even if the stock was found on a shelf below it.
    const codes = placesOf(line, move)
    // Later fields win: values of the line replace those of the stock row, so a batch number from
    // stock appears only if the line has no such field.
    return {
      ...(records.length ? stockFields(records) : {}),
      ...unitFields(line.itemCode),
      reserveQuantity: sumOf(records, ({ reserved }) => reserved),
      itemName: material?.modelName,
      itemSpec: material?.modelSpec,
      itemCategory: material?.category,
      ...line,
      ...sideFields(codes, 'out'),
      ...sideFields(codes, 'in'),
    }
  }

  /** Available stock at the source of a move, grouped as in the user's edition. */
  function stockFor(query: SideCodes, user: Person) {
    const key = keys[accountOf(user).moves]
    // All records of a group share one key, so the first is enough to derive the row's id.
    return groupRecords(stock.at(placeAt(query, 'out')), key)
      .map(records => ({ ...stockFields(records), shelfStockId: keyOf('shelfStock', key(records[0])) }))
      .filter(row => row.availableQuantity > 0)
      .map(row => ({ ...row, stockAvailableQuantity: row.availableQuantity }))
  }

  save({
    outFactoryCode: 'F1',
    outWarehouseCode: 'W101',
    inFactoryCode: 'F1',
    inWarehouseCode: 'W103',
    moveDate: timeText(72).slice(0, 10),
    remark: '装配线补料',
    status: 'newing',
    moveDetailList: [{ itemCode: 'M-2001', moveQuantity: 50 }],
  })
  // Saved as `confirmed`, so it is posted at once and needs 20 of M-3002 in area W102-A
  // beforehand.
  save({
    outFactoryCode: 'F1',
    outWarehouseCode: 'W102',
    outShelfAreaCode: 'W102-A',
    inFactoryCode: 'F2',
    inWarehouseCode: 'W202',
    moveDate: timeText(24).slice(0, 10),
    remark: '',
    status: 'confirmed',
    moveDetailList: [{ itemCode: 'M-3002', moveQuantity: 20 }],
  })

  return {
    'stock-move/getStockMoveList': (
      query: MoveQuery & Partial<Record<'moveNo' | `${'start' | 'end'}${'BillDate' | 'Time'}`, string>>,
    ) => {
      // `keyWord` stands in for a missing `moveNo`, and `startTime` for a missing `startBillDate`.
      // An empty string counts as sent and isn't replaced.
      const { keyWord = '', moveNo = keyWord, startTime, startBillDate = startTime, ...page } = query
      const { endTime = '', endBillDate = endTime } = query
      // Picks out names such as `outWarehouseCode`, whichever the request contains. Those with an
      // empty value don't filter.
      const sides = Object.keys(query).filter(name => /^(out|in)\w+Code$/.test(name)) as (keyof SideCodes)[]
      const matchingMoves = moves.filter(
        move =>
          move.moveNo.includes(moveNo) &&
          (!startBillDate || (move.moveDate >= startBillDate && move.moveDate <= endBillDate)) &&
          sides.every(side => !query[side] || query[side] === move[side]),
      )
      return pageOf(matchingMoves.map(moveView), { pageNo: page.pageNo ?? page.currentPage, pageSize: page.pageSize })
    },
    'stock-move/query-stock-move': ({ moveNo }: { moveNo: string }, { user }) => {
      const move = moves.find(entry => entry.moveNo === moveNo)
      return move && { ...moveView(move), moveDetailList: move.moveDetailList.map(line => detail(line, move, user)) }
    },
    'stock-move/cerateStockMoveInfo': save,
    'stock-move/app/cerateStockMoveInfo': save,
    'stock-move/update-stock-move': save,
    'stock-move/delete-stock-move': ({ ids }: { ids: string[] }) => {
      // All or nothing: if one of three ids belongs to a submitted move, only two drafts are found
      // and none is deleted.
      const drafts = moves.filter(({ id, status }) => ids.includes(id) && status === 'newing')
      if (drafts.length < ids.length) return refuse(400, '已提交的单据不能删除')
      drafts.forEach(move => moves.splice(moves.indexOf(move), 1))
    },
    'stock-move/delete-stock-move-detail': ({ detailIds }: { detailIds: string[] }) => {
      // The ids are expected to belong to one move, as only the first move with a match is
      // handled.
      const move = moves.find(({ moveDetailList }) => moveDetailList.some(({ id }) => detailIds.includes(id!)))
      if (!move) return refuse(404, '单据明细不存在')
      const isDeleted = ({ id }: Line) => detailIds.includes(id!)
      // Stock is reversed while the lines are still in the list, so a refusal leaves the move as
      // it was. For a draft this changes nothing.
      const fault = stock.allOrNothing(() => reverseLines(move, move.moveDetailList.filter(isDeleted)))
      if (fault) return fault
      move.moveDetailList = move.moveDetailList.filter(line => !isDeleted(line))
    },
    'stock-move/queryItemByFactory': ({ keyWord = '', barcode, ...query }: MoveQuery, { user }) => {
      // The keyword may be any part of the number, name or specification, but a barcode must equal
      // the material or batch number.
      const rows = stockFor(query, user).filter(
        row =>
          [row.materialNo, row.modelName, row.modelSpec].some(text => text.includes(keyWord)) &&
          (!barcode || [row.materialNo, row.batchNo].includes(barcode)),
      )
      return pageOf(rows, { pageNo: query.currentPage, pageSize: query.pageSize })
    },
    'stock-move/query-shelf-info': ({ code }: { code: string }) => placeWithCode(code),
    'stock-move/release-by-batch-info': (query: Partial<PlaceCodes> & { materialNo: string; batchNo?: string }) => {
      const { materialNo, batchNo, factoryCode, warehouseCode } = query
      for (const record of stock.at({ factoryCode, warehouseCode }))
        if (record.materialNo === materialNo && (!batchNo || record.batchNo === batchNo)) record.reserved = 0
    },
    /** The id of scanned stock differs from that in the list, and there is no `shelfStockId` to compare. */
    'stock-move/app/queryItemInfo': (query: { itemCode?: string; batchNo?: string; outWarehouseCode: string }, { user }) => {
      // A scanned batch number takes precedence over the item code, and the first matching row is
      // used.
      const matchingRow = stockFor(query, user).find(row =>
        query.batchNo ? row.batchNo === query.batchNo : row.materialNo === query.itemCode,
      )
      return matchingRow && { ...matchingRow, id: keyOf('itemInfo', matchingRow.shelfStockId), shelfStockId: undefined }
    },
  }
}
