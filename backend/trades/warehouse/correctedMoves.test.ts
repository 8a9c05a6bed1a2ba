/*
 * Checks that correcting a confirmed move replaces its effect on the stock, and that deleting its
 * lines undoes it. The steps build on each other: the number from the creation is used for the
 * correction, and the queried line ids for the deletion.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('the stock follows a submitted move that is corrected, and one whose line is deleted', () => {
  const { ask, factory } = asUser('arvelin')
  // Records at zero are left out, so an emptied record left behind by the move does not count as a
  // difference.
  const quantities = () => factory.stock.records.filter(({ quantity }) => quantity).map(({ id, quantity }) => [id, quantity])
  const before = quantities()
  const beside = { factoryCode: 'F1', warehouseCode: 'W103' }
  const arrived = () => factory.stock.at(beside).find(({ materialNo }) => materialNo === 'M-2001')?.quantity
  const places = { outFactoryCode: 'F1', outWarehouseCode: 'W101', inFactoryCode: 'F1', inWarehouseCode: 'W103' }
  const move = (moveQuantity: number) => ({
    ...places,
    status: 'confirmed',
    moveDetailList: [{ itemCode: 'M-2001', moveQuantity }],
  })
  const { moveNo } = ask<{ moveNo: string }>('stock-move/app/cerateStockMoveInfo', move(100))
  ask('stock-move/update-stock-move', { ...move(60), moveNo })
  // Adding the correction to the first move would give 160 here.
  expect(arrived()).toBe(60)
  const { moveDetailList } = ask<{ moveDetailList: { id: string }[] }>('stock-move/query-stock-move', { moveNo })
  ask('stock-move/delete-stock-move-detail', { detailIds: moveDetailList.map(({ id }) => id) })
  expect(quantities()).toEqual(before)
})
