/*
 * Checks how withProposals fills the open quantities of stock-out lines and how long an earlier
 * proposal survives newer stock figures. A line runs through withProposals and then prepare, whose
 * result holds the quantity and the batches that are compared. The first table starts without an
 * earlier work, while the second passes one result on as the previous work of the next call. Lines
 * are matched by id, so the shared helper gives them the same one.
 */
import { expect, test } from 'vitest'
import type { InventoryService, StockOutWorkLine } from '../service'
import { stockOutOfProposal } from './edition'
import { proposeQuantity, withProposals } from './proposal'

const line = (more: object) => ({ id: '7', materialNo: 'M-1', stockOutQuantity: 9, ...more }) as StockOutWorkLine
const { prepare } = stockOutOfProposal({} as InventoryService)

test.each([
  ['enough stock', 8, '', 5],
  ['too little stock', 3, 0, 3],
  ['no stock', -2, '', 0],
  ['a quantity from before', 8, 2, 2],
])('proposes the remaining quantity of a line with %s', (_, stockQuantity, before, expected) => {
  // Of 9 pieces 4 have left, so 5 remain: a stock of 8 covers them, 3 cuts them to 3, and -2 is
  // raised to 0.
  const work = line({ alreadyStockOutQuantity: 4, stockQuantity, temporaryStorageStockOutQuantity: before })
  const [preparedLine] = withProposals({ stockOutWorkDetailVoList: [work] }).stockOutWorkDetailVoList!.map(prepare)
  expect(preparedLine.temporaryStorageStockOutQuantity).toBe(expected)
  // withProposals has written to a copy, so work still holds its starting quantity here.
  proposeQuantity(work)
  expect(work.temporaryStorageStockOutQuantity).toBe(expected)
})

const inStock = (stockQuantity: number, more = {}) => line({ stockQuantity, ...more })
const batch = (batchNo: string, quantity: number, availableQuantity: number) => ({ batchNo, quantity, availableQuantity })
const inBatches = (...batches: object[]) => line({ stockOutWorkDetailBatchVoList: batches })
const fiveOfP1 = inBatches(batch('P1', 5, 5))

test.each<[string, before: StockOutWorkLine, now: StockOutWorkLine, issuedQuantity: number, batches?: object]>([
  ['more lies there', inStock(5), inStock(9), 5],
  ['less lies there', inStock(5), inStock(4), 5],
  ['something lies there at last', inStock(0), inStock(9), 0],
  ['less of it is still open', inStock(5), inStock(9, { alreadyStockOutQuantity: 6 }), 5],
  [
    'what was kept for it has left',
    inStock(9, { temporaryStorageStockOutQuantity: 4 }),
    inStock(5, { alreadyStockOutQuantity: 4, temporaryStorageStockOutQuantity: '' }),
    0,
  ],
  ['a colleague has kept his quantity', inStock(5), inStock(9, { temporaryStorageStockOutQuantity: '3.000000' }), 3],
  ['it lies in batches by now', inStock(5), inBatches(batch('P1', 8, 8)), 8, { P1: 8 }],
  ['more of its batch lies there', fiveOfP1, inBatches(batch('P1', 9, 9)), 5, { P1: 5 }],
  ['another batch came', fiveOfP1, inBatches(batch('P1', 5, 5), batch('P2', 4, 4)), 5, { P1: 5 }],
  ['its batch does not suffice', fiveOfP1, inBatches(batch('P1', 3, 3), batch('P2', 2, 2)), 5, { P1: 3, P2: 2 }],
  ['an older batch has to leave first', fiveOfP1, inBatches(batch('P0', 9, 9)), 9, { P0: 9 }],
  ['its batch has gone', fiveOfP1, inStock(2), 2],
])('keeps the previous proposal as long as possible when %s', (_, before, now, issuedQuantity, batches = {}) => {
  const firstWork = withProposals({ stockOutWorkDetailVoList: [before] })
  // Each answer is compared with the previous one.
  const secondWork = withProposals({ stockOutWorkDetailVoList: [now] }, firstWork)
  // The same answer comes twice because secondWork must still name the line in proposedFor.
  // Otherwise a proposed 5 would count as a saved quantity that has been issued, and the line
  // would come back without a quantity.
  const [proposal] = withProposals({ stockOutWorkDetailVoList: [now] }, secondWork).stockOutWorkDetailVoList!.map(prepare)
  expect(Number(proposal.temporaryStorageStockOutQuantity)).toBe(issuedQuantity)
  const quantities = proposal.stockOutWorkDetailBatchVoList.map(({ batchNo, quantity }) => [batchNo, quantity])
  expect(Object.fromEntries(quantities)).toEqual(batches)
})
