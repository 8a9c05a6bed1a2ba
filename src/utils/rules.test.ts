/*
 * Runs one list of rules through `failures`, which collects every message, and `firstFailure`,
 * which stops at the first.
 */
import { expect, it } from 'vitest'
import { failures, firstFailure, type Rule } from './rules'

interface Form {
  factory: string
  lines?: { name: string; quantity: number }[]
}
const rules: Rule<Form>[] = [
  [form => !form.factory, '请选择厂别！'],
  [form => !form.lines, '请选择物料信息！'],
  // Relies on the rule before it.
  [form => form.lines!.some(line => !line.quantity), form => `${form.lines!.find(line => !line.quantity)!.name}数量不能为0`],
]

it('gives messages in the order of the rules', () => {
  const empty = [{ name: '螺丝', quantity: 0 }]
  // `failures` also runs the rules after a broken one, so `lines` must be present here or the last
  // rule would throw.
  expect(failures(rules, { factory: '', lines: empty })).toEqual(['请选择厂别！', '螺丝数量不能为0'])
  expect(firstFailure(rules, { factory: 'A', lines: empty })).toBe('螺丝数量不能为0')
  // An empty list is truthy and has no line without a quantity, so it breaks no rule.
  expect(firstFailure(rules, { factory: 'A', lines: [] })).toBeUndefined()
})

it('checks no rule after the first that fails', () => {
  expect(firstFailure(rules, { factory: 'A' })).toBe('请选择物料信息！')
})
