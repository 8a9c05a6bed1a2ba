import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('pieces with numbers have them again when they come back from a task', () => {
  const { production, stock } = createFactory()
  const { tasks, feeding } = production
  const task = tasks.byCode('SC2601#10')!
  const record = stock.records.find(({ materialNo }) => materialNo === 'M-2003')!
  const before = [...record.serials]
  const fed = feeding.feed(task, 'recordInputMaterial', record.batchNo, 3)!
  expect(record.serials).toEqual(before.slice(3))
  feeding.giveBack(task, fed.id, 1)
  expect(record.serials.length).toBe(record.quantity)
  feeding.giveBack(task, fed.id, 2)
  expect([...record.serials].sort()).toEqual(before)
})
