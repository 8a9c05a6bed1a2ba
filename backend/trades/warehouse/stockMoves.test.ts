import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

const floor = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }

test('what lies on no shelf is moved from there, not from the shelves beside it', () => {
  const { ask, factory } = asUser('lumbrisk')
  const { stock } = factory
  const onShelves = () => stock.at(floor).filter(({ shelfCode }) => shelfCode)
  stock.put(floor, 'M-2001', 'DH1', 100)
  const before = structuredClone(onShelves())
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W103' }
  const moveDetailList = [{ ...places, itemCode: 'M-2001', moveQuantity: 100 }]
  expect(ask('stock-move/cerateStockMoveInfo', { status: 'confirmed', moveDetailList })).toHaveProperty('moveNo')
  expect(onShelves()).toEqual(before)
})

test('of goods that came under one number, each material is moved by itself', () => {
  const { ask, factory } = asUser('quondel')
  factory.stock.put(floor, 'M-2001', 'DH1', 280)
  factory.stock.put(floor, 'M-2004', 'DH1', 3)
  const { list } = ask<{ list: object[] }>('stock-move/queryItemByFactory', { barcode: 'DH1', pageSize: 5 })
  expect(list).toMatchObject([
    { materialNo: 'M-2001', availableQuantity: 280 },
    { materialNo: 'M-2004', availableQuantity: 3 },
  ])
})
