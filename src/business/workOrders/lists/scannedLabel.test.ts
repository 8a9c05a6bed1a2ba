/*
 * Checks which scanned codes count as a station, as an order or as unusable.
 */
import { expect, test } from 'vitest'
import { scannedLabel } from './scannedLabel'

// An & inside a record does not make it a station, and a leading byte order mark is dropped.
test.each([
  ['S01&冲压一线&x&y&L1', { station: { resCode: 'S01', resDesc: '冲压一线' } }],
  ['\uFEFFS01&冲压|一线', { station: { resCode: 'S01', resDesc: '冲压|一线' } }],
  ['S01&', { fault: 'station' }],
  ['&冲压一线', { fault: 'station' }],
  ['{"orderCode":"WO1","productName":"R&D"}', { order: '{"orderCode":"WO1","productName":"R&D"}' }],
  ['20261201001', { order: '20261201001' }],
  ['{"batchNo":"B1"}', { fault: 'unreadable' }],
  ['M-1003', { fault: 'unreadable' }],
])('%s', (code, label) => {
  expect(scannedLabel(code)).toEqual(label)
})
