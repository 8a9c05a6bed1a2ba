import { expect, test } from 'vitest'
import { createFactory, type UserCall } from '../../factory'
import { weighing } from './weighing'

test('what is weighed counts beside what others have reported', () => {
  const factory = createFactory()
  const answers = weighing(factory)
  const task = factory.production.tasks.byCode('SC2601#20')!
  const [user] = factory.people
  const ask = (path: string, sent: object) => answers[`me/productionReportRecord/${path}`](sent as never, { user } as UserCall)
  const operation = { orderCode: 'SC2601', opCode: '20' }

  const line = { productCode: task.order.materialNo, mainQuantity: 12, pushWarehouseCode: 'W102' }
  factory.production.reports.report(user, task, [line], false)
  ask('insert', { ...operation, operateWeight: 80, operateNum: 3 })
  ask('insert', { ...operation, operateWeight: 20, operateNum: 1, quality: '0' })
  expect(task.reported).toBe(40 + 12 + 3)
  const [, { id }] = ask('queryList', operation) as { id: string }[]
  ask('update/{id}', { id, operateWeight: 100, operateNum: 4 })
  expect(task.reported).toBe(40 + 12 + 4)
  ask('deleteBatch', [{ id }])
  expect(task.reported).toBe(40 + 12)
})
