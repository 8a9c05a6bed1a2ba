/*
 * Checks that weighed reports change the reported quantity by differences and leave alone what
 * ordinary reports added. One task goes through inserting, updating and deleting.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('weighed reports add to the quantities that others have reported', () => {
  const { factory, ask } = asUser()
  const task = factory.production.tasks.byCode('SC2601#20')!
  const [user] = factory.people
  const operation = { orderCode: 'SC2601', opCode: '20' }

  const line = { productCode: task.order.materialNo, mainQuantity: 12, pushWarehouseCode: 'W102' }
  factory.production.reports.report(user, task, [line], false)
  ask('me/productionReportRecord/insert', { ...operation, operateWeight: 80, operateNum: 3 })
  ask('me/productionReportRecord/insert', { ...operation, operateWeight: 20, operateNum: 1, quality: '0' })
  // The task starts with 40, the ordinary report adds 12 and the good record 3. The reject adds
  // nothing.
  expect(task.reportedQuantity).toBe(40 + 12 + 3)
  // Newer records come first, so the reject is at index 0 and the good record at index 1.
  const [, { id }] = ask<{ id: string }[]>('me/productionReportRecord/queryList', operation)
  ask('me/productionReportRecord/update/{id}', { id, operateWeight: 100, operateNum: 4 })
  expect(task.reportedQuantity).toBe(40 + 12 + 4)
  ask('me/productionReportRecord/deleteBatch', [{ id }])
  expect(task.reportedQuantity).toBe(40 + 12)
})
