import { expect, test } from 'vitest'
import { production, purchases, qualities, stock, uncollected, undelivered } from './lists'
import { choiceOf, findList, firstQuery, valueText, type RankedLists } from './rankedList'

const month = { year: '2024', month: '5', industryCode: '1000' }

/** What a list asks for when it opens, and the choice that is then shown as the current one. */
function opened(lists: RankedLists, type?: string, more = {}) {
  const params = { ...month, ...more }
  const list = findList(lists, { params, type })!
  const query = firstQuery(list, params)
  const sent = Object.entries(query).filter(([field]) => !(field in month))
  return [list.title, list.asks, Object.fromEntries(sent), choiceOf(list, query)?.label]
}

test('a list opens as its opener asked for it, else with its first choice, and shows the choice that is sent', () => {
  const home = { itemName: '', stockSortType: '1' }
  expect(opened(stock, 'dullStockNum', home)).toEqual(['呆滞库存数量', 'queryStockDullNumRate', home, '数量最高'])
  expect(opened(stock, 'stockNum')[2]).toEqual({ stockSortType: '1' })
  expect(opened(stock, 'stockNum', { stockSortType: 2 })[3]).toBe('占比最低')
  expect(opened(uncollected)[2]).toEqual({ unReturnSort: '1', invoicing: '' })
  expect(opened(qualities, 'productNum_1').slice(2)).toEqual([{ qualitySort: '1' }, '一次合格率'])
  expect(opened(qualities, 'productNum_2').slice(2)).toEqual([{ qualitySort: '3' }, '不合格率高'])
  expect(opened(production, 'abnormalNum').slice(2)).toEqual([{}, '处理时间最新'])
})

test('a screen with several lists opens none without a question, or for a name that is none of them', () => {
  expect(findList(purchases, { params: month, type: 'unReceiveNum' })?.title).toBe('未到货订单')
  expect(findList(purchases, { type: 'unReceiveNum' })).toBeUndefined()
  for (const type of [undefined, 'stockNum', 'constructor']) expect(findList(purchases, { params: month, type })).toBeUndefined()
  expect(findList(undelivered, {})?.title).toBe('未发货订单')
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
