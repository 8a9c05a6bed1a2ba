/*
 * Passes label texts through both readers, which differ only for a text with braces that cannot be
 * read as a record.
 */
import { expect, test } from 'vitest'
import { readByCamera, readByKey } from './labels'

const unknownText = '条码信息获取失败！'
test.each([
  ['{"orderCode":"PO1"}', { kind: 'order', no: 'PO1' }],
  ['DH1', { kind: 'arrival', no: 'DH1' }],
  ['{"code":"PO1"}', unknownText],
  ['', unknownText],
  ['{"orderCode":PO1}', '扫码失败，请重新扫描！', unknownText],
])('the label %s, read by the camera and by the scan key', (text, label, byKey: unknown = label) =>
  expect([readByCamera(text), readByKey(text)]).toEqual([label, byKey]),
)
