/*
 * Takes one material request from draft through submission, issue and return, checking that the
 * task's sums fall only once the returned goods are received.
 */
import { expect, test } from 'vitest'
import { createFactory } from '../factory'

test('the issued quantity of a task excludes what the warehouse has taken back', () => {
  const { production, receipts } = createFactory()
  const { requests, tasks } = production
  const task = tasks.byCode('SC2601#20')!
  // Without a material number the sum covers all materials of the task, so later checks compare
  // against this starting value.
  const before = task.issuedQuantity()
  const request = requests.add({ taskId: task.code, detailList: [{ itemCode: 'M-2002', applyPickQty: 30 }] })
  // A draft does not count as submitted.
  expect(requests.submittedFor(task.code, 'M-2002')).toBe(0)
  requests.submit(request)
  const [{ issueLine }] = request.lines
  issueLine!.issuedQuantity = 20
  expect([requests.submittedFor(task.code, 'M-2002'), task.issuedQuantity() - before]).toEqual([30, 20])

  const returnReceipt = receipts.add('PICK_RETURN_IN', [['M-2002', 5]])
  returnReceipt.lines[0].enteredFields = { sourceDetailId: issueLine!.id }
  // The receipt exists, but nothing is received yet, and only received quantities are subtracted.
  expect(task.issuedQuantity() - before).toBe(20)
  const place = { factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: '', shelfCode: '' }
  receipts.put(returnReceipt, returnReceipt.lines[0], place, { batchNo: '', quantity: 5, serials: [] })
  // Both sums lose the 5 returned: 30 - 5 = 25 and 20 - 5 = 15.
  expect([requests.submittedFor(task.code, 'M-2002'), task.issuedQuantity() - before]).toEqual([25, 15])
})
