/*
 * Feeds sample labels of each kind to `readScan`, then checks that `mayBeLabel` tells label
 * fragments from plain numbers.
 */
import { expect, test } from 'vitest'
import { mayBeLabel, readScan } from './readScan'

test.each([
  ['A01&2', { kind: 'parts', place: { code: 'A01', level: '2' } }],
  ['A01&3&more', { kind: 'parts', place: { code: 'A01', level: '3' } }],
  ['A01&4', { kind: 'parts', place: undefined }],
  ['A01&', { kind: 'parts', place: undefined }],
  ['&1', { kind: 'parts', place: undefined }],
  ['S01&冲压|一线', { kind: 'parts', parts: ['S01', '冲压|一线'], place: undefined }],
  ['M-1003', { kind: 'text' }],
  ['SG240001', { kind: 'text' }],
  ['MC01|arrivalNo|DH001|materialNo', { kind: 'function', type: 'MC01', fields: { arrivalNo: 'DH001' } }],
  ['MC01|arrivalNo|DH&001', { kind: 'function', fields: { arrivalNo: 'DH&001' } }],
  ['\uFEFF{"batchNo":"B&1|2"}', { kind: 'record', record: { batchNo: 'B&1|2' }, text: '{"batchNo":"B&1|2"}' }],
  ['{broken', { kind: 'text' }],
])('%s', (text, expected) => {
  // `toMatchObject` compares only the fields a row lists, so most rows omit `text`. A listed
  // `place: undefined` still demands that no place was found.
  expect(readScan(text)).toMatchObject(expected)
})

test('parts of labels are distinguished from numbers', () => {
  const parts = ['{"serialNo":"SN-0012', '0012"}', 'stockInNo|CG01', 'W101-A-01&', '&3']
  // "&" counts only with nothing but digits after it up to the end: "&3" matches, "R&D-7" does
  // not.
  expect([...parts, 'SN-0012', 'R&D-7', 'A/1_2.3'].filter(mayBeLabel)).toEqual(parts)
})
