/*
 * These tests pin down the figures of a receipt: what is proposed, how a typed quantity is limited
 * and written, how many packets it makes, and what body is sent. They share one product line and
 * vary the record around it, and the tenant in storage decides whether packets count.
 */
import { afterEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import type { OutsourcingReceipt } from '../records'
import {
  continuedReceipt,
  emptyEntry,
  proposedEntry,
  receivable,
  receivableQuantity,
  receivedPackets,
  receiptBody,
} from './receipt'

// A tenant left in storage would make later tests count in packets.
afterEach(() => storage.remove('userInfo'))

/**
 * 100 ordered; 30 came back by quantity, but 45 by packets.
 */
const line = { id: '7-1', unitMeasure: 2, outsourceNum: 100, receiveNum: 30, unitNumCount: 45 }
const record = (fields: Partial<OutsourcingReceipt> = {}, more: object = {}): OutsourcingReceipt => ({
  id: '7',
  productDetailList: [{ ...line, ...more }],
  ...fields,
})
/**
 * With an output code, quantities are written with the decimal places of the unit.
 */
const output = { outsourceMaterialCode: 'M-1' }

test('what is still missing is proposed', () => {
  expect(proposedEntry(record())).toEqual({ outsourceNumApply: '70', receivePrice: '0', remark: '' })
  expect(proposedEntry(record(output, { receivePrice: 1.5 }))).toMatchObject({ outsourceNumApply: '70.00', receivePrice: '1.5' })
  // 100 − 120 is below zero, so zero is proposed.
  expect(proposedEntry(record({}, { receiveNum: 120 }))).toMatchObject({ outsourceNumApply: '0.00' })
  // Without the tenant set below, the packet mark has no effect: 100 − 30, not 100 − 45.
  expect(proposedEntry(record({ byPacket: 1 }))).toMatchObject({ outsourceNumApply: '70' })
  storage.set('userInfo', { tenantVO: { subIndustryItem: 'B' } })
  expect(proposedEntry(record({ byPacket: 1 }))).toMatchObject({ outsourceNumApply: '55' })
})

test.each([
  ['1234567', {}, '999999.999999'],
  ['12.1234565', {}, '12.123457'],
  ['12.50000000', {}, '12.50000000'],
  ['12.5', {}, '12.5'],
  ['12.5', output, '12.50'],
  ['12.345', output, '12.35'],
  ['1234567', output, '999999.99'],
  ['', output, ''],
])('%s is received with %o as %s', (typed, fields, received) => expect(receivableQuantity(typed, record(fields))).toBe(received))

test('of a unit whose places are not known, no digit is lost', () => {
  const unknown = record(output, { unitMeasure: null, outsourceNum: 82.5 })
  expect(proposedEntry(unknown)).toMatchObject({ outsourceNumApply: '52.5' })
  expect(['12.5', '12.1234565'].map(typed => receivableQuantity(typed, unknown))).toEqual(['12.5', '12.123457'])
})

// Kilograms times 1000 by grams: 12000 / 7 gives 1714.29. A weight of zero gives no packets.
test('packets follow from quantity and weight', () => {
  const packets = (outsourceNumApply: string, grammage: string) =>
    receivedPackets({ ...emptyEntry(), outsourceNumApply, grammage })
  expect([packets('12', '250'), packets('12', '7'), packets('12', '0'), packets('', '7')]).toEqual([48, 1714.29, 0, 0])
  expect(receivable('-1')).toBe(0)
})

test('the receipt stands on the first line of what is sent; sent on, the record keeps its number', () => {
  const entry = { ...emptyEntry(), outsourceNumApply: '12.50', receivePrice: '3', grammage: '250', unitNum: 50, batchNo: 'B1' }
  const received = { outsourceWorkProductDetailId: '7-1', dataSource: '1', receiveNumApply: 12.5, receivePrice: 3, grammage: 250 }
  const body = receiptBody(record(output), entry)
  expect(body).toMatchObject({ outsourceWorkId: '7', receiveDetailList: [{ ...line, ...received, unitNum: 50, batchNo: 'B1' }] })
  // The number of the order moves to `outsourceWorkId` here.
  expect(body).not.toHaveProperty('id')
  expect(continuedReceipt(record(output), entry)).toMatchObject({
    id: '7',
    receivedNum: '12.50',
    productDetailList: body.productDetailList,
  })
})
