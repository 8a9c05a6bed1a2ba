/*
 * Checks how a list is selected, which query it opens with and how its values read, using the real
 * list descriptions where possible. `openList` follows the steps of a page: find the list, build
 * its first query, then look up the choice that this query corresponds to.
 */
import { expect, test } from 'vitest'
import { production, purchases, qualities, stock, uncollected, undelivered } from './lists'
import { choiceOf, findList, firstQuery, valueText, type RankedLists } from './rankedList'

/**
 * These fields are the same in every query, so `openList` leaves them out of its result.
 */
const month = { year: '2024', month: '5', industryCode: '1000' }

/** Title, endpoint, query fields and selected choice of a list when it opens. */
function openList(lists: RankedLists, type?: string, more = {}) {
  const params = { ...month, ...more }
  const list = findList(lists, { params, type })!
  const query = firstQuery(list, params)
  const listFields = Object.entries(query).filter(([field]) => !(field in month))
  return [list.title, list.endpoint, Object.fromEntries(listFields), choiceOf(list, query)?.label]
}

test('a list opens with the query of its opener, else with its first choice, and shows which choice is selected', () => {
  const home = { itemName: '', stockSortType: '1' }
  expect(openList(stock, 'dullStockNum', home)).toEqual(['呆滞库存数量', 'queryStockDullNumRate', home, '数量最高'])
  expect(openList(stock, 'stockNum')[2]).toEqual({ stockSortType: '1' })
  // The opener may send the number 2 although the choice holds '2'; both are compared as text.
  expect(openList(stock, 'stockNum', { stockSortType: 2 })[3]).toBe('占比最低')
  expect(openList(uncollected)[2]).toEqual({ unReturnSort: '1', invoicing: '' })
  expect(openList(qualities, 'productNum_1').slice(2)).toEqual([{ qualitySort: '1' }, '一次合格率'])
  expect(openList(qualities, 'productNum_2').slice(2)).toEqual([{ qualitySort: '3' }, '不合格率高'])
  expect(openList(production, 'abnormalNum').slice(2)).toEqual([{}, '处理时间最新'])
})

test('a page with several lists opens none without a query or with an unknown type', () => {
  expect(findList(purchases, { params: month, type: 'unReceiveNum' })?.title).toBe('未到货订单')
  expect(findList(purchases, { type: 'unReceiveNum' })).toBeUndefined()
  // 'constructor' is inherited by every plain object, so a simple lookup by name would return a
  // function instead of undefined.
  for (const type of [undefined, 'stockNum', 'constructor']) expect(findList(purchases, { params: month, type })).toBeUndefined()
  expect(findList(undelivered, {})?.title).toBe('未发货订单')
  // A page with a single list may omit `params`, but a value that is not an object still selects
  // nothing.
  expect(findList(undelivered, { params: 'year' as never })).toBeUndefined()
})

test.each([
  [undefined, '元', '0元'],
  ['', '', '0'],
  ['1234567', '元', '1,234,567元'],
  [1234.5678, '件', '1,234.5678件'],
  ['12.5%', undefined, '12.5%'],
  [null, undefined, '--'],
])('a value of %s with the unit %s reads %s', (value, unit, text) => {
  expect(valueText({ value }, { caption: '', field: 'value', unit })).toBe(text)
})
