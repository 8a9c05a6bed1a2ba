/*
 * Checks the rules for the items of a check or upkeep form: their initial state, the search for a
 * missing value, and the removal of remarks.
 */
import { expect, test } from 'vitest'
import type { TemplateItem } from '../records'
import { judge, missingReading, templateItems } from './items'

test('new items are good at first, and keep all other fields that the service has sent', () => {
  // `sort` stands for a field that `TemplateItem` does not declare. It must survive, as must the
  // old value "4.1", while the result and the remark are reset.
  const stored = { id: 7, doneType: '2', doneStatus: '2', doneMessage: '4.1', remark: '漏油', sort: 3 }
  expect(templateItems([stored])).toEqual([{ ...stored, doneStatus: '1', remark: '' }])
  expect(templateItems(null)).toEqual([])
})

/**
 * The cast allows values outside the declared type, such as the number 0.
 */
const measured = (indexNo: number, doneMessage?: unknown) => ({ indexNo, doneType: '2', doneMessage }) as TemplateItem
test.each([
  { given: 'nothing', items: [], missing: undefined },
  {
    given: 'judged items and others without a value',
    items: [{ indexNo: 1, doneType: '1' }, { indexNo: 2 }],
    missing: undefined,
  },
  { given: 'two without a value', items: [measured(1, '4'), measured(3), measured(5, '')], missing: 3 },
  { given: 'null', items: [measured(1, null)], missing: 1 },
  { given: '0 and a blank, which are values', items: [measured(1, 0), measured(2, ' ')], missing: undefined },
  { given: 'types as numbers', items: [{ indexNo: 4, doneType: 2 as never }], missing: 4 },
])('the first missing value: $given', ({ items, missing }) => {
  // Compares only the number of the item. It is undefined if no value is missing.
  expect(missingReading(items)?.indexNo).toBe(missing)
})

test('the remark of an item is removed when the item becomes good, but not if it was good before', () => {
  const item: TemplateItem = { doneStatus: '1', remark: '已清洁' }
  judge(item, '1')
  expect(item.remark).toBe('已清洁')
  // Becoming bad keeps the remark. Only the change back to good clears it.
  judge(item, '2')
  judge(item, '1')
  expect(item).toEqual({ doneStatus: '1', remark: '' })
})
