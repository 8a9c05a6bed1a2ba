/*
 * Checks what the two label readers make of the same text, which differs only for a record that
 * cannot be read.
 */
import { expect, test } from 'vitest'
import { readByCamera, readByKey } from './labels'

const unknown = '条码信息获取失败！'
// A row without a third value expects the same from both readers, through the default of byKey.
// The last row needs one, as PO1 without quotes is no valid JSON.
test.each([
  ['{"orderCode":"PO1"}', { kind: 'order', no: 'PO1' }],
  ['DH1', { kind: 'arrival', no: 'DH1' }],
  ['{"code":"PO1"}', unknown],
  ['', unknown],
  ['{"orderCode":PO1}', '扫码失败，请重新扫描！', unknown],
])('the label %s, read by the camera and by the scan key', (text, label, byKey: unknown = label) =>
  expect([readByCamera(text), readByKey(text)]).toEqual([label, byKey]),
)
