/*
 * Checks how batches are matched, changed and turned into a request by `./work`. Most cases build
 * a line with `prepareLine`, then scan, select, replace or reload batches, and compare the line or
 * the request made from it. The recurring difficulty is a saved batch without a stock record,
 * which has to be recognized by number, place and quantity. Calls within a test depend on their
 * order, because `findBatchOfStock` and the functions built on it write the records they find into
 * the batches. Tests share no data, since the helpers create new objects on each call.
 */
import { expect, test } from 'vitest'
import type { SerialNumEntry, StockOutBatchEntry, StockOutWorkLine } from '../service'
import {
  applySelectedBatches,
  applySelectedSerials,
  batchEntry,
  batchesByStock,
  buildStockOutWorkRequest,
  findBatchOfStock,
  keepOrderNums,
  prepareLine,
  putBatchOnLine,
  replaceBatch,
  serialsToPost,
  serialsToShow,
} from './work'

/**
 * The default line lies in W1 and names the stock record S0. `more` overrides these values, and
 * the cast allows a test to leave out fields it does not need.
 */
const line = (more: object) =>
  ({ id: '7', materialNo: 'M-1', warehouseCode: 'W1', shelfModelId: 'S0', ...more }) as StockOutWorkLine

test('a saved batch keeps its stock record, and batches without a number are dropped', () => {
  // P1 has a record of its own. P2 names no place and so takes that of the line, while P3 lies in
  // W9, where the line's record S0 does not apply.
  const batches = [
    { batchNo: 'P1', quantity: 2, shelfModelId: 'S1', warehouseCode: 'W1', shelfCode: 'A-01' },
    { batchNo: 'P2', quantity: 3 },
    { batchNo: 'P3', quantity: 4, warehouseCode: 'W9' },
    { batchNo: '', quantity: 9 },
  ]
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: batches }))
  // The call also writes S0 into P2, so the request below sends the record found here and does not
  // need the fallback of the line.
  expect(findBatchOfStock(work.stockOutWorkDetailBatchVoList, { batchNo: 'P2', shelfModelId: 'S0' })).toMatchObject({
    quantity: 3,
  })
  const [sentLine] = buildStockOutWorkRequest({}, [work], 'draft').stockOutWorkDetailCommandList
  expect(
    sentLine.stockOutWorkBatchCommandList.map(({ batchNo, shelfModelId, shelfCode }) => [batchNo, shelfModelId, shelfCode]),
  ).toEqual([
    ['P1', 'S1', 'A-01'],
    ['P2', 'S0', ''],
    ['P3', undefined, ''],
  ])
  // 2 + 3 + 4 = 9. The batch without a number also has 9, but it was dropped before the total was
  // made.
  expect(sentLine.currentQuantity).toBe(9)
})

test('a saved batch without a stock record is recognized when it is scanned, selected or linked with pieces', () => {
  const inStock = [
    { batchNo: 'P1', shelfModelId: '91', availableQuantity: 20 },
    { batchNo: 'P2', shelfModelId: '92', availableQuantity: 20 },
  ]
  // Creates saved batches P1, P2 and so on without stock records. The line's record 55 is not in
  // `inStock`, which shows whether a batch still uses the fallback.
  const savedLine = (...quantities: number[]) => {
    const batches = quantities.map((quantity, at) => ({ batchNo: `P${at + 1}`, quantity }))
    return prepareLine(line({ shelfModelId: '55', stockOutWorkDetailBatchVoList: batches }))
  }
  const sentLine = (work: StockOutWorkLine) => {
    const [{ currentQuantity, ...lists }] = buildStockOutWorkRequest({}, [work], 'draft').stockOutWorkDetailCommandList
    // `shelfModelIdOfLine` is a note for the form only and must not reach the service in either
    // batch list.
    expect(JSON.stringify(lists)).not.toContain('OfLine')
    return [currentQuantity, ...lists.stockOutWorkBatchCommandList.map(batch => [batch.shelfModelId, batch.quantity])]
  }

  const scannedLine = savedLine(10, 5.5)
  // Before the first scan both batches fall back to the line's record 55, and the total is 10 +
  // 5.5.
  expect(sentLine(scannedLine)).toEqual([15.5, ['55', 10], ['55', 5.5]])
  // The scanned 12 replaces the saved 10 instead of adding to it, and record 91 takes precedence
  // over the fallback. With 6 for P2 the total becomes 18.
  putBatchOnLine(scannedLine, batchEntry(scannedLine, { ...inStock[0], quantity: 12 }))
  putBatchOnLine(scannedLine, batchEntry(scannedLine, { ...inStock[1], quantity: 6 }))
  expect(sentLine(scannedLine)).toEqual([18, ['91', 12], ['92', 6]])

  const selectedLine = savedLine(2)
  const [batch] = selectedLine.stockOutWorkDetailBatchVoList
  // `batchesByStock` only pairs: it returns the batch object itself and leaves its stock record
  // unset.
  expect(batchesByStock(inStock, [batch]).get(inStock[0])).toBe(batch)
  const { orderNum } = batch
  applySelectedBatches(selectedLine, selectedLine, [
    { ...inStock[0], stockOutQuantity: 2, orderNum },
    { ...inStock[1], stockOutQuantity: 1 },
  ])
  expect(sentLine(selectedLine)).toEqual([3, ['91', 2], ['92', 1]])

  const linkedLine = savedLine(2)
  // The batch has no record yet, so it takes that of its piece. Its quantity stays 2, although
  // only one piece is linked.
  applySelectedSerials(linkedLine.stockOutWorkDetailBatchVoList[0], [{ serialNo: 'a', shelfModelId: '91' }])
  expect(sentLine(linkedLine)).toEqual([2, ['91', 2]])
  // A reload keeps the stock record, also for a batch that was added by scanning.
  const addedLine = savedLine()
  putBatchOnLine(addedLine, batchEntry(addedLine, { ...inStock[0], warehouseCode: 'W1', shelfCode: 'B1', quantity: 8 }))
  // No loaded lines are passed, so each form batch counts as added. The reloaded 8 equals only the
  // quantity of `addedLine`; the batches with 12 and 2 are paired by their order in the list, the
  // last resort of `matchStock`.
  for (const formLine of [scannedLine, linkedLine, addedLine]) {
    const [reloadedBatch] = keepOrderNums(savedLine(8), [formLine]).stockOutWorkDetailBatchVoList
    const [formBatch] = formLine.stockOutWorkDetailBatchVoList
    expect(reloadedBatch).toMatchObject({ orderNum: formBatch.orderNum, shelfModelId: '91' })
  }
})

test('a saved batch without a shelf does not take the stock of a scanned one', () => {
  const inStock = ['92', '91'].map(shelfModelId => ({ batchNo: 'P1', shelfModelId, availableQuantity: 5 }))
  const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
    line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 4 }] }),
  )
  batches.push(batchEntry({}, { batchNo: 'P1', shelfModelId: '92', quantity: 2 }))
  const batchByStock = batchesByStock(inStock, batches)
  // The equal record 92 is matched first and goes to the scanned 2. The saved 4 are left with 91,
  // where 5 are enough.
  expect(inStock.map(stock => batchByStock.get(stock)?.quantity)).toEqual([2, 4])
  // The next box belongs to the scanned batch as well.
  expect(findBatchOfStock(batches, inStock[0])).toBe(batches[1])
})

test('a saved batch is taken from the shelf with enough stock, and stays separate from a scanned one', () => {
  // Each record is named after its quantity, so record 30 is the shelf that holds 30 pieces.
  const inStock = [30, 1200].map(availableQuantity => ({
    batchNo: 'P1',
    shelfModelId: `${availableQuantity}`,
    availableQuantity,
  }))
  const savedLine = (...quantities: number[]) => {
    const batches = quantities.map(quantity => ({ batchNo: 'P1', quantity }))
    // The line names the shelf that its document proposes.
    return prepareLine(line({ shelfModelId: '30', stockOutWorkDetailBatchVoList: batches }))
  }
  const takenFrom = (batches: StockOutBatchEntry[]) => inStock.map(stock => batchesByStock(inStock, batches).get(stock)?.quantity)
  // 100 exceeds the 30 pieces of the first shelf, so it can only come from the second. 20 fits the
  // first shelf, which the line names as well.
  expect(takenFrom(savedLine(100, 20).stockOutWorkDetailBatchVoList)).toEqual([20, 100])
  // Enough stock counts more than the shelf that the line names.
  expect(takenFrom(savedLine(100).stockOutWorkDetailBatchVoList)).toEqual([undefined, 100])
  // If both shelves have enough stock, the order of the list decides.
  expect(takenFrom(savedLine(20, 30).stockOutWorkDetailBatchVoList)).toEqual([20, 30])

  const work = savedLine(100)
  // With the second shelf passed as further stock, the saved 100 is matched there and receives
  // record 1200. The scanned 25 therefore finds no existing batch and is added.
  putBatchOnLine(work, batchEntry(work, { ...inStock[0], quantity: 25 }), [inStock[1]])
  expect(work.stockOutWorkDetailBatchVoList).toMatchObject([
    { quantity: 100, shelfModelId: '1200' },
    { quantity: 25, shelfModelId: '30' },
  ])
  // Another 10 would exceed the stock.
  const { stockOutWorkDetailBatchVoList: batches } = savedLine(25)
  // 25 + 10 = 35 is more than the 30 on this shelf, so the saved batch is matched to the other
  // one. It gets that record even though the call returns nothing.
  expect(findBatchOfStock(batches, inStock[0], [inStock[1]], 10)).toBeUndefined()
  expect(batches).toMatchObject([{ quantity: 25, shelfModelId: '1200' }])
})

// In the first case 47 plus the box of 5 exceeds 49, so the comparison without the box decides,
// and only the first shelf has 47. In the second case both shelves have enough, and the saved
// shelf code is compared before the record of the line.
test.each([
  ['the shelf where there is enough, also where the line names another one', [49, 7], { quantity: 47 }],
  [
    'the shelf that it says, also where the line names another one',
    [50, 50],
    { quantity: 8, shelfCode: 'A-01', warehouseCode: 'W1' },
  ],
])('a saved batch is taken from %s', (_, [here, there], savedBatch) => {
  const at = (shelfModelId: string, shelfCode: string, availableQuantity: number) => {
    return { batchNo: 'P1', warehouseCode: 'W1', shelfModelId, shelfCode, availableQuantity }
  }
  // The line names record 92, the wrong shelf in both cases.
  const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
    line({ shelfModelId: '92', stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', ...savedBatch }] }),
  )
  expect(findBatchOfStock(batches, at('91', 'A-01', here), [at('92', 'B-01', there)], 5)).toMatchObject({ shelfModelId: '91' })
})

test('a saved batch is recognized when it is scanned again, unless it exceeds the stock', () => {
  const scan = (availableQuantity: number, box: number) => {
    const { stockOutWorkDetailBatchVoList: batches } = prepareLine(
      line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 12 }] }),
    )
    return findBatchOfStock(batches, { batchNo: 'P1', shelfModelId: '91', availableQuantity }, [], box)
  }
  // 12 + 12 would exceed the stock of 12, but the batch alone does not, so it is still recognized
  // and takes over the record and the available quantity.
  expect(scan(12, 12)).toMatchObject({ quantity: 12, shelfModelId: '91', availableQuantity: 12 })
  // The saved 12 are more than the 2 in stock. Because a box quantity is given, the pair is
  // discarded instead of being taken for stock that was already subtracted.
  expect(scan(2, 2)).toBeUndefined()
})

test('batches keep their orderNum when the line is reloaded in another order', () => {
  const savedLine = (...batches: object[]) => prepareLine(line({ stockOutWorkDetailBatchVoList: batches }))
  const at = (shelfModelId: string | number, more = {}) => ({ batchNo: 'P1', quantity: 1, shelfModelId, ...more })
  const orderNumsOf = ({ stockOutWorkDetailBatchVoList: batches }: StockOutWorkLine) => batches.map(({ orderNum }) => orderNum)
  const formLine = savedLine(at('1'), at('2'), at('2'))
  const [one, two, three] = orderNumsOf(formLine)
  const reloadedLine = keepOrderNums(savedLine(at(2, { availableQuantity: 5 }), at(3), at(1), at(2)), [
    line({ id: '8' }),
    formLine,
  ])
  // The two batches of record 2 are paired in list order and get `two` and `three`. Record 3 is
  // new and keeps the number it was created with.
  expect(orderNumsOf(reloadedLine)).toEqual([two, expect.any(Number), one, three])
  expect(new Set(orderNumsOf(reloadedLine)).size).toBe(4)
})

test('of two batches without a shelf, the remaining one keeps its orderNum, also after a lost answer', () => {
  const savedLine = (...quantities: number[]) =>
    prepareLine(line({ stockOutWorkDetailBatchVoList: quantities.map(quantity => ({ batchNo: 'P1', quantity })) }))
  const loadedLine = savedLine(122, 2)
  const [, remainingBatch] = loadedLine.stockOutWorkDetailBatchVoList
  // The user has removed the batch of 122 and changed the other from 2 to 5.
  const formLine = { ...loadedLine, stockOutWorkDetailBatchVoList: [{ ...remainingBatch, quantity: 5 }] }
  const lastOrderNum = (...quantities: number[]) =>
    keepOrderNums(savedLine(...quantities), [formLine], [loadedLine])
      .stockOutWorkDetailBatchVoList.map(({ orderNum }) => orderNum)
      .pop()
  // A lone 5 equals the edited quantity, so it is the remaining batch, saved by a request whose
  // answer was lost. With 122 and 3, the 122 matches the removed batch as it was loaded, and 3
  // goes to the loaded batch that is still in the form.
  expect([lastOrderNum(5), lastOrderNum(122, 3)]).toEqual([remainingBatch.orderNum, remainingBatch.orderNum])
})

test('adding a batch again replaces its quantity, and the same number at another place is a separate batch', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: null }))
  const put = (batchNo: string, shelfModelId: string, quantity: number, warehouseCode = 'W1') =>
    putBatchOnLine(work, batchEntry(work, { batchNo, shelfModelId, quantity, warehouseCode, availableQuantity: quantity * 10 }))
  put('P1', 'S1', 0.1)
  put('P1', 'S2', 0.2)
  put('P1', 'S1', 0.4)
  // Without a stock record the places are compared, and W9 differs from W1, so this does not
  // overwrite a batch of the same number.
  put('P1', '', 0.3, 'W9')
  expect(work.stockOutWorkDetailBatchVoList).toMatchObject([
    { quantity: 0.4, availableQuantity: 4 },
    { quantity: 0.2 },
    { quantity: 0.3 },
  ])
  // 0.4 + 0.2 + 0.3, added as decimals. With plain numbers, 0.4 + 0.2 alone would already give
  // 0.6000000000000001.
  expect(work.temporaryStorageStockOutQuantity).toBe(0.9)
})

test('batches that are selected again are kept, with their pieces unless these exceed the quantity', () => {
  const storedSerials = [{ serialNo: 'a', quantity: 1 }]
  const savedBatches = [
    { batchNo: 'P2', quantity: '2.000000', shelfModelId: '902', stockOutWorkSerialCommandList: storedSerials },
    { batchNo: 'P1', quantity: 1, shelfModelId: '901', checkoutResult: '1' },
  ]
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: savedBatches }))
  const [second, first] = work.stockOutWorkDetailBatchVoList
  // An equal copy of the stored pieces must not count as a new selection.
  applySelectedSerials(second, structuredClone(storedSerials))
  const initialLine = structuredClone(work)
  // The list has another order, and ids as numbers.
  const tick = (batchNo: string, id: number, stockOutQuantity: number | string, orderNum?: number) => ({
    batchNo,
    shelfModelId: id as never,
    stockOutQuantity,
    orderNum,
  })
  // Order, number type and the text "2.000000" make no difference, so the saved batches stay as
  // they are, together with fields such as `checkoutResult`.
  applySelectedBatches(work, work, [tick('P1', 901, '1', first.orderNum), tick('P2', 902, 2, second.orderNum)])
  expect(work).toEqual(initialLine)

  second.stockOutSerialTemporaryStorageDomainList = [{ serialNo: 'b', quantity: 1 }]
  const batchFigures = () => work.stockOutWorkDetailBatchVoList.map(batch => [batch.quantity, serialsToShow(batch).length])
  // P2 now has the stored piece a and the new piece b. Two pieces fit into the quantity 3, so both
  // are kept, while P1 is dropped and P3 starts without pieces.
  applySelectedBatches(work, work, [tick('P2', 902, '3', second.orderNum), tick('P3', 903, 1)])
  expect(batchFigures()).toEqual([
    [3, 2],
    [1, 0],
  ])
  // Two pieces exceed the quantity 1, so the batch is created anew without them.
  applySelectedBatches(work, work, [tick('P2', 902, '1', second.orderNum)])
  expect(batchFigures()).toEqual([[1, 0]])
})

test('a batch that replaces another one has no quantity and no pieces yet', () => {
  const work = prepareLine(line({ stockOutWorkDetailBatchVoList: [{ batchNo: 'P1', quantity: 2, shelfModelId: 'S9' }] }))
  const [batch] = work.stockOutWorkDetailBatchVoList
  batch.stockOutSerialTemporaryStorageDomainList = [{ serialNo: 'a' }]
  const { orderNum } = batch
  // The id 9 belongs to the stock record and must not become the id of the batch. The stock names
  // no warehouse, so the place comes from the line.
  replaceBatch(work, batch, { batchNo: 'P2', id: '9', availableQuantity: 5 })
  // A reload of the previous batch must not affect the new one.
  expect(batch.orderNum).not.toBe(orderNum)
  expect(batch).toMatchObject({ batchNo: 'P2', warehouseCode: 'W1', quantity: '', availableQuantity: 5, id: undefined })
  // The record S9 of the previous batch must not survive, since all fields are deleted before the
  // new ones are assigned.
  expect(batch.shelfModelId).toBeUndefined()
  expect(serialsToShow(batch)).toEqual([])
})

const pieces = (...numbers: string[]): SerialNumEntry[] => numbers.map(serialNo => ({ serialNo }))
// The columns are the pieces selected now, those stored by the service, those shown and those
// sent. With a and c selected and a and b stored, a, c and b are shown, but only c is sent. If
// nothing was selected the stored list is sent back, whereas a selection of stored pieces alone
// sends an empty list.
test.each<[string, string[] | null | undefined, string[] | undefined, string[], string[] | undefined]>([
  ['none at all', undefined, undefined, [], undefined],
  ['only held ones', null, ['a', 'b'], ['a', 'b'], ['a', 'b']],
  ['only new ones', ['c'], undefined, ['c'], ['c']],
  ['held ones that came back with a new one', ['a', 'c'], ['a', 'b'], ['a', 'c', 'b'], ['c']],
  ['held ones that came back alone', ['a', 'b'], ['a', 'b'], ['a', 'b'], []],
])('shows and sends the pieces of a batch with %s', (_, newSerials, storedSerials, allSerials, sentSerials) => {
  const batch = {
    orderNum: 1,
    stockOutSerialTemporaryStorageDomainList: newSerials && pieces(...newSerials),
    stockOutWorkSerialCommandList: storedSerials && pieces(...storedSerials),
  } as StockOutBatchEntry
  expect(serialsToShow(batch).map(({ serialNo }) => serialNo)).toEqual(allSerials)
  expect(serialsToPost(batch)?.map(({ serialNo }) => serialNo)).toEqual(sentSerials)
})
