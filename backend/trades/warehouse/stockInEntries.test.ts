/*
 * Checks that the second quantity of a line is the sum of what was typed for each shelf, by
 * storing one entry with two shelves and reading the pending work back.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('entered boxes are summed as entered, even if they are not full', () => {
  const { ask, factory } = asUser('vantrel')
  // The first line must request 40, so that two shelves of 20 fit exactly.
  const { id, lines } = factory.receipts.receipts.find(({ lines: [{ requestedQuantity }] }) => requestedQuantity === 40)!
  const shelf = (area: string, row: string, auxiliaryQuantity: number) => {
    const shelfAreaCode = `W102-${area}`
    return { shelfAreaCode, shelfCode: `${shelfAreaCode}-${row}`, quantity: 20, auxiliaryQuantity }
  }
  ask('stock-in-app/insertPendingData', {
    stockId: id,
    stockDetailId: lines[0].id,
    batchNo: 'A-1',
    factoryCode: 'F1',
    warehouseCode: 'W102',
    shelfInfoList: [shelf('A', '01', 2), shelf('B', '02', 3)],
  })
  // 20 + 20 gives 40, and 2 + 3 boxes give 5.
  const expectedLine = { currentQuantity: 40, auxiliaryCurrentQuantity: 5 }
  expect(ask('stock-in-app/getStockInPendingWork', { id })).toMatchObject([expectedLine])
})
