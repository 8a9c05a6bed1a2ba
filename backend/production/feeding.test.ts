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

test('of goods that came under one number, only one material is fed', () => {
  const { production, stock } = createFactory()
  const { tasks, feeding } = production
  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  stock.put(place, 'M-2001', 'DH1', 40)
  stock.put(place, 'M-2004', 'DH1', 3)
  expect(feeding.find('DH1').map(({ quantity }) => quantity)).toEqual([40])
  expect(feeding.feed(tasks.byCode('SC2601#10')!, 'processInputMaterial', 'DH1', 43)).toBeUndefined()
})

test('where a product is named after its batch, work begins with only one', () => {
  const { tasks } = createFactory().production
  expect(tasks.byCode('SC2601#20')!.fed).toHaveLength(1)
})
