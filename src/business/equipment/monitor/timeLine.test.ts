/*
 * Checks how `stateTimeLine` turns slices of machine states into labels, legend and bars, and how
 * `oeeSeries` turns fractions into percentages.
 */
import { expect, test } from 'vitest'
import { oeeSeries, stateTimeLine } from './timeLine'

const at = (time: string) => new Date(`2024/03/05 ${time}`).getTime()
/**
 * The start is a number and the end a string, since the service may send both. The first element
 * is not used.
 */
const slice = (name: string, from: string, to: string, color = 'grey') => ({
  name,
  value: [0, at(from), String(at(to))],
  itemStyle: { normal: { color } },
})

// The labels are a fifth of the period apart: 08:00 to 10:30 is 150 minutes, so 30 minutes each.
test.each([
  ['08:00', '09:40', ['08:00', '08:20', '08:40', '09:00', '09:20', '09:40']],
  ['08:00', '10:30', ['08:00', '08:30', '09:00', '09:30', '10:00', '10:30']],
  ['23:00', '23:05', ['23:00', '23:01', '23:02', '23:03', '23:04', '23:05']],
])('a bar from %s to %s has six time labels', (from, to, times) => {
  expect(stateTimeLine([slice('运行', from, to)])?.times).toEqual(times)
})

test('a state has the colour of its first slice, and a period without data stays empty', () => {
  const line = stateTimeLine([
    slice('运行', '08:00', '09:00', 'green'),
    slice('停机', '09:00', '09:30', 'red'),
    { name: '故障', value: null },
    slice('运行', '09:45', '10:00', 'lime'),
  ])!
  expect(line.legend).toEqual([
    { name: '运行', color: 'green' },
    { name: '停机', color: 'red' },
  ])
  // The whole period is 120 minutes. The last slice starts after 105 of them, at 0.875, and the
  // gap from 09:30 to 09:45 has no bar.
  expect(line.bars).toEqual([
    { name: '运行', color: 'green', start: 0, length: 0.5 },
    { name: '停机', color: 'red', start: 0.5, length: 0.25 },
    { name: '运行', color: 'green', start: 0.875, length: 0.125 },
  ])
  expect(stateTimeLine([])).toBeUndefined()
})

test('the efficiency comes as a fraction, and is shown in percent', () => {
  const points = [{ pointData: '08:00', oeeData: 0.5 }, { oeeData: '0.07' }, { pointData: '10:00' }]
  expect(oeeSeries(points)).toMatchObject({
    categories: ['08:00', '', '10:00'],
    series: [{ name: 'OEE', data: [50, 7, null] }],
  })
})
