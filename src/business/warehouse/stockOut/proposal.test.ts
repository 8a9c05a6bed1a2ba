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
])('proposes what is left of a line with %s', (_, stockQuantity, before, expected) => {
  const work = line({ alreadyStockOutQuantity: 4, stockQuantity, temporaryStorageStockOutQuantity: before })
  const [prepared] = withProposals({ stockOutWorkDetailVoList: [work] }).stockOutWorkDetailVoList!.map(prepare)
  expect(prepared.temporaryStorageStockOutQuantity).toBe(expected)
  proposeQuantity(work)
  expect(work.temporaryStorageStockOutQuantity).toBe(expected)
})

const lies = (stockQuantity: number, more = {}) => line({ stockQuantity, ...more })
const batch = (batchNo: string, quantity: number, availableQuantity: number) => ({ batchNo, quantity, availableQuantity })
const inBatches = (...batches: object[]) => line({ stockOutWorkDetailBatchVoList: batches })
const five = inBatches(batch('P1', 5, 5))

test.each<[string, before: StockOutWorkLine, now: StockOutWorkLine, leaving: number, batches?: object]>([
  ['more lies there', lies(5), lies(9), 5],
  ['less lies there', lies(5), lies(4), 5],
  ['something lies there at last', lies(0), lies(9), 0],
  ['less of it is still open', lies(5), lies(9, { alreadyStockOutQuantity: 6 }), 5],
  [
    'what was kept for it has left',
    lies(9, { temporaryStorageStockOutQuantity: 4 }),
    lies(5, { alreadyStockOutQuantity: 4, temporaryStorageStockOutQuantity: '' }),
    0,
  ],
  ['a colleague has kept his quantity', lies(5), lies(9, { temporaryStorageStockOutQuantity: '3.000000' }), 3],
  ['it lies in batches by now', lies(5), inBatches(batch('P1', 8, 8)), 8, { P1: 8 }],
  ['more of its batch lies there', five, inBatches(batch('P1', 9, 9)), 5, { P1: 5 }],
  ['another batch came', five, inBatches(batch('P1', 5, 5), batch('P2', 4, 4)), 5, { P1: 5 }],
  ['its batch does not suffice', five, inBatches(batch('P1', 3, 3), batch('P2', 2, 2)), 5, { P1: 3, P2: 2 }],
  ['an older batch has to leave first', five, inBatches(batch('P0', 9, 9)), 9, { P0: 9 }],
  ['its batch has gone', five, lies(2), 2],
])('what was proposed stays as long as it can when %s', (_, before, now, leaving, batches = {}) => {
  const shown = withProposals({ stockOutWorkDetailVoList: [before] })
  // Each answer is compared with the one before it.
  const again = withProposals({ stockOutWorkDetailVoList: [now] }, shown)
  const [found] = withProposals({ stockOutWorkDetailVoList: [now] }, again).stockOutWorkDetailVoList!.map(prepare)
  expect(Number(found.temporaryStorageStockOutQuantity)).toBe(leaving)
  const taken = found.stockOutWorkDetailBatchVoList.map(({ batchNo, quantity }) => [batchNo, quantity])
  expect(Object.fromEntries(taken)).toEqual(batches)
})
