/*
 * Checks how a receipt is proposed, limited and turned into a request body. The tests call the
 * functions directly on a small order of 100 with 30 received, and vary single fields of the order
 * or its product line. The tenant is set only where the counting in packets matters.
 */
import { afterEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import type { OutsourcingReceipt } from '../records'
import { continuedReceipt, emptyEntry, proposedEntry, limitFigure, limitQuantity, receivedPackets, receiptBody } from './receipt'

afterEach(() => storage.remove('userInfo'))

/**
 * Received quantity and received packets differ, so a result shows which of them was subtracted.
 */
const line = { id: '7-1', unitMeasure: 2, outsourceNum: 100, receiveNum: 30, unitNumCount: 45 }
/**
 * The first argument overrides fields of the order, the second those of its product line.
 */
const record = (fields: Partial<OutsourcingReceipt> = {}, more: object = {}): OutsourcingReceipt => ({
  id: '7',
  productDetailList: [{ ...line, ...more }],
  ...fields,
})
/**
 * A material code makes quantities use the decimal places of the unit.
 */
const output = { outsourceMaterialCode: 'M-1' }

test('the remaining quantity is proposed', () => {
  expect(proposedEntry(record())).toEqual({ outsourceNumApply: '70', receivePrice: '0', remark: '' })
  expect(proposedEntry(record(output, { receivePrice: 1.5 }))).toMatchObject({ outsourceNumApply: '70.00', receivePrice: '1.5' })
  expect(proposedEntry(record({}, { receiveNum: 120 }))).toMatchObject({ outsourceNumApply: '0.00' })
  expect(proposedEntry(record({ byPacket: 1 }))).toMatchObject({ outsourceNumApply: '70' })
  storage.set('userInfo', { tenantVO: { subIndustryItem: 'B' } })
  // The same order now proposes 100 − 45 = 55, since packets count only for a tenant that weighs
  // its goods.
  expect(proposedEntry(record({ byPacket: 1 }))).toMatchObject({ outsourceNumApply: '55' })
})

// Excess digits are rounded here, but the maximum is cut: with two places 999999.999999 would
// round to 1000000.00, above the limit, so it becomes 999999.99.
test.each([
  ['1234567', {}, '999999.999999'],
  ['12.1234565', {}, '12.123457'],
  ['12.50000000', {}, '12.50000000'],
  ['12.5', {}, '12.5'],
  ['12.5', output, '12.50'],
  ['12.345', output, '12.35'],
  ['1234567', output, '999999.99'],
  ['', output, ''],
])('%s is received with %o as %s', (quantity, fields, expected) => expect(limitQuantity(quantity, record(fields))).toBe(expected))

test('no digit is lost if the decimal places of the unit are unknown', () => {
  const recordWithoutPlaces = record(output, { unitMeasure: null, outsourceNum: 82.5 })
  expect(proposedEntry(recordWithoutPlaces)).toMatchObject({ outsourceNumApply: '52.5' })
  expect(['12.5', '12.1234565'].map(typed => limitQuantity(typed, recordWithoutPlaces))).toEqual(['12.5', '12.123457'])
})

test('the number of packets is calculated from quantity and weight', () => {
  const packets = (outsourceNumApply: string, grammage: string) =>
    receivedPackets({ ...emptyEntry(), outsourceNumApply, grammage })
  // 12 × 1000 / 7 is rounded to 1714.29, and a weight of 0 gives 0 packets.
  expect([packets('12', '250'), packets('12', '7'), packets('12', '0'), packets('', '7')]).toEqual([48, 1714.29, 0, 0])
  expect(limitFigure('-1')).toBe(0)
})

test('the receipt is sent in the first product line, and keeps its id if it is sent on to the next vendor', () => {
  const entry = { ...emptyEntry(), outsourceNumApply: '12.50', receivePrice: '3', grammage: '250', unitNum: 50, batchNo: 'B1' }
  const receivedFields = {
    outsourceWorkProductDetailId: '7-1',
    dataSource: '1',
    receiveNumApply: 12.5,
    receivePrice: 3,
    grammage: 250,
  }
  const body = receiptBody(record(output), entry)
  expect(body).toMatchObject({
    outsourceWorkId: '7',
    receiveDetailList: [{ ...line, ...receivedFields, unitNum: 50, batchNo: 'B1' }],
  })
  // The body carries the order id as outsourceWorkId instead. The continued receipt keeps it as
  // id.
  expect(body).not.toHaveProperty('id')
  expect(continuedReceipt(record(output), entry)).toMatchObject({
    id: '7',
    receivedNum: '12.50',
    productDetailList: body.productDetailList,
  })
})
