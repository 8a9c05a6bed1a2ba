/*
 * Sends stock move requests through `ask` and checks their effect on the stock records held by the
 * same user's `factory`. Tests add goods with `stock.put`, then submit, correct or delete moves
 * and compare quantities, rows or serials. Records are changed in place, so starting values are
 * copied before the first request that could alter them.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

interface Row {
  materialNo: string
  batchNo: string
  warehouseCode: string
  availableQuantity: number
}

/**
 * Blank shelf codes mean goods that stand in the warehouse itself, outside its shelves.
 */
const floor = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }

test('a move from a warehouse without a shelf takes nothing from its shelves', () => {
  const { ask, factory } = asUser('lumbrisk')
  const { stock } = factory
  const onShelves = () => stock.at(floor).filter(({ shelfCode }) => shelfCode)
  stock.put(floor, 'M-2001', 'DH1', 100)
  // A deep copy is needed, because the records themselves change when a move is posted.
  const before = structuredClone(onShelves())
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W103' }
  // The line carries its own places, so the 100 pieces on the floor are used before shelf stock is
  // considered.
  const moveDetailList = [{ ...places, itemCode: 'M-2001', moveQuantity: 100 }]
  expect(ask('stock-move/cerateStockMoveInfo', { status: 'confirmed', moveDetailList })).toHaveProperty('moveNo')
  expect(onShelves()).toEqual(before)
})

test('the initial draft can move its available quantity, even after more stock has arrived', () => {
  const { ask, factory } = asUser('vantrel')
  factory.stock.put(floor, 'M-2001', 'DH1', 100)
  // New moves go to the front of the list, so of the two initial moves the submitted one has index
  // 0 and the draft index 1.
  const { moveNo } = ask<{ list: { moveNo: string }[] }>('stock-move/getStockMoveList', { pageNo: 1, pageSize: 5 }).list[1]
  const draft = ask<{ moveDetailList: Row[] }>('stock-move/query-stock-move', { moveNo })
  // With a blank batch number the line can draw on any batch of the material at its place.
  const moveDetailList = draft.moveDetailList.map(line => ({ ...line, batchNo: '', moveQuantity: line.availableQuantity }))
  expect(ask('stock-move/update-stock-move', { ...draft, moveDetailList, status: 'confirmed' })).toHaveProperty('moveNo')
})

test('rows of a batch number are separate for each material and warehouse', () => {
  const { ask, factory } = asUser('bremoth')
  factory.stock.put(floor, 'M-2001', 'P26120001', 200)
  // No source codes are sent, so the rows cover several warehouses.
  const { list } = ask<{ list: Row[] }>('stock-move/queryItemByFactory', { currentPage: 1, pageSize: 50 })
  const rows = list.filter(({ batchNo }) => batchNo === 'P26120001')
  expect(rows.map(row => [row.materialNo, row.warehouseCode, row.availableQuantity])).toEqual([
    ['M-1001', 'W101', 175.5],
    ['M-1001', 'W103', 36],
    ['M-2001', 'W101', 200],
  ])
})

test('stock is adjusted when a submitted move is corrected or one of its lines is deleted', () => {
  const { ask, factory } = asUser('arvelin')
  // Records with quantity 0 are left out, so one emptied by a reversal doesn't count as a
  // difference.
  const quantities = () => factory.stock.records.filter(({ quantity }) => quantity).map(({ id, quantity }) => [id, quantity])
  const before = quantities()
  const lineSideWarehouse = { factoryCode: 'F1', warehouseCode: 'W103' }
  const arrivedQuantity = () => factory.stock.at(lineSideWarehouse).find(({ materialNo }) => materialNo === 'M-2001')?.quantity
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W103' }
  const move = (moveQuantity: number) => ({
    ...places,
    status: 'confirmed',
    moveDetailList: [{ itemCode: 'M-2001', moveQuantity }],
  })
  const { moveNo } = ask<{ moveNo: string }>('stock-move/app/cerateStockMoveInfo', move(100))
  // The correction first brings back the 100 and then moves 60, so 60 have arrived, not 160.
  ask('stock-move/update-stock-move', { ...move(60), moveNo })
  expect(arrivedQuantity()).toBe(60)
  // Saving gives the lines new ids, so they must be queried after the last update.
  const { moveDetailList } = ask<{ moveDetailList: { id: string }[] }>('stock-move/query-stock-move', { moveNo })
  ask('stock-move/delete-stock-move-detail', { detailIds: moveDetailList.map(({ id }) => id) })
  expect(quantities()).toEqual(before)
})

test('a draft that corrects stock changes nothing until it is submitted', () => {
  const { ask, factory } = asUser('vantrel')
  const { materialNo: itemCode, batchNo, quantity, ...codes } = factory.stock.records[0]
  const at = (side: string) => ({
    [`${side}FactoryCode`]: codes.factoryCode,
    [`${side}WarehouseCode`]: codes.warehouseCode,
    [`${side}ShelfAreaCode`]: codes.shelfAreaCode,
    [`${side}ShelfCode`]: codes.shelfCode,
  })
  // Source and target are the same place: 20 are taken and 15 arrive, which lowers the stock by 5.
  const line = { ...at('out'), ...at('in'), itemCode, batchNo, outMoveQuantity: 20, moveQuantity: 15 }
  const { moveNo } = ask<{ moveNo: string }>('stock-move/cerateStockMoveInfo', { status: 'newing', moveDetailList: [line] })
  ask('stock-move/update-stock-move', { moveNo, status: 'confirmed', moveDetailList: [line] })
  expect(factory.stock.records[0].quantity).toBe(quantity - 5)
  // Another user still has the draft open.
  ask('stock-move/update-stock-move', { moveNo, status: 'newing', moveDetailList: [line] })
  // Submitting again first undoes the earlier posting: 15 are taken back and 20 returned, then 20
  // are taken and 15 arrive. The difference stays 5 and doesn't grow to 10.
  ask('stock-move/update-stock-move', { moveNo, status: 'confirmed', moveDetailList: [line] })
  expect(factory.stock.records[0].quantity).toBe(quantity - 5)
})

test('correcting a move returns the pieces that it had moved, not others at the same place', () => {
  const { ask, factory } = asUser('lumbrisk')
  const shelf = factory.stock.records.find(({ materialNo }) => materialNo === 'M-2003')!
  const before = shelf.quantity
  const places = {
    outFactoryCode: 'F1',
    outWarehouseCode: 'W101',
    outShelfAreaCode: shelf.shelfAreaCode,
    outShelfCode: shelf.shelfCode,
    inFactoryCode: 'F1',
    inWarehouseCode: 'W101',
  }
  const move = (moveQuantity: number, moveNo?: string) =>
    ask<{ moveNo: string }>('stock-move/cerateStockMoveInfo', {
      moveNo,
      status: 'confirmed',
      moveDetailList: [{ ...places, itemCode: 'M-2003', moveQuantity }],
    })
  // This piece reaches the same floor place as the two of the next move, so correcting that move
  // has to pick its own pieces by serial.
  move(1)
  const { moveNo } = move(2)
  move(1, moveNo)
  // One piece is still moved by each of the two moves, hence 2 fewer than before.
  expect(shelf.quantity).toBe(before - 2)
  // Returning a wrong piece would leave one serial in two records, which makes the set smaller
  // than the list.
  const pieces = factory.stock.records.flatMap(({ serials }) => serials)
  expect(new Set(pieces).size).toBe(pieces.length)
})
