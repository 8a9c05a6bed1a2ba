/*
 * Checks which fault `lineFault` finds in the lines of a delivery, and what a line takes over from
 * its batches. Both depend on the industry item in the stored user info: with 'B' goods are
 * weighed, stock is no limit and large packages count. Tests therefore start as 'A' and sign in
 * again where they need 'B', before the code under test is called.
 */
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { offered, takeAll } from '../batches/entry'
import { followsBatches, fromBatches, wholeBatch } from '../batches/reckoned'
import type { SentLine } from '../records'
import { lineFault } from './rules'

const signIn = (subIndustryItem: string) => storage.set('userInfo', { tenantVO: { subIndustryItem } })
beforeEach(() => signIn('A'))

const line = (fields: Partial<SentLine> = {}): SentLine => ({
  omProductmodel: 'M-1',
  omProductname: '薄膜',
  omDeliverquantity: 5,
  omDeliverstock: 'CK01',
  stockNum: 8,
  ...fields,
})
/**
 * Ten small packets make a large package. The single batch is there only because a line sold this
 * way must have one.
 */
const weighed = (fields: Partial<SentLine> = {}) =>
  line({ saleMethod: 'byLargePackage', packageAmount: 10, batchNoList: [{ batchNo: 'A' }], ...fields })
/**
 * Both limits are switched together, so a `strict` case can fail for a missing warehouse as well
 * as for too little stock.
 */
const [free, strict] = [false, true].map(on => ({ checkAvailable: on, requiredStock: on }))

// Rules go before lines: in 'emptied' the first line lacks a warehouse, yet the zero quantity of
// the second is reported, as its rule stands earlier. 'no way of sale' shows the same for the last
// two rules. The optional last entry is the industry item, 'A' if left out.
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

test('what a stored delivery has booked in a warehouse can still leave from there', () => {
  const booked = line({ omDeliverquantity: '19.750000', stockNum: 5 })
  const faultOf = (changed: Partial<SentLine>) => lineFault([{ ...booked, ...changed }], strict, {}, [booked])?.fault
  // The 19.75 booked are added to the 5 in stock, so 24.75 may leave.
  expect([{}, { omDeliverquantity: 24.75 }].map(faultOf)).toEqual([undefined, undefined])
  // One hundredth too much, another warehouse or another product: in the last two nothing booked
  // matches, and 19.75 stands against 5.
  const others = [{ omDeliverquantity: 24.76 }, { omDeliverstock: 'CK02' }, { omProductmodel: 'M-2' }]
  expect(new Set(others.map(faultOf))).toEqual(new Set(['所选仓库可用库存不足！']))
  // Not a second time with a line that was added.
  const [known, added] = [{ ...booked, id: '7' }, line({ omDeliverquantity: 5.01, stockNum: 5 })]
  // While the stored line is still in the delivery, its 19.75 count for that line alone, and the
  // added one has 5 for its 5.01. Once the stored line is taken out, as below, the added one may
  // use them.
  expect(lineFault([known, added], strict, {}, [known])?.entry).toBe(added)
  expect(lineFault([added], strict, {}, [known])).toBeUndefined()
})

test('what was made of an order needs no way of sale, since none can be chosen', () => {
  signIn('B')
  // The line has no `saleMethod`. Without the flag 'Y' it would fail under 'B'.
  expect(lineFault([line()], free, { orderSourceFlag: 'Y' })).toBeUndefined()
})

test('the quantity of a line, and what it costs, follow from its batches', () => {
  const priced = { omTaxrate: 13, omTaxUnitPrice: '3.000000', omPackageSize: 2, omPackageNum: 9 }
  const batchNoList = [
    { quantity: 6.25, unitNum: 25, multipleQuantity: '0.1', multipleUnitNum: null },
    { quantity: '3.750000', unitNum: '15', multipleQuantity: 0.2, multipleUnitNum: 5 },
  ]
  const places = { price: 4, money: 2 }
  // Packets decide here, not kilograms: (25 + 15) / 10 = 4 large packages, and 5 / 10 = 0.5 on
  // top, where null counts as nothing. 4 × 3 = 12 with tax, 12 / 1.13 = 10.62 without. The old
  // package fields are emptied, since they described another quantity.
  expect(fromBatches(weighed({ ...priced, batchNoList }), places)).toMatchObject({
    omDeliverquantity: 4,
    omDeliverMultipleQuantity: 0.5,
    omTaxDeliverAmount: 12,
    omDeliverAmount: 10.62,
    omPackageSize: '',
    omAllPackageNum: '',
  })
  const counted = line({ ...priced, batchNoList, unitMeasure: 0 })
  // Without a way of sale the quantities themselves are added: 6.25 + 3.75 = 10.
  expect(fromBatches(counted, places)).toMatchObject({ omDeliverquantity: 10, omTaxDeliverAmount: 30 })
  expect(fromBatches({ ...counted, batchNoList: [] }, places)).toMatchObject({ omDeliverquantity: 0, omTaxDeliverAmount: 0 })
})

test('a batch that lies on two shelves brings the packets of each, scanned or ticked', () => {
  signIn('B')
  const shelf = { batchNo: 'A', availableQuantity: 5, batchNoUnitNum: 60 }
  const stock = [
    { ...shelf, shelfModelId: 1, unitNum: 40 },
    { ...shelf, shelfModelId: 2, unitNum: '20' },
  ]
  const ticked = offered(stock, [])
  // `offered` leaves `unitNum` empty in rows not chosen before, so `takeAll` has to look it up in
  // `stock`.
  for (const batch of ticked) takeAll(batch, stock)
  for (const batchNoList of [stock.map(wholeBatch), ticked])
    expect(fromBatches(weighed({ packageAmount: 20, batchNoList }), { price: 4, money: 2 }).omDeliverquantity).toBe(3)
})

test('only kilograms that somebody has said do not follow from batches', () => {
  const batchNoList = [{ quantity: '7.000000' }]
  expect(followsBatches(line({ batchNoList }))).toBe(true)
  expect(followsBatches(line())).toBe(false)
  signIn('B')
  expect(followsBatches(weighed())).toBe(true)
  // By the kilogram under 'B', the 5 of the line differs from the 7 of its batches, so somebody
  // must have said it. Below, '7' equals '7.000000' as a number and follows again.
  expect(followsBatches(line({ saleMethod: 'byKg', batchNoList }))).toBe(false)
  expect(followsBatches(line({ saleMethod: 'byKg', omDeliverquantity: '7', batchNoList }))).toBe(true)
})
