import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { keptGrams, keptWaste } from './limits'
import { relatedRules, type Related } from './related'
import { firstUnit, fromSecond, toSecond } from './secondUnit'

test.each([
  [keptGrams, '999.99', '999.99', undefined],
  [keptGrams, '12.345', '12.35', undefined],
  [keptGrams, '1000', '', /克重范围/],
  [keptGrams, '-1', '', /克重范围/],
  [keptWaste, '0', '0.0000', undefined],
  [keptWaste, '12.5', '12.5000', undefined],
  [keptWaste, '', '', undefined],
  [keptWaste, '-0.1', '', /不可小于0/],
  [keptWaste, '1000000', '', /最大输入限制/],
])('%o keeps %s as "%s"', (keep, typed, kept, fault) => {
  expect(keep(typed)).toEqual({ kept, ...(fault && { fault: expect.stringMatching(fault) }) })
})

test('a quantity in the second unit, and back', () => {
  expect([toSecond('0.1', 3), toSecond('', 3), toSecond(5, '')]).toEqual([0.3, '', 0])
  expect([fromSecond(10, '3'), fromSecond('', 3)]).toEqual([3.333333, ''])
  const units = [
    { unitName: '箱', unitCode: 'BOX' },
    { unitName: '千克', unitCode: 'KG', defaultUnit: 1 },
  ]
  expect([firstUnit(units), firstUnit(units.slice(0, 1)), firstUnit([])]).toEqual([units[1], units[0], undefined])
})

const [process, worker] = [{}, {}]
test.each<[string | undefined, Related]>([
  [undefined, { isTyped: true, price: '' }],
  ['请选择关联工序!', { isTyped: true, worker }],
  ['请选择关联工序!', { isTyped: true, price: 0 }],
  ['请选择关联工人!', { isTyped: true, process, price: 1 }],
  ['请填写关联计件单价!', { isTyped: true, process, worker, price: '' }],
  ['请配置关联计件单价!', { isTyped: false, process, worker, price: null }],
  [undefined, { isTyped: false, process, worker, price: 0 }],
])('%s', (fault, related) => {
  expect(firstFailure(relatedRules, related)).toBe(fault)
})
