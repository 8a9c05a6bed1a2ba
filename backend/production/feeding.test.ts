import { expect, test } from 'vitest'
import { asUser } from '../asUser'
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

test('what pieces were made of does not come back with the rest', () => {
  const { ask, factory } = asUser('arvelin')
  const { stock, production } = factory
  const task = production.tasks.byCode('SC2601#10')!
  const { code, reported } = task
  const [steel] = stock.records
  const bearings = stock.records.find(({ materialNo }) => materialNo === 'M-2002')!
  const [before, bearingsBefore] = [steel.quantity, bearings.quantity]
  const giveBack = () => ask('me/kzrMeInputMaterial/returnAlAtList', { code })
  production.feeding.feed(task, 'processInputMaterial', steel.batchNo, 60)
  production.feeding.feed(task, 'bomInputMaterial', bearings.batchNo, 30)
  giveBack()
  // No piece was made since.
  expect(bearings.quantity).toBe(bearingsBefore)
  // It had begun with 40 kg of another batch, and each piece takes half a kilogram.
  expect([reported, steel.quantity]).toEqual([40, before])
  expect(production.feeding.returned.filter(({ taskCode, quantity }) => taskCode === code && quantity === 20)).toHaveLength(1)
  expect(giveBack()).toBe('该任务没有可退的物料')
  // Rejects bring nothing back.
  production.feeding.feed(task, 'processInputMaterial', steel.batchNo, 7)
  task.reported -= 10
  giveBack()
  expect(steel.quantity).toBe(before)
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
