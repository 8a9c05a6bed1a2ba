import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { pageOf, timeText } from '../../records'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeFields, placeWithCode, type PlaceCodes } from '../../warehouse/places'
import { sumOf } from '../../warehouse/quantities'
import { grouped, isSame, stockFields, type StockRecord } from '../../warehouse/stock'

type Side = 'out' | 'in'
type SideCodes = Partial<Record<`${Side}${'Factory' | 'Warehouse' | 'ShelfArea' | 'Shelf'}Code`, string>>

interface Line extends SideCodes {
  id?: string
  itemCode: string
  batchNo?: string
  inventoryTypeCode?: string
  moveQuantity: number | string
  /** Where stock is corrected as well: what lay there before, of which `moveQuantity` is left. */
  outMoveQuantity?: number | string
}

interface Move extends SideCodes {
  id: string
  moveNo: string
  status: string
  moveDate: string
  remark: string
  consigneeId?: string
  moveDetailList: Line[]
}

interface Question extends SideCodes {
  keyWord?: string
  barcode?: string
  pageNo?: number
  currentPage?: number
  pageSize: number
}

const statusNames: Record<string, string> = { newing: '新建', confirmed: '已提交' }

const placeAt = (codes: SideCodes, side: Side): PlaceCodes => ({
  factoryCode: codes[`${side}FactoryCode`] ?? '',
  warehouseCode: codes[`${side}WarehouseCode`] ?? '',
  shelfAreaCode: codes[`${side}ShelfAreaCode`] ?? '',
  shelfCode: codes[`${side}ShelfCode`] ?? '',
})

/** Codes and names, each with the side before it: "outFactoryCode". */
const sideFields = (codes: SideCodes, side: Side) =>
  Object.fromEntries(
    Object.entries(placeFields(placeAt(codes, side))).map(([name, value]) => [
      `${side}${name[0].toUpperCase()}${name.slice(1)}`,
      value,
    ]),
  )

/** Records with the same key make one row. */
const keys: Record<'batch' | 'place' | 'material', (record: StockRecord) => string> = {
  // What came with one delivery can share a number, and a batch can lie in several warehouses.
  batch: record => [record.materialNo, record.batchNo, record.warehouseCode].join('-'),
  place: record => [record.materialNo, record.warehouseCode, record.shelfAreaCode, record.shelfCode].join('-'),
  material: record => record.materialNo,
}

export const stockMoves: Trade = ({ stock, newId, newNumber, keyOf }) => {
  const moves: Move[] = []

  /** Some editions send the places with each line. */
  const placesOf = (line: Line, move: Move): SideCodes => (line.outWarehouseCode ? line : move)
  function stockOf(line: Line, move: Move) {
    const place = placeAt(placesOf(line, move), 'out')
    const lying = stock
      .at(place)
      .filter(record => record.materialNo === line.itemCode && (!line.batchNo || record.batchNo === line.batchNo))
    // A line with a place of its own stands for what lies just there, also on no shelf.
    const there = lying.filter(record => line.outWarehouseCode && isSame(record, place))
    return there.some(stock.available) ? there : lying
  }

  /** What each submitted line has taken, by the id of the line. */
  const carried = new Map<string, StockRecord[]>()

  /** Brings back what submitted lines have moved, before they are changed or deleted. */
  function bringBack(move: Move, lines = move.moveDetailList) {
    for (const line of lines) {
      const parts = carried.get(line.id!)
      if (!parts) continue
      const corrected = [{ batchNo: line.batchNo ?? '', quantity: Number(line.moveQuantity) }]
      const arrived = line.outMoveQuantity === undefined ? parts : corrected
      const into = placeAt(placesOf(line, move), 'in')
      const lying = stock.at(into).filter(record => record.materialNo === line.itemCode && isSame(record, into))
      const ofBatch = (batchNo: string) => lying.filter(record => record.batchNo === batchNo)
      const pieces = parts.flatMap(({ serials }) => serials)
      if (!arrived.every(({ batchNo, quantity }) => stock.take(ofBatch(batchNo), quantity, pieces)))
        return refuse(400, `物料${line.itemCode}移入后已被使用，不能修改`)
      for (const part of parts) stock.put(part, part.materialNo, part.batchNo, part.quantity, part)
    }
    return undefined
  }

  /** Carries out what was submitted, in place of what was submitted `before`. */
  const carryOut = (move: Move, before?: Move) =>
    stock.allOrNothing(() => {
      const fault = before && bringBack(before)
      if (fault) return fault
      for (const line of move.moveDetailList) {
        const left = Number(line.moveQuantity)
        const taken = stock.take(stockOf(line, move), Number(line.outMoveQuantity ?? left))
        if (!taken) return refuse(400, `物料${line.itemCode}在移出位置的可用库存不足`)
        const into = placeAt(placesOf(line, move), 'in')
        carried.set(line.id!, structuredClone(taken))
        if (line.outMoveQuantity === undefined)
          for (const part of taken) stock.put(into, part.materialNo, part.batchNo, part.quantity, part)
        else {
          const serials = taken.flatMap(part => part.serials).slice(0, left)
          stock.put(into, line.itemCode, line.batchNo ?? '', left, { serials })
        }
      }
      return undefined
    })

  function save(sent: Omit<Move, 'id' | 'moveNo'> & { moveNo?: string }) {
    const known = moves.find(({ moveNo }) => moveNo === sent.moveNo)
    if (sent.moveNo && !known) return refuse(404, '单据不存在')
    // A colleague was faster.
    if (known?.status === 'confirmed' && sent.status === 'newing') return refuse(400, '单据已提交，不能再修改')
    const { id, moveNo } = known ?? { id: newId('stockMove'), moveNo: newNumber('YD') }
    const move: Move = { ...known, ...sent, id, moveNo }
    move.moveDetailList = sent.moveDetailList.map(line => ({ ...line, id: newId('stockMoveDetail') }))
    const fault = move.status === 'confirmed' && carryOut(move, known)
    if (fault) return fault
    if (known) Object.assign(known, move)
    else moves.unshift(move)
    return { moveNo: move.moveNo }
  }

  const shown = (move: Move) => ({
    ...move,
    ...sideFields(move, 'out'),
    ...sideFields(move, 'in'),
    statusName: statusNames[move.status] ?? move.status,
  })

  /** Of a material without a batch or a place, the first that the user's edition would offer. */
  function detail(line: Line, move: Move, user: Person) {
    const material = materialOf(line.itemCode)
    const row = accountOf(user).moves
    // Where a row is what lies at one place, the line will be sent with the places of its move.
    const [records = []] = grouped(stockOf(row === 'place' ? { ...move, ...line } : line, move), keys[row])
    const codes = placesOf(line, move)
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

  /** What lies at the place that a move leaves, as the user's edition puts it together. */
  function stockFor(question: SideCodes, user: Person) {
    const key = keys[accountOf(user).moves]
    return grouped(stock.at(placeAt(question, 'out')), key)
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
      query: Question & Partial<Record<'moveNo' | `${'start' | 'end'}${'BillDate' | 'Time'}`, string>>,
    ) => {
      const { keyWord = '', moveNo = keyWord, startTime, startBillDate = startTime, ...page } = query
      const { endTime = '', endBillDate = endTime } = query
      const sides = Object.keys(query).filter(name => /^(out|in)\w+Code$/.test(name)) as (keyof SideCodes)[]
      const found = moves.filter(
        move =>
          move.moveNo.includes(moveNo) &&
          (!startBillDate || (move.moveDate >= startBillDate && move.moveDate <= endBillDate)) &&
          sides.every(side => !query[side] || query[side] === move[side]),
      )
      return pageOf(found.map(shown), { pageNo: page.pageNo ?? page.currentPage, pageSize: page.pageSize })
    },
    'stock-move/query-stock-move': ({ moveNo }: { moveNo: string }, { user }) => {
      const move = moves.find(entry => entry.moveNo === moveNo)
      return move && { ...shown(move), moveDetailList: move.moveDetailList.map(line => detail(line, move, user)) }
    },
    'stock-move/cerateStockMoveInfo': save,
    'stock-move/app/cerateStockMoveInfo': save,
    'stock-move/update-stock-move': save,
    'stock-move/delete-stock-move': ({ ids }: { ids: string[] }) => {
      const open = moves.filter(({ id, status }) => ids.includes(id) && status === 'newing')
      if (open.length < ids.length) return refuse(400, '已提交的单据不能删除')
      open.forEach(move => moves.splice(moves.indexOf(move), 1))
    },
    'stock-move/delete-stock-move-detail': ({ detailIds }: { detailIds: string[] }) => {
      const move = moves.find(({ moveDetailList }) => moveDetailList.some(({ id }) => detailIds.includes(id!)))
      if (!move) return refuse(404, '单据明细不存在')
      const isDeleted = ({ id }: Line) => detailIds.includes(id!)
      const fault = stock.allOrNothing(() => bringBack(move, move.moveDetailList.filter(isDeleted)))
      if (fault) return fault
      move.moveDetailList = move.moveDetailList.filter(line => !isDeleted(line))
    },
    'stock-move/queryItemByFactory': ({ keyWord = '', barcode, ...question }: Question, { user }) => {
      const rows = stockFor(question, user).filter(
        row =>
          [row.materialNo, row.modelName, row.modelSpec].some(text => text.includes(keyWord)) &&
          (!barcode || [row.materialNo, row.batchNo].includes(barcode)),
      )
      return pageOf(rows, { pageNo: question.currentPage, pageSize: question.pageSize })
    },
    'stock-move/query-shelf-info': ({ code }: { code: string }) => placeWithCode(code),
    'stock-move/release-by-batch-info': (asked: Partial<PlaceCodes> & { materialNo: string; batchNo?: string }) => {
      const { materialNo, batchNo, factoryCode, warehouseCode } = asked
      for (const record of stock.at({ factoryCode, warehouseCode }))
        if (record.materialNo === materialNo && (!batchNo || record.batchNo === batchNo)) record.reserved = 0
    },
    /** Scanned stock has the id of its record, and no key to compare it with what was chosen. */
    'stock-move/app/queryItemInfo': (asked: { itemCode?: string; batchNo?: string; outWarehouseCode: string }, { user }) => {
      const found = stockFor(asked, user).find(row =>
        asked.batchNo ? row.batchNo === asked.batchNo : row.materialNo === asked.itemCode,
      )
      return found && { ...found, id: keyOf('itemInfo', found.shelfStockId), shelfStockId: undefined }
    },
  }
}
