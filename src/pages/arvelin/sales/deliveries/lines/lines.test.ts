/*
 * Checks the rules and calculations for the lines of a delivery without a page. The industry kept
 * in storage decides whether goods count as weighed, so tests sign in before they call lineFault
 * or the batch functions. Validation goes through lineFault with varied lines, limits and stored
 * lines, while quantities and amounts come from fromBatches.
 */
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { batchRows, takeWholeBatch } from '../batches/entry'
import { followsBatches, fromBatches, wholeBatch } from '../batches/batchQuantities'
import type { SentLine } from '../records'
import { lineFault } from './rules'

/**
 * B stands for an industry with weighed goods, where a way of sale is required and the stock sets
 * no limit. A is the opposite, and is restored before each test because the storage outlives them.
 */
const signIn = (subIndustryItem: string) => storage.set('userInfo', { tenantVO: { subIndustryItem } })
beforeEach(() => signIn('A'))

/**
 * Passes every rule as it is, so a fault comes from the fields that a case overrides.
 */
const line = (fields: Partial<SentLine> = {}): SentLine => ({
  omProductmodel: 'M-1',
  omProductname: '薄膜',
  omDeliverquantity: 5,
  omDeliverstock: 'CK01',
  stockNum: 8,
  ...fields,
})
const weighed = (fields: Partial<SentLine> = {}) =>
  line({ saleMethod: 'byLargePackage', packageAmount: 10, batchNoList: [{ batchNo: 'A' }], ...fields })
const [free, strict] = [false, true].map(on => ({ checkAvailable: on, requiredStock: on }))

// Rules are tried in order, each over all lines. In the case 'emptied' the first line lacks its
// warehouse, yet the zero quantity of the second is reported, as that rule comes first. An empty
// text counts as 0, but null counts as missing. A price of 0 is accepted and an empty one is not.
test.each<[string, string | undefined, SentLine[], typeof free, string?]>([
  ['nothing wrong', undefined, [line()], strict],
  ['emptied', '存在发货数量为0，请确认！', [line({ omDeliverstock: '' }), line({ omDeliverquantity: '' })], strict],
  ['a stored 0', '存在发货数量为0，请确认！', [line({ omDeliverquantity: '0.000000' })], free],
  ['no quantity', '本次发货数量需要填写！', [line({ omDeliverquantity: null })], free],
  ['no warehouse', '本次发货数量、、发货仓库需要全部填写！', [line({ omDeliverstock: undefined, stockNum: 1 })], strict],
  ['no warehouse needed', undefined, [line({ omDeliverstock: '' })], free],
  ['no price', '单价不能为空', [line({ omUnitprice: 0 }), line({ omUnitprice: '' })], free],
  ['more than there is', '所选仓库可用库存不足！', [line({ stockNum: '4.900000' })], strict],
  ['as much as nobody looks at', undefined, [line({ stockNum: 0 })], free],
  ['large packages beyond the kilograms in stock', undefined, [weighed({ stockNum: 1 })], strict, 'B'],
  ['no way of sale', '销售方式不能为空！', [weighed({ batchNoList: [] }), weighed({ saleMethod: '' })], free, 'B'],
  ['no batches', '按大包时，每大包、批次号不能为空!', [weighed({ batchNoList: null })], free, 'B'],
  ['no size', '按大包时，每大包、批次号不能为空!', [weighed({ packageAmount: '' })], free, 'B'],
  ['by the kilogram', undefined, [line({ saleMethod: 'byKg' })], free, 'B'],
])('%s', (_, fault, lines, limits, subIndustry = 'A') => {
  signIn(subIndustry)
  expect(lineFault(lines, limits, {})?.fault).toBe(fault)
})

test('goods that are booked for a stored delivery stay available to it in their warehouse', () => {
  const bookedLine = line({ omDeliverquantity: '19.750000', stockNum: 5 })
  const faultOf = (changed: Partial<SentLine>) => lineFault([{ ...bookedLine, ...changed }], strict, {}, [bookedLine])?.fault
  // 5 in stock plus 19.75 booked covers both 19.75 and 24.75.
  expect([{}, { omDeliverquantity: 24.75 }].map(faultOf)).toEqual([undefined, undefined])
  // The first is 0.01 too much. The others no longer match the booked warehouse or product, which
  // leaves 5 for 19.75.
  const others = [{ omDeliverquantity: 24.76 }, { omDeliverstock: 'CK02' }, { omProductmodel: 'M-2' }]
  expect(new Set(others.map(faultOf))).toEqual(new Set(['所选仓库可用库存不足！']))
  // The booked quantity does not count a second time for an added line.
  const [storedLine, addedLine] = [{ ...bookedLine, id: '7' }, line({ omDeliverquantity: 5.01, stockNum: 5 })]
  // The stored line is still in the delivery and keeps its booking, so the added line has only the
  // 5 in stock for its 5.01.
  expect(lineFault([storedLine, addedLine], strict, {}, [storedLine])?.entry).toBe(addedLine)
  // Once the stored line is removed, its booking is free for the added one: 5 + 19.75 covers 5.01.
  expect(lineFault([addedLine], strict, {}, [storedLine])).toBeUndefined()
})

test('a delivery made from an order needs no way of sale, since none can be chosen', () => {
  signIn('B')
  expect(lineFault([line()], free, { orderSourceFlag: 'Y' })).toBeUndefined()
})

test('the quantity and the amounts of a line are calculated from its batches', () => {
  const priceFields = { omTaxrate: 13, omTaxUnitPrice: '3.000000', omPackageSize: 2, omPackageNum: 9 }
  const batchNoList = [
    { quantity: 6.25, unitNum: 25, multipleQuantity: '0.1', multipleUnitNum: null },
    { quantity: '3.750000', unitNum: '15', multipleQuantity: 0.2, multipleUnitNum: 5 },
  ]
  const places = { price: 4, money: 2 }
  // Packets count here, not kilograms: (25 + 15) / 10 = 4, and the extra (0 + 5) / 10 = 0.5, with
  // null as 0. The amount is 4 × 3 = 12 without the extra, or 12 / 1.13 = 10.62 before tax.
  expect(fromBatches(weighed({ ...priceFields, batchNoList }), places)).toMatchObject({
    omDeliverquantity: 4,
    omDeliverMultipleQuantity: 0.5,
    omTaxDeliverAmount: 12,
    omDeliverAmount: 10.62,
    omPackageSize: '',
    omAllPackageNum: '',
  })
  const countedLine = line({ ...priceFields, batchNoList, unitMeasure: 0 })
  // Without large packages the quantities themselves are added: 6.25 + 3.75 = 10.
  expect(fromBatches(countedLine, places)).toMatchObject({ omDeliverquantity: 10, omTaxDeliverAmount: 30 })
  expect(fromBatches({ ...countedLine, batchNoList: [] }, places)).toMatchObject({ omDeliverquantity: 0, omTaxDeliverAmount: 0 })
})

test('for a batch on two shelves, the packets of both are counted, scanned or ticked', () => {
  signIn('B')
  const shelf = { batchNo: 'A', availableQuantity: 5, batchNoUnitNum: 60 }
  const stock = [
    { ...shelf, shelfModelId: 1, unitNum: 40 },
    { ...shelf, shelfModelId: 2, unitNum: '20' },
  ]
  const tickedBatches = batchRows(stock, [])
  // batchRows leaves the packets of unchosen rows empty, so they are looked up in the stock again.
  for (const batch of tickedBatches) takeWholeBatch(batch, stock)
  // (40 + 20) / 20 = 3. Counting the 60 of the whole batch on each shelf would give 6.
  for (const batchNoList of [stock.map(wholeBatch), tickedBatches])
    expect(fromBatches(weighed({ packageAmount: 20, batchNoList }), { price: 4, money: 2 }).omDeliverquantity).toBe(3)
})

test('only typed kilograms do not follow the batches', () => {
  const batchNoList = [{ quantity: '7.000000' }]
  // The quantity is 5 and the batches hold 7, but it still follows them, as it is not typed
  // kilograms.
  expect(followsBatches(line({ batchNoList }))).toBe(true)
  expect(followsBatches(line())).toBe(false)
  signIn('B')
  expect(followsBatches(weighed())).toBe(true)
  expect(followsBatches(line({ saleMethod: 'byKg', batchNoList }))).toBe(false)
  // Typed kilograms that equal the sum of the batches follow them too, and '7' equals '7.000000'.
  expect(followsBatches(line({ saleMethod: 'byKg', omDeliverquantity: '7', batchNoList }))).toBe(true)
})
