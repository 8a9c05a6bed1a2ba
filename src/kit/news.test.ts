import { expect, test, vi } from 'vitest'
import { differences, newsOf } from './news'

const line = (id: number, quantity: number, remark = '') => ({ id, quantity, remark })

test.each<[string, unknown, unknown, string[]]>([
  ['lines in another order', [line(1, 5), line(2, 7)], [line(2, 7), line(1, 5)], []],
  ['pieces in another order', { pieces: ['S1', 'S2'] }, { pieces: ['S2', 'S1'] }, []],
  ['lines without ids in another order', [{ code: 'A' }, { code: 'B' }], [{ code: 'B' }, { code: 'A' }], []],
  ['one line of those that were turned round', [line(1, 5), line(2, 7)], [line(2, 8), line(1, 5)], ['/2/0/quantity']],
  ['one of several with the same id', [line(5, 1), line(5, 2)], [line(5, 2), line(5, 3)], ['/5/0/quantity']],
  ['how often something stands there', { of: [5, 5, 7] }, { of: [5, 7, 7] }, ['/of/+', '/of/+']],
  ['a first line', { lines: null }, { lines: [line(1, 5)] }, ['/lines/+']],
  ['a way of writing', { quantity: '5.0000', row_id: 'a' }, { quantity: 5, row_id: 'b' }, []],
])('two answers differ in %s', (_, one, other, places) => {
  expect(differences(one, other).map(({ at }) => at)).toEqual(places)
})

test.each<[string, object[], boolean]>([
  ['a link that is signed anew', [{ link: 'a' }, { link: 'b' }, { link: 'c' }], false],
  ['a remark', [{ remark: '' }, { remark: '划伤' }, { remark: '划伤' }], true],
  // He scans one piece after the other.
  ['a quantity, on which a colleague still works', [line(1, 1), line(1, 2), line(1, 3)], true],
])('asked once more, it is known whether it is news: %s', async (_, [seen, found, next], isNews) => {
  vi.useFakeTimers()
  const news = newsOf()
  const asked = news.ask(seen, found, async () => next)
  await vi.runAllTimersAsync()
  expect(news.isNews(seen, await asked)).toBe(isNews)
  vi.useRealTimers()
})

test('what a page has found out once need not be asked for again, but a count may be the work of anybody', async () => {
  const again = vi.fn(async () => ({ lines: [{ id: 1, time: '10:03', counted: '3' }] }))
  const [seen, found] = ['1', '2'].map(counted => ({ lines: [{ id: 1, time: `10:0${counted}`, counted }] }))
  await newsOf('/take').ask(seen, found, again)
  expect(again).toHaveBeenCalledTimes(1)

  const later = (time: string, counted: string) => ({ lines: [{ id: 9, time, counted }] })
  expect(newsOf('/take').isNews(later('11:01', '5'), later('11:02', '5'))).toBe(false)
  expect(newsOf('/take').isNews(later('11:01', '5'), later('11:02', '6'))).toBe(true)
  expect(newsOf('/move').isNews(later('11:01', '5'), later('11:02', '5'))).toBe(true)
})
