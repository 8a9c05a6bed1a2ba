import { expect, test } from 'vitest'
import type { InventoryService, SerialNumEntry, StockOutBatchEntry, StockOutWorkLine } from '../service'
import { stockOutOfProposal } from './edition'
import {
  batchEntry,
  buildStockOutWorkRequest,
  exchangeBatch,
  findSame,
  prepareLine,
  proposeQuantity,
  putBatchOnLine,
  serialsToPost,
  serialsToShow,
} from './work'

const line = (more: object) =>
  ({ id: '7', materialNo: 'M-1', warehouseCode: 'W1', shelfModelId: 'S0', ...more }) as StockOutWorkLine

test('a stored batch keeps the stock it was taken from, and one without a number is none', () => {
  const batches = [
    { batchNo: 'P1', quantity: 2, shelfModelId: 'S1', warehouseCode: 'W1', shelfCode: 'A-01' },
    { batchNo: 'P2', quantity: 3 },
    { batchNo: 'P3', quantity: 4, warehouseCode: 'W9' },
    { batchNo: '', quantity: 9 },
  ]
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: batches }))
  expect(findSame(work.stockOutWorkDetailBatchVoList, { batchNo: 'P2', shelfModelId: 'S0' })).toMatchObject({ quantity: 3 })
  const [sent] = buildStockOutWorkRequest({}, [work], 'draft').stockOutWorkDetailCommandList
  expect(
    sent.stockOutWorkBatchCommandList.map(({ batchNo, shelfModelId, shelfCode }) => [batchNo, shelfModelId, shelfCode]),
  ).toEqual([
    ['P1', 'S1', 'A-01'],
    ['P2', 'S0', ''],
    ['P3', undefined, ''],
  ])
  expect(sent.currentQuantity).toBe(9)
})

test('the same batch replaces its quantity; one of the same number elsewhere stands beside it', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: null }))
  const put = (batchNo: string, shelfModelId: string, quantity: number, warehouseCode = 'W1') =>
    putBatchOnLine(work, batchEntry(work, { batchNo, shelfModelId, quantity, warehouseCode }))
  put('P1', 'S1', 0.1)
  put('P1', 'S2', 0.2)
  put('P1', 'S1', 0.4)
  put('P1', '', 0.3, 'W9')
  expect(work.stockOutWorkDetailBatchVoList.map(({ quantity }) => quantity)).toEqual([0.4, 0.2, 0.3])
  expect(work.temporaryStorageStockOutQuantity).toBe(0.9)
})

test('a batch that takes the place of another has its place, but neither its quantity nor its pieces', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 2, shelfModelId: 'S9' }] }))
  const [batch] = work.stockOutWorkDetailBatchVoList
  batch.stockOutSerialTemporaryStorageDomainList = [{ serialNo: 'a' }]
  exchangeBatch(work, batch, { batchNo: 'P2', id: '9', availableQuantity: 5 })
  expect(batch).toMatchObject({ batchNo: 'P2', warehouseCode: 'W1', quantity: '', availableQuantity: 5, id: undefined })
  expect(batch.shelfModelId).toBeUndefined()
  expect(serialsToShow(batch)).toEqual([])
})

test.each([
  ['enough stock', 8, '', 5],
  ['too little stock', 3, 0, 3],
  ['no stock', -2, '', 0],
  ['a quantity from before', 8, 2, 2],
])('proposes what is left of a line with %s', (_, stockQuantity, before, expected) => {
  const work = line({ stockOutQuantity: 9, alreadyStockOutQuantity: 4, stockQuantity, temporaryStorageStockOutQuantity: before })
  proposeQuantity(work)
  expect(work.temporaryStorageStockOutQuantity).toBe(expected)
  const prepared = stockOutOfProposal({} as InventoryService).prepare({ ...work, temporaryStorageStockOutQuantity: before })
  expect(prepared.temporaryStorageStockOutQuantity).toBe(expected)
})

const pieces = (...numbers: string[]): SerialNumEntry[] => numbers.map(serialNo => ({ serialNo }))
test.each<[string, string[] | undefined, string[] | undefined, string[], string[] | undefined]>([
  ['none at all', undefined, undefined, [], undefined],
  ['only held ones', undefined, ['a', 'b'], ['a', 'b'], ['a', 'b']],
  ['only new ones', ['c'], undefined, ['c'], ['c']],
  ['held ones that came back with a new one', ['a', 'c'], ['a', 'b'], ['a', 'c', 'b'], ['c']],
  ['held ones that came back alone', ['a', 'b'], ['a', 'b'], ['a', 'b'], []],
])('shows and sends the pieces of a batch with %s', (_, chosen, held, shown, posted) => {
  const batch = {
    orderNum: 1,
    stockOutSerialTemporaryStorageDomainList: chosen && pieces(...chosen),
    stockOutWorkSerialCommandList: held && pieces(...held),
  } as StockOutBatchEntry
  expect(serialsToShow(batch).map(({ serialNo }) => serialNo)).toEqual(shown)
  expect(serialsToPost(batch)?.map(({ serialNo }) => serialNo)).toEqual(posted)
})
