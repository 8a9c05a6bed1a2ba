/*
 * Checks the arithmetic and the refusals of reporting by weight, from the label that is scanned to
 * the report that is sent. Forms start from newReport with a few fields laid over it, and enter
 * then applies what a user types. A refusal is the first failing rule's text, or undefined when
 * nothing fails.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { readFlowCard } from './flowCard'
import {
  changeRefusals,
  enter,
  newReport,
  pieceWeight,
  refusals,
  sampleRefusals,
  weighingReport,
  type WeighingForm,
} from './weighing'

const form = (fields: Partial<WeighingForm>) => ({ ...newReport({}), ...fields })
const barrel = { barrelType: '12.3', standardPieceWeight: 0.0265 }

test.each<[string, Partial<WeighingForm>, entered: Partial<WeighingForm>, follows: Partial<WeighingForm>, refusal?: string]>([
  ['net weight and quantity', barrel, { machineNo: '125.5' }, { operateWeight: 113.2, operateNum: 4.27 }],
  ['halves go up', {}, { barrelType: '7.875', machineNo: '20' }, { operateWeight: 12.13, operateNum: '' }, '请输入实际数量'],
  ['halves go up', { standardPieceWeight: '0.5' }, { operateWeight: '12.5' }, { operateNum: 0.03 }],
  ['without a barrel', { machineNo: 5, ...barrel }, { barrelType: '0' }, { operateWeight: 5, operateNum: 0.19 }],
  ['an empty barrel', barrel, { machineNo: '12.3' }, { operateWeight: 0, operateNum: '' }, '请输入实际数量'],
  ['too light', barrel, { machineNo: '12' }, { operateWeight: -0.3, operateNum: '' }, '毛重不能小于桶型自重'],
  ['emptied', { ...barrel, operateWeight: 5 }, { machineNo: '' }, { operateWeight: '', operateNum: '' }, '请输入实际数量'],
  ['a piece without weight', { operateWeight: 5 }, { standardPieceWeight: '0' }, { operateNum: '' }, '请输入实际数量'],
  ['the quantity alone', { ...barrel, operateWeight: 5 }, { operateNum: '7' }, { operateWeight: 5, operateNum: '7' }],
  ['the weight by the book', { ...barrel, operateNum: 3 }, { unitWeight: '1' }, { operateWeight: '', operateNum: 3 }],
])('weighing: %s', (_, before, entered, follows, refusal) => {
  const report = form(before)
  // Changes the report in place, so the checks below look at the same object.
  enter(report, entered)
  expect(report).toMatchObject(follows)
  // Rows that leave out the refusal expect undefined here, so they also prove that the form may be
  // sent.
  expect(firstFailure(refusals, report)).toBe(refusal)
})

test('a sample says what a piece weighs, if it can', () => {
  const of = (weightNumber: string, netWeight: string) => {
    const sample = { weightNumber, netWeight }
    return firstFailure(sampleRefusals, sample) ?? pieceWeight(sample)
  }
  // 5.3 / 200 = 0.0265, and 3 / 7 is kept to six decimals.
  expect([of('200', '5.3'), of('7', '3')]).toEqual([0.0265, 0.428571])
  // The last sample comes to about 0.0000001 kg a piece, which is zero at six decimals, so the
  // weight is refused although both fields are filled.
  expect([of('', '3'), of('0', '3'), of('7', ''), of('9000000', '1')]).toEqual([
    '请填写数量',
    '请填写数量',
    '请填写重量',
    '请填写重量',
  ])
})

test('what is missing in the defaults is missing in the report', () => {
  const report = form({ operateNum: '2.50', quality: '0' })
  const sent = { orderCode: 'WO1', opCode: '10', batchCode: '', processCode: 'LZK01' }
  // Going through JSON drops members that are undefined, as sending would. The text '2.50' becomes
  // the number 2.5, and the empty batchCode is left out.
  expect(JSON.parse(JSON.stringify(weighingReport(report, sent)))).toEqual({
    quality: '0',
    operateNum: 2.5,
    orderCode: 'WO1',
    opCode: '10',
    processCode: 'LZK01',
  })
})

test('a stored report is not emptied; one of counted pieces has no weight', () => {
  const counted = { operateWeight: null, operateNum: 4 }
  // An empty weight passes because the stored one is null; with 9 stored, the same input is
  // refused.
  expect(firstFailure(changeRefusals(counted), { operateWeight: '', operateNum: '3' })).toBeUndefined()
  expect(firstFailure(changeRefusals({ ...counted, operateWeight: 9 }), { operateWeight: '', operateNum: '3' })).toBe(
    '请填写报工重量',
  )
  expect(firstFailure(changeRefusals(counted), { operateWeight: '', operateNum: '0' })).toBe('请填写报工数量')
})

// The flow card's number goes before the order's, and an empty one gives way to it. The other
// fields stay with the card, nested ones too. A label cut off after its opening brace yields
// nothing instead of passing as a bare number.
test.each([
  ['LZK01', { code: 'LZK01' }],
  ['{"processCode":"LZK01","orderCode":"WO01"}', { code: 'LZK01', processCode: 'LZK01', orderCode: 'WO01' }],
  ['{"processCode":"","orderCode":"WO01","more":{"a":1}}', { code: 'WO01', processCode: '', orderCode: 'WO01', more: { a: 1 } }],
  ['{"batchNo":"P1"}', undefined],
  ['{"processCode":"LZ', undefined],
])('the label %s', (scanned, card) => expect(readFlowCard(scanned)).toEqual(card))
