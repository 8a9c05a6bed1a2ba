import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('a task has got what was issued for it and did not come back', () => {
  const { production, receipts } = createFactory()
  const { requests, tasks } = production
  const task = tasks.byCode('SC2601#20')!
  const before = task.issued()
  const request = requests.add({ taskId: task.code, detailList: [{ itemCode: 'M-2002', applyPickQty: 30 }] })
  // Only a draft, it has asked nobody yet.
  expect(requests.handedInFor(task.code, 'M-2002')).toBe(0)
  requests.handIn(request)
  const [{ issued }] = request.lines
  issued!.issued = 20
  expect([requests.handedInFor(task.code, 'M-2002'), task.issued() - before]).toEqual([30, 20])

  const back = receipts.add('PICK_RETURN_IN', [['M-2002', 5]])
  back.lines[0].entered = { sourceDetailId: issued!.id }
  expect(task.issued() - before).toBe(20)
  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  receipts.put(back, back.lines[0], place, { batchNo: '', quantity: 5, serials: [] })
  expect([requests.handedInFor(task.code, 'M-2002'), task.issued() - before]).toEqual([25, 15])
})
