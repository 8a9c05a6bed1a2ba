import { expect, test } from 'vitest'
import type { SerialNumEntry, StockOutBatchEntry, StockOutWorkLine } from '../service'
import {
  batchEntry,
  batchesByStock,
  buildStockOutWorkRequest,
  exchangeBatch,
  identify,
  keepNames,
  prepareLine,
  putBatchOnLine,
  serialsToPost,
  serialsToShow,
  takeSerials,
  takeTicked,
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
  expect(identify(work.stockOutWorkDetailBatchVoList, { batchNo: 'P2', shelfModelId: 'S0' })).toMatchObject({ quantity: 3 })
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

test('a batch that was kept without its stock record is the same one when it is scanned, ticked or has its pieces linked', () => {
  const inStock = [
    { batchNo: 'P1', shelfModelId: '91', availableQuantity: 20 },
    { batchNo: 'P2', shelfModelId: '92', availableQuantity: 20 },
  ]
  const kept = (...quantities: number[]) => {
    const batches = quantities.map((quantity, at) => ({ batchNo: `P${at + 1}`, quantity }))
    return prepareLine(line({ shelfModelId: '55', stockOutWorkDetailBatchVoList: batches }))
  }
  const sent = (work: StockOutWorkLine) => {
    const [{ currentQuantity, ...lists }] = buildStockOutWorkRequest({}, [work], 'draft').stockOutWorkDetailCommandList
    expect(JSON.stringify(lists)).not.toContain('OfLine')
    return [currentQuantity, ...lists.stockOutWorkBatchCommandList.map(batch => [batch.shelfModelId, batch.quantity])]
  }

  const scanned = kept(10, 5.5)
  expect(sent(scanned)).toEqual([15.5, ['55', 10], ['55', 5.5]])
  putBatchOnLine(scanned, batchEntry(scanned, { ...inStock[0], quantity: 12 }))
  putBatchOnLine(scanned, batchEntry(scanned, { ...inStock[1], quantity: 6 }))
  expect(sent(scanned)).toEqual([18, ['91', 12], ['92', 6]])

  const ticked = kept(2)
  const [batch] = ticked.stockOutWorkDetailBatchVoList
  expect(batchesByStock(inStock, [batch]).get(inStock[0])).toBe(batch)
  const { orderNum } = batch
  takeTicked(ticked, ticked, [
    { ...inStock[0], stockOutQuantity: 2, orderNum },
    { ...inStock[1], stockOutQuantity: 1 },
  ])
  expect(sent(ticked)).toEqual([3, ['91', 2], ['92', 1]])

  const linked = kept(2)
  takeSerials(linked.stockOutWorkDetailBatchVoList[0], [{ serialNo: 'a', shelfModelId: '91' }])
  expect(sent(linked)).toEqual([2, ['91', 2]])
  // It comes anew as it came before, also one that was only scanned here when it was kept.
  const added = kept()
  putBatchOnLine(added, batchEntry(added, { ...inStock[0], warehouseCode: 'W1', shelfCode: 'B1', quantity: 8 }))
  for (const shown of [scanned, linked, added]) {
    const [now] = keepNames(kept(8), [shown]).stockOutWorkDetailBatchVoList
    const [before] = shown.stockOutWorkDetailBatchVoList
    expect(now).toMatchObject({ orderNum: before.orderNum, shelfModelId: '91' })
  }
})

test('a kept batch that does not say its shelf leaves the one that was scanned beside it its own', () => {
  const inStock = ['92', '91'].map(shelfModelId => ({ batchNo: 'P1', shelfModelId, availableQuantity: 5 }))
  const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
    line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 4 }] }),
  )
  batches.push(batchEntry({}, { batchNo: 'P1', shelfModelId: '92', quantity: 2 }))
  const taken = batchesByStock(inStock, batches)
  expect(inStock.map(stock => taken.get(stock)?.quantity)).toEqual([2, 4])
  // Its next box is its own, too.
  expect(identify(batches, inStock[0])).toBe(batches[1])
})

test('of one number on two shelves, what was kept is taken from where there is enough, and leaves beside what is scanned', () => {
  const inStock = [30, 1200].map(availableQuantity => ({
    batchNo: 'P1',
    shelfModelId: `${availableQuantity}`,
    availableQuantity,
  }))
  const kept = (...quantities: number[]) => {
    const batches = quantities.map(quantity => ({ batchNo: 'P1', quantity }))
    // The line names the shelf that its document proposes.
    return prepareLine(line({ shelfModelId: '30', stockOutWorkDetailBatchVoList: batches }))
  }
  const takenFrom = (batches: StockOutBatchEntry[]) => inStock.map(stock => batchesByStock(inStock, batches).get(stock)?.quantity)
  expect(takenFrom(kept(100, 20).stockOutWorkDetailBatchVoList)).toEqual([20, 100])
  expect(takenFrom(kept(100).stockOutWorkDetailBatchVoList)).toEqual([undefined, 100])
  // Where both have enough, they were kept in the order of the list.
  expect(takenFrom(kept(20, 30).stockOutWorkDetailBatchVoList)).toEqual([20, 30])

  const work = kept(100)
  putBatchOnLine(work, batchEntry(work, { ...inStock[0], quantity: 25 }), [inStock[1]])
  expect(work.stockOutWorkDetailBatchVoList).toMatchObject([
    { quantity: 100, shelfModelId: '1200' },
    { quantity: 25, shelfModelId: '30' },
  ])
  // Another 10 would be more than lies there.
  const { stockOutWorkDetailBatchVoList: batches } = kept(25)
  expect(identify(batches, inStock[0], [inStock[1]], 10)).toBeUndefined()
  expect(batches).toMatchObject([{ quantity: 25, shelfModelId: '1200' }])
})

test.each([
  ['the shelf where there is enough, also where the line names another one', [49, 7], { quantity: 47 }],
  [
    'the shelf that it says, also where the line names another one',
    [50, 50],
    { quantity: 8, shelfCode: 'A-01', warehouseCode: 'W1' },
  ],
])('a kept batch is taken from %s', (_, [here, there], kept) => {
  const at = (shelfModelId: string, shelfCode: string, availableQuantity: number) => {
    return { batchNo: 'P1', warehouseCode: 'W1', shelfModelId, shelfCode, availableQuantity }
  }
  const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
    line({ shelfModelId: '92', stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', ...kept }] }),
  )
  expect(identify(batches, at('91', 'A-01', here), [at('92', 'B-01', there)], 5)).toMatchObject({ shelfModelId: '91' })
})

test('a kept batch that is scanned again is limited by what lies there, unless the service has taken it off', () => {
  const scan = (availableQuantity: number, box: number) => {
    const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
      line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 12 }] }),
    )
    return identify(batches, { batchNo: 'P1', shelfModelId: '91', availableQuantity }, [], box)
  }
  expect(scan(12, 12)).toMatchObject({ quantity: 12, shelfModelId: '91', availableQuantity: 12 })
  expect(scan(2, 2)).toBeUndefined()
})

test('each batch keeps its name when the line comes anew, in whatever order', () => {
  const stored = (...batches: object[]) => prepareLine(line({ stockOutWorkDetailBatchVoList: batches }))
  const at = (shelfModelId: string | number, more = {}) => ({ batchNo: 'P1', quantity: 1, shelfModelId, ...more })
  const names = ({ stockOutWorkDetailBatchVoList: batches }: StockOutWorkLine) => batches.map(({ orderNum }) => orderNum)
  const shown = stored(at('1'), at('2'), at('2'))
  const [one, two, three] = names(shown)
  const now = keepNames(stored(at(2, { availableQuantity: 5 }), at(3), at(1), at(2)), [line({ id: '8' }), shown])
  expect(names(now)).toEqual([two, expect.any(Number), one, three])
  expect(new Set(names(now)).size).toBe(4)
})

test('of two batches that do not say their shelves, the one that stays keeps its name, also after a lost answer', () => {
  const stored = (...quantities: number[]) =>
    prepareLine(line({ stockOutWorkDetailBatchVoList: quantities.map(quantity => ({ batchNo: 'P1', quantity })) }))
  const before = stored(122, 2)
  const [, left] = before.stockOutWorkDetailBatchVoList
  const shown = { ...before, stockOutWorkDetailBatchVoList: [{ ...left, quantity: 5 }] }
  const nameOf = (...quantities: number[]) =>
    keepNames(stored(...quantities), [shown], [before])
      .stockOutWorkDetailBatchVoList.map(({ orderNum }) => orderNum)
      .pop()
  expect([nameOf(5), nameOf(122, 3)]).toEqual([left.orderNum, left.orderNum])
})

test('the same batch replaces its quantity; one of the same number elsewhere stands beside it', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: null }))
  const put = (batchNo: string, shelfModelId: string, quantity: number, warehouseCode = 'W1') =>
    putBatchOnLine(work, batchEntry(work, { batchNo, shelfModelId, quantity, warehouseCode, availableQuantity: quantity * 10 }))
  put('P1', 'S1', 0.1)
  put('P1', 'S2', 0.2)
  put('P1', 'S1', 0.4)
  put('P1', '', 0.3, 'W9')
  expect(work.stockOutWorkDetailBatchVoList).toMatchObject([
    { quantity: 0.4, availableQuantity: 4 },
    { quantity: 0.2 },
    { quantity: 0.3 },
  ])
  expect(work.temporaryStorageStockOutQuantity).toBe(0.9)
})

test('batches that are ticked again stay as they are, with their pieces as long as these fit', () => {
  const held = [{ serialNo: 'a', quantity: 1 }]
  const stored = [
    { batchNo: 'P2', quantity: '2.000000', shelfModelId: '902', stockOutWorkSerialCommandList: held },
    { batchNo: 'P1', quantity: 1, shelfModelId: '901', checkoutResult: '1' },
  ]
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: stored }))
  const [second, first] = work.stockOutWorkDetailBatchVoList
  takeSerials(second, structuredClone(held))
  const before = structuredClone(work)
  // The list has them in its own order, and other ids.
  const tick = (batchNo: string, id: number, stockOutQuantity: number | string, orderNum?: number) => ({
    batchNo,
    shelfModelId: id as never,
    stockOutQuantity,
    orderNum,
  })
  takeTicked(work, work, [tick('P1', 901, '1', first.orderNum), tick('P2', 902, 2, second.orderNum)])
  expect(work).toEqual(before)

  second.stockOutSerialTemporaryStorageDomainList = [{ serialNo: 'b', quantity: 1 }]
  const shown = () => work.stockOutWorkDetailBatchVoList.map(batch => [batch.quantity, serialsToShow(batch).length])
  takeTicked(work, work, [tick('P2', 902, '3', second.orderNum), tick('P3', 903, 1)])
  expect(shown()).toEqual([
    [3, 2],
    [1, 0],
  ])
  takeTicked(work, work, [tick('P2', 902, '1', second.orderNum)])
  expect(shown()).toEqual([[1, 0]])
})

test('a batch that takes the place of another has its place, but neither its quantity nor its pieces', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 2, shelfModelId: 'S9' }] }))
  const [batch] = work.stockOutWorkDetailBatchVoList
  batch.stockOutSerialTemporaryStorageDomainList = [{ serialNo: 'a' }]
  const { orderNum } = batch
  exchangeBatch(work, batch, { batchNo: 'P2', id: '9', availableQuantity: 5 })
  // What comes anew of the one before is not meant for it.
  expect(batch.orderNum).not.toBe(orderNum)
  expect(batch).toMatchObject({ batchNo: 'P2', warehouseCode: 'W1', quantity: '', availableQuantity: 5, id: undefined })
  expect(batch.shelfModelId).toBeUndefined()
  expect(serialsToShow(batch)).toEqual([])
})

const pieces = (...numbers: string[]): SerialNumEntry[] => numbers.map(serialNo => ({ serialNo }))
test.each<[string, string[] | null | undefined, string[] | undefined, string[], string[] | undefined]>([
  ['none at all', undefined, undefined, [], undefined],
  ['only held ones', null, ['a', 'b'], ['a', 'b'], ['a', 'b']],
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
