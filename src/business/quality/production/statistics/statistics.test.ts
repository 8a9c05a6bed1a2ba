/*
 * Checks the calculations behind the statistics page without rendering it: texts of the limits,
 * rounded figures, the choice of samples and the chart data. The cases concentrate on missing
 * values, zeros and rounding.
 */
import { expect, test } from 'vitest'
import { normalCurve } from './normalCurve'
import { spreadChart, valuesChart } from './charts'
import { basicInfoOf, figuresOf, limitsOf, measuresOf, type ItemStatistics } from './statistics'

const item = { id: '1', checkNatureStr: '9.9～10.2', unitName: 'mm' }
const limits = { standardValueStart: '9.9', standardValueEnd: 10.2 }
const aim = { standardValue: 10, standardValueSymbol: '+-' }

// The upper distance comes first: 10.2 - 10 = 0.2, then 10 - 9.9 = 0.1. If the signs are unknown,
// a limit is missing or a distance is negative, `checkNatureStr` is shown instead.
test.each([
  ['both sides', { ...aim, ...limits }, '10+0.2\n10-0.1mm'],
  ['above', { ...limits, standardValue: 0, standardValueSymbol: '++', standardValueStart: 0 }, '0+10.2\n0+0mm'],
  ['below', { ...limits, standardValue: '10.3', standardValueSymbol: '--' }, '10.3-0.1\n10.3-0.4mm'],
  ['what the service says itself', { ...aim, ...limits, standardValueSybol: '0.3,0.4' }, '10+0.3\n10-0.4mm'],
  ['no unit', { ...aim, ...limits, unitName: null as never }, '10+0.2\n10-0.1'],
  ['another form', { ...limits, standardValue: 10, standardValueSymbol: '±' }, '9.9～10.2mm'],
  ['a limit is missing', { ...aim, standardValueEnd: 10.2 }, '9.9～10.2mm'],
  ['a limit on the other side', { ...aim, ...limits, standardValueStart: 10.1 }, '9.9～10.2mm'],
])('the limits of an item: %s', (_, itemFields, text) => {
  // Both functions are needed, as `basicInfoOf` derives the distances and `limitsOf` only formats
  // them.
  expect(limitsOf(basicInfoOf({ ...item, ...itemFields }))).toBe(text)
})

// Figures are rounded to four decimal places, so -0.00004 becomes 0, without a sign. The rate is
// multiplied by 100 first: 0.99999 gives 99.999 and is shown as 100%. Missing figures are shown as
// 0.
test.each([
  [
    { maxValue: 7, minValue: '12.3400', averageValue: 10.05, offsetValue: -0.00004, qualificationRate: 0.9999, spcCpk: 1.23456 },
    '7 12.34 10.05 0 99.99% 1.2346',
  ],
  [{ maxValue: 1234.5, offsetValue: -0.5, qualificationRate: '0.985' }, '1234.5 0 0 -0.5 98.5% 0'],
  [{ qualificationRate: 0.99999, spcCpk: null }, '0 0 0 0 100% 0'],
  [{}, '0 0 0 0 0% 0'],
] as [ItemStatistics, string][])('the figures of %o', (statistics, text) => {
  const figures = figuresOf(statistics).flat()
  expect(figures.map(({ value }) => value).join(' ')).toBe(text)
})

test('only samples with a value are analysed, each with its index', () => {
  // `Number` would turn the empty text, null and the space into 0, so they must be dropped before
  // the conversion. The real "0" stays, and "-" is no number.
  const samples = ['', '0', null, '2.50', ' ', '-'].map(checkoutValue => ({ checkoutValue }))
  expect(measuresOf(samples)).toEqual([
    { index: 1, measureValue: 0 },
    { index: 3, measureValue: 2.5 },
  ])
})

test('without values there is no chart', () => {
  // A limit alone draws nothing, since its line has one point per value.
  for (const emptyStatistics of [{}, { analyzeList: null, groupList: null }, { analyzeList: [], groupList: [], spcUsl: 1 }])
    expect([valuesChart(emptyStatistics), spreadChart(emptyStatistics)]).toEqual([undefined, undefined])
})

test('the normal curve begins at its top', () => {
  const { categories, series } = normalCurve()
  const [{ data }] = series
  expect([categories.length, categories[299], data.length]).toEqual([300, '299', 300])
  // Point 299 lies at x = 299 / √300, about 17.3, where the density rounds to 0.
  expect([data[0], data[1], data[299]]).toEqual([0.398942, 0.398278, 0])
})
