import { expect, test } from 'vitest'
import type { CheckItem, Sample } from '../records'
import { limitsText, reachesBelowZero, resultOf, saveFault, sentSamples } from './samples'

const item = (lower?: number | string | null, upper?: number | string | null, more?: Partial<CheckItem>): CheckItem => ({
  id: 'item',
  standardValueStart: lower,
  standardValueEnd: upper,
  ...more,
})

test.each([
  ['20', item(10, 20), '1'],
  ['20.01', item('10', '20'), '2'],
  ['-0.01', item(0, 0.05), '2'],
  ['0', item(0, 0.05), '1'],
  ['-18.5', item(null, -18), '1'],
  ['7', item(null, ''), '1'],
  ['', item(0, 5), '0'],
])('%j of %j is %s', (value, checked, result) => expect(resultOf(value, checked)).toBe(result))

test.each([
  [item(24.98, 25.02, { unitName: 'mm' }), '24.98 ~ 25.02 mm', false],
  [item(0, 0.05), '0 ~ 0.05', false],
  [item(-0.05, 0.05), '-0.05 ~ 0.05', true],
  [item('100', '', { unitName: 'MΩ' }), '≥ 100 MΩ', false],
  [item(undefined, -18, { unitName: '℃' }), '≤ -18 ℃', true],
  [item(), '', false],
])('the limits of %j read %j', (checked, text, isBelowZero) => {
  expect(limitsText(checked)).toBe(text)
  expect(reachesBelowZero(checked)).toBe(isBelowZero)
})

test('samples are saved once each bad one has its defect and no value is too exact', () => {
  const good: Sample = { checkoutValue: '1.23', checkoutResult: '1' }
  const exact: Sample = { checkoutValue: '1.234', checkoutResult: '1' }
  const bad: Sample = { checkoutValue: 9, checkoutResult: '2' }
  const named: Sample = { ...bad, qualityDefectId: 'defect', qualityDefectIdStr: '尺寸超差' }
  const fault = (samples: Sample[], noWay?: string, unitMeasure: number | string | null = '2') =>
    saveFault(item(0, 5, { unitMeasure }), samples, true, noWay)

  expect(fault([good, exact, bad], '无下一项')).toEqual({ fault: '不良缺陷不能为空', sample: bad })
  expect(fault([good, exact, named], '无下一项')).toEqual({ fault: '无下一项' })
  expect(fault([good, exact, named])).toEqual({ fault: '检验值不能大于2位小数', sample: exact })
  // As the service may write it.
  expect(fault([good, { ...good, checkoutValue: '1.500000' }, named])).toBeUndefined()
  for (const any of [0, '', null]) expect(fault([exact], undefined, any)).toBeUndefined()

  // Measured again, it turned out to be good.
  const mended = { ...named, checkoutValue: '3', checkoutResult: '1' }
  expect(sentSamples([named, mended])).toEqual([named, { ...mended, qualityDefectId: '', qualityDefectIdStr: '' }])
})
