/*
 * Runs each label reader on the same few codes, since the readers differ mainly in what they do
 * with a code that is not their own: refuse it, search it as text or repeat the current search.
 */
import { expect, test } from 'vitest'
import { batchOrText, documentLabel, documentOrText, holderLabel, salesFields, stockOutNoLabel } from './documentLabels'

/**
 * Starts with a byte order mark, which must not keep the label from being read. It has all three
 * numbers, so the order of the fields decides: CK1 by default, XS1 with `salesFields`.
 */
const documentCode = '\uFEFF{"stockOutNo":"CK1","orderCode":"DD1","salesOrder":"XS1"}'
const materialCode = '{"materialNo":"M-1"}'
const businessCode = 'SM01|id|7'
const sales = documentLabel(undefined, salesFields)
const search = (keyWord: string) => ({ keyWord })
const refuse = (refusal: string) => ({ refusal })

// An empty result stands for repeating the current search. The cut-off batch label is refused
// instead of searched, because its brace marks it as a label.
test.each([
  ['documents', documentLabel(), documentCode, search('CK1')],
  ['documents', documentLabel(), '{"orderCode":"DD1"}', search('DD1')],
  ['documents', documentLabel(), materialCode, refuse('不能识别此二维码')],
  ['documents', documentLabel(), businessCode, refuse('不识别此功能二维码')],
  ['documents', documentLabel(), 'S100', refuse('不能识别此二维码')],
  ['documents that says nothing of other codes', documentLabel({ refusal: '' }), 'S100', refuse('')],
  ['sales orders', sales, documentCode, search('XS1')],
  ['sales orders', sales, materialCode, {}],
  ['sales orders', sales, '{"batchNo":"P1"}', refuse('不能识别此二维码')],
  ['documents and texts', documentOrText, documentCode, search('CK1')],
  ['documents and texts', documentOrText, businessCode, search(businessCode)],
  ['batches and texts', batchOrText, '{"batchNo":"P1"}', search('P1')],
  ['batches and texts', batchOrText, 'P1', search('P1')],
  ['batches and texts', batchOrText, '{"batchNo"', { ...refuse('无法识别'), duration: 3000 }],
  ['carriers', holderLabel, '{"holderCode":"H1","type":"x"}', { holderCode: 'H1' }],
  ['carriers', holderLabel, 'H1', refuse('条码信息获取失败')],
  ['numbers', stockOutNoLabel('?'), documentCode, search('CK1')],
  ['numbers', stockOutNoLabel('?'), businessCode, refuse('?')],
])('a list of %s reads %j', (_, read, code, result) => {
  expect(read(code)).toEqual(result)
})
