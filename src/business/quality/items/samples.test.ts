/*
 * Checks how samples are judged, how limits read as text, which fault blocks saving first, and
 * what is sent afterwards. The cases build items through one helper, and they need no service
 * since the functions work on plain objects.
 */
import { expect, test } from 'vitest'
import type { CheckItem, Sample } from '../records'
import { limitsText, reachesBelowZero, resultOf, saveFault, samplesBody } from './samples'

/**
 * Limits are passed on untouched, because they may arrive as numbers, text, null or undefined, and
 * an empty text has to count as no limit.
 */
const item = (lower?: number | string | null, upper?: number | string | null, more?: Partial<CheckItem>): CheckItem => ({
  id: 'item',
  standardValueStart: lower,
  standardValueEnd: upper,
  ...more,
})

// Both limits belong to the OK range: 20 passes for 10 to 20, and 20.01 fails. A missing limit
// leaves its side open, and an empty value stays unjudged as "0".
test.each([
  ['20', item(10, 20), '1'],
  ['20.01', item('10', '20'), '2'],
  ['-0.01', item(0, 0.05), '2'],
  ['0', item(0, 0.05), '1'],
  ['-18.5', item(null, -18), '1'],
  ['7', item(null, ''), '1'],
  ['', item(0, 5), '0'],
])('the value %j of %j has the result %s', (value, checkItem, result) => expect(resultOf(value, checkItem)).toBe(result))

test.each([
  [item(24.98, 25.02, { unitName: 'mm' }), '24.98 ~ 25.02 mm', false],
  [item(0, 0.05), '0 ~ 0.05', false],
  [item(-0.05, 0.05), '-0.05 ~ 0.05', true],
  [item('100', '', { unitName: 'MΩ' }), '≥ 100 MΩ', false],
  [item(undefined, -18, { unitName: '℃' }), '≤ -18 ℃', true],
  [item(), '', false],
])('the limits of %j read %j', (checkItem, text, isBelowZero) => {
  expect(limitsText(checkItem)).toBe(text)
  expect(reachesBelowZero(checkItem)).toBe(isBelowZero)
})

test('samples can be saved once each NG sample has a defect, and no value has too many decimal places', () => {
  const goodSample: Sample = { checkoutValue: '1.23', checkoutResult: '1' }
  // Within the limits 0 to 5, but with three decimal places where the item allows two.
  const exactSample: Sample = { checkoutValue: '1.234', checkoutResult: '1' }
  const badSample: Sample = { checkoutValue: 9, checkoutResult: '2' }
  const sampleWithDefect: Sample = { ...badSample, qualityDefectId: 'defect', qualityDefectIdStr: '尺寸超差' }
  // The default of 2 places replaces only undefined, so a null passed below does reach the item.
  const fault = (samples: Sample[], noNeighbourText?: string, unitMeasure: number | string | null = '2') =>
    saveFault(item(0, 5, { unitMeasure }), samples, true, noNeighbourText)

  // The same samples hold several faults at once, which shows the order: missing defect, then
  // missing neighbour, then decimal places.
  expect(fault([goodSample, exactSample, badSample], '无下一项')).toEqual({ fault: '不良缺陷不能为空', sample: badSample })
  expect(fault([goodSample, exactSample, sampleWithDefect], '无下一项')).toEqual({ fault: '无下一项' })
  expect(fault([goodSample, exactSample, sampleWithDefect])).toEqual({ fault: '检验值不能大于2位小数', sample: exactSample })
  // The service may add trailing zeros.
  expect(fault([goodSample, { ...goodSample, checkoutValue: '1.500000' }, sampleWithDefect])).toBeUndefined()
  // Each of these becomes 0 through Number, and 0 places means that decimals are not limited.
  for (const unlimited of [0, '', null]) expect(fault([exactSample], undefined, unlimited)).toBeUndefined()

  // Measured again, the sample turned out to be OK.
  const remeasuredSample = { ...sampleWithDefect, checkoutValue: '3', checkoutResult: '1' }
  expect(samplesBody([sampleWithDefect, remeasuredSample])).toEqual([
    sampleWithDefect,
    { ...remeasuredSample, qualityDefectId: '', qualityDefectIdStr: '' },
  ])
})
