/*
 * Tests how material moves between stock and tasks: serial numbers, the share used by reported
 * pieces, batch numbers that several materials share, and tasks limited to one batch. Each test
 * creates its own factory and compares stock before and after.
 */
import { expect, test } from 'vitest'
import { asUser } from '../asUser'
import { createFactory } from '../factory'

test('material returned from a task gets its serial numbers back', () => {
  const { production, stock } = createFactory()
  const { tasks, feeding } = production
  const task = tasks.byCode('SC2601#10')!
  const record = stock.records.find(({ materialNo }) => materialNo === 'M-2003')!
  // A copy, so that later changes to the record's list cannot alter the expected values.
  const before = [...record.serials]
  const fedBatch = feeding.feed(task, 'recordInputMaterial', record.batchNo, 3)!
  expect(record.serials).toEqual(before.slice(3))
  feeding.returnBatch(task, fedBatch.id, 1)
  expect(record.serials.length).toBe(record.quantity)
  feeding.returnBatch(task, fedBatch.id, 2)
  // Sorted, because returned numbers need not come back in their old positions.
  expect([...record.serials].sort()).toEqual(before)
})

test('material used for reported pieces is not returned', () => {
  const { ask, factory } = asUser('arvelin')
  const { stock, production } = factory
  const task = production.tasks.byCode('SC2601#10')!
  const { code, reportedQuantity } = task
  const [steel] = stock.records
  const bearings = stock.records.find(({ materialNo }) => materialNo === 'M-2002')!
  const [before, bearingsBefore] = [steel.quantity, bearings.quantity]
  const returnMaterial = () => ask('me/kzrMeInputMaterial/returnAlAtList', { code })
  production.feeding.feed(task, 'processInputMaterial', steel.batchNo, 60)
  production.feeding.feed(task, 'bomInputMaterial', bearings.batchNo, 30)
  returnMaterial()
  // No piece has been reported since the bearings were fed.
  expect(bearings.quantity).toBe(bearingsBefore)
  // The task started with 40 kg of another batch, and each piece uses half a kilogram.
  expect([reportedQuantity, steel.quantity]).toEqual([40, before])
  // 40 pieces at 0.5 kg use 20 of the first 40 kg, so one batch of 20 is returned. The 60 kg fed
  // later come back whole.
  expect(
    production.feeding.returnedBatches.filter(({ taskCode, quantity }) => taskCode === code && quantity === 20),
  ).toHaveLength(1)
  expect(returnMaterial()).toBe('该任务没有可退的物料')
  // Lowering the reported quantity, as for rejects, does not add returned material.
  production.feeding.feed(task, 'processInputMaterial', steel.batchNo, 7)
  // 30 pieces are now reported, but 40 were when the 7 kg were fed. `subtractUsed` counts the
  // difference of -10 as 0 pieces; otherwise 5 kg too much would return to stock.
  task.reportedQuantity -= 10
  returnMaterial()
  expect(steel.quantity).toBe(before)
})

test('feeding a batch number that two materials share takes only the first of them', () => {
  const { production, stock } = createFactory()
  const { tasks, feeding } = production
  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  stock.put(place, 'M-2001', 'DH1', 40)
  stock.put(place, 'M-2004', 'DH1', 3)
  expect(feeding.findRecords('DH1').map(({ quantity }) => quantity)).toEqual([40])
  // Both materials together hold 43, but only the 40 of the first one count, so nothing is fed.
  expect(feeding.feed(tasks.byCode('SC2601#10')!, 'processInputMaterial', 'DH1', 43)).toBeUndefined()
})

test('a task whose product is named after its material batch starts with a single batch', () => {
  const { tasks } = createFactory().production
  // Without the limit, the feeding mode would give the task a batch of each of its materials.
  expect(tasks.byCode('SC2601#20')!.fedBatches).toHaveLength(1)
})
