/*
 * Checks the calculations and rules of the weighing form without a page or a backend. The first
 * table passes one input through `applyInput` and then through `reportRules`, so a case shows both
 * the recalculated fields and the message the user would get. The other tests cover the weight of
 * a piece, the request body, the rules for a changed report and the reading of scanned labels.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { readFlowCard } from './flowCard'
import {
  changeRules,
  applyInput,
  newReport,
  pieceWeight,
  reportRules,
  sampleRules,
  weighingReport,
  type WeighingForm,
} from './weighing'

/**
 * Starts from an empty form, where `operateNum` is 0 and the other fields are empty strings.
 */
const form = (fields: Partial<WeighingForm>) => ({ ...newReport({}), ...fields })
const barrel = { barrelType: '12.3', standardPieceWeight: 0.0265 }

// Quantities are in thousands, rounded to two places. In the first case 125.5 - 12.3 = 113.2, and
// 113.2 / 0.0265 / 1000 = 4.27. In the last one `unitWeight` is no trigger, so the quantity 3
// stays although there is no weight.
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
])('weighing: %s', (_, initialFields, input, expected, refusal) => {
  const report = form(initialFields)
  // `applyInput` changes the form in place, so the rules below see the recalculated fields.
  applyInput(report, input)
  expect(report).toMatchObject(expected)
  // A case without a refusal expects undefined. For the barrel that is too light both rules fail,
  // and the message about the weight wins because its rule comes first.
  expect(firstFailure(reportRules, report)).toBe(refusal)
})

test('the weight of one piece is calculated from a sample, unless the sample is incomplete', () => {
  const resultOf = (weightNumber: string, netWeight: string) => {
    const sample = { weightNumber, netWeight }
    return firstFailure(sampleRules, sample) ?? pieceWeight(sample)
  }
  // 5.3 / 200 = 0.0265, and 3 / 7 is rounded to six places.
  expect([resultOf('200', '5.3'), resultOf('7', '3')]).toEqual([0.0265, 0.428571])
  // The last sample has both values, but 1 / 9000000 is rounded to 0 at six places and so counts
  // as a missing weight.
  expect([resultOf('', '3'), resultOf('0', '3'), resultOf('7', ''), resultOf('9000000', '1')]).toEqual([
    '请填写数量',
    '请填写数量',
    '请填写重量',
    '请填写重量',
  ])
})

test('fields without a value are left out of the request', () => {
  const report = form({ operateNum: '2.50', quality: '0' })
  const operation = { orderCode: 'WO1', opCode: '10', batchCode: '', processCode: 'LZK01' }
  // The round trip through JSON drops members that are undefined, as in a request body. The
  // quality '0' stays, since a string that is not empty is truthy.
  expect(JSON.parse(JSON.stringify(weighingReport(report, operation)))).toEqual({
    quality: '0',
    operateNum: 2.5,
    orderCode: 'WO1',
    opCode: '10',
    processCode: 'LZK01',
  })
})

test('a changed report needs a quantity, and also a weight if it had one before', () => {
  const countedAmount = { operateWeight: null, operateNum: 4 }
  // The stored weight is null, so an empty weight passes.
  expect(firstFailure(changeRules(countedAmount), { operateWeight: '', operateNum: '3' })).toBeUndefined()
  expect(firstFailure(changeRules({ ...countedAmount, operateWeight: 9 }), { operateWeight: '', operateNum: '3' })).toBe(
    '请填写报工重量',
  )
  expect(firstFailure(changeRules(countedAmount), { operateWeight: '', operateNum: '0' })).toBe('请填写报工数量')
})

test.each([
  ['LZK01', { code: 'LZK01' }],
  ['{"processCode":"LZK01","orderCode":"WO01"}', { code: 'LZK01', processCode: 'LZK01', orderCode: 'WO01' }],
  ['{"processCode":"","orderCode":"WO01","more":{"a":1}}', { code: 'WO01', processCode: '', orderCode: 'WO01', more: { a: 1 } }],
  ['{"batchNo":"P1"}', undefined],
  ['{"processCode":"LZ', undefined],
])('the label %s', (scanned, card) => expect(readFlowCard(scanned)).toEqual(card))
