/*
 * Checks how dates, amounts and rates become request parts and display text. Each helper is called
 * directly with literal input, and the rows cover edges such as a change of year, zero against
 * null, and absent units.
 */
import { expect, test } from 'vitest'
import { datePartsOf, trendMonths } from './dates'
import { amountText, ratesIn, reportLines, trendChart } from './figures'

test.each([
  ['2024-05-07', { reportTimeYear: '2024', reportTimeMonth: '5', reportTimeDay: '7' }],
  ['2024-10-20', { reportTimeYear: '2024', reportTimeMonth: '10', reportTimeDay: '20' }],
  ['2024-11', { reportTimeYear: '2024', reportTimeMonth: '11' }],
])('the service gets %s without leading zeros', (date, parts) => expect(datePartsOf(date)).toEqual(parts))

// The given month counts as the sixth, so 2024-01 reaches back to August 2023 and spans two years.
test.each([
  [
    '2024-01',
    [
      { year: 2023, month: [8, 9, 10, 11, 12] },
      { year: 2024, month: [1] },
    ],
  ],
  ['2024-08', [{ year: 2024, month: [3, 4, 5, 6, 7, 8] }]],
])('the six months up to %s', (month, years) => expect(trendMonths(month)).toEqual(years))

test.each([
  [amountText(['1250.000000', '件'], ['12.500', '箱']), '1,250件/12.5箱'],
  [amountText([0], false), '0'],
  [amountText([null, '件']), '--件'],
])('an amount reads %s', (text, expected) => expect(text).toBe(expected))

test('a report is read by class, with units where it has them', () => {
  // The second entry has no class and no unit name for its 5, so only 2件 is left of it; a zero
  // with a unit stays, as in 0箱.
  const lines = reportLines({
    matDataInfoList: [
      { itemType: '良品', mainQuantity: 8, mainQuantityName: '件', secondQuantity: 0, secondQuantityName: '箱' },
      { itemType: null, mainQuantity: '2.000000', mainQuantityName: '件', secondQuantity: 5 },
    ],
    mainQuantityTotal: 10,
    secondQuantityTotal: '0.5',
  })
  expect(lines.map(({ label, value }) => label + value)).toEqual(['良品8件/0箱', '2件', '总计10'])
})

test.each([
  ['2024-3月', 98.5],
  ['2024-03', 98.5],
  ['2024-2月', ''],
])('the rate of 2024-03 in a trend that ends with %s', (keyMark, expected) => {
  // March of the year before: a match by month number alone would give 50 where the last row
  // expects an empty rate.
  const before = { keyMark: '2023-3月', data: { goodRate: 50 } }
  expect(ratesIn('2024-03', [before, { keyMark, data: { goodRate: 98.5 } }])[0].rate).toBe(expected)
})

test('the trend has short names of months, and gaps for unknown rates', () => {
  // A rate of 0 has to stay 0, while an absent one becomes null.
  const chart = trendChart([{ keyMark: '2023-12月', data: { goodRate: '98.5', cclRate: 0 } }, { keyMark: '2024-3' }])
  expect(chart?.option).toMatchObject({
    xAxis: { data: ['23-12', '24-3'] },
    series: [{ name: '正品合格率', data: [98.5, null] }, { data: [0, null] }, { data: [null, null] }],
  })
  expect(trendChart([])).toBeUndefined()
})
