/*
 * Runs inspections from request to effect and checks what they change in stock, production tasks
 * and patrols. Each test calls setUp with an account and a material number, sends its requests
 * with ask, and then reads the factory objects directly. Stock is measured as the difference from
 * the quantity at setup, so the expected numbers don't depend on what was in stock before.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'
import { sumOf } from '../../warehouse/quantities'

function setUp(account: string, materialNo: string) {
  const { ask, factory } = asUser(account)
  const user = factory.people.find(person => person.account === account)!
  const stockedQuantity = () =>
    sumOf(
      factory.stock.records.filter(record => record.materialNo === materialNo),
      ({ quantity }) => quantity,
    )
  const quantityBefore = stockedQuantity()
  return { ask, factory, user, added: () => stockedQuantity() - quantityBefore }
}

test('arrived goods go into stock once their inspection is approved', () => {
  const { ask, factory, user, added } = setUp('standard', 'M-1003')
  const { list } = ask<{ list: { arrivalNo: string }[] }>('purchaseArrival/getList', { pageSize: 50 })
  const [line] = ask<{ itemCode: string; arrivalQuantity: number }[]>(
    'purchaseArrival/getCensorshipInfo',
    list.map(({ arrivalNo }) => arrivalNo),
  ).filter(({ itemCode }) => itemCode === 'M-1003')
  const send = () => ask('purchaseArrival/censorshipArrivalDetail', [{ ...line, currentQuantity: line.arrivalQuantity }])
  // The first send uses up the whole arrived quantity, so the second is refused. Deleting the
  // inspection frees the quantity, and the third send succeeds.
  expect([send(), send()]).toEqual([undefined, '送检数量超出到货数量，请刷新'])
  ask('qr/taskCheckout/deleteBatch', { idArr: [factory.inspections.tasksOf(user)[0].id] })
  expect(send()).toBeUndefined()

  const [task] = factory.inspections.tasksOf(user)
  ask('qr/taskCheckout/getTaskBatch', { idArr: [task.id] })
  ask('qr/taskItemResult/allSucceed', { idArr: task.items.map(({ id }) => id) })
  // Submits the inspection, answers the open workflow tasks found by its business key, and returns
  // the stock added so far. It runs twice on the same task, so a rejected inspection must accept a
  // new submission.
  function decide(approve: number) {
    const result = { id: task.id, checkoutResult: '1', processSchemeId: '', processId: 'SP1001', ccUserList: [] }
    ask('qr/taskCheckout/submitApprove', result)
    const keyword = task.application!.businessKey
    const openTasks = ask<{ list: { taskId: string }[] }>('portal/workflow/queryTaskList', { type: '0', keyword }).list
    ask('portal/workflow/doTask', { taskIdList: openTasks.map(({ taskId }) => taskId), approve })
    return added()
  }
  // The elements are evaluated from left to right: stock before a decision, after the rejection,
  // and after the approval.
  expect([added(), decide(0), decide(1)]).toEqual([0, 0, line.arrivalQuantity])
})

test('only the quantity that the final inspection accepts goes into stock, and the rest is to be produced again', () => {
  const { ask, factory, user, added } = setUp('vantrel', 'M-2004')
  const task = factory.production.tasks.byCode('SC2601#40')!
  const { reportedQuantity } = task
  // The lines of 6 and 4 have the same product and become one inspection of 10. The 3 pieces of
  // M-2002 get their own inspection and don't count for the task.
  const panelLines = [6, 4].map(mainQuantity => ({ productCode: 'M-2004', mainQuantity }))
  const report = {
    productionOrderCode: task.code,
    checkFQCFlag: '1',
    list: [...panelLines, { productCode: 'M-2002', mainQuantity: 3 }],
  }
  ask('ime/web/kzrMeWorkOrderOperateRecord/submitReport', report)
  expect([added(), task.reportedQuantity - reportedQuantity]).toEqual([0, 10])

  const [bearings, { id, ...panels }] = factory.inspections.newerOf(user)
  expect([bearings, panels]).toMatchObject([
    { materCode: 'M-2002', batchNum: 3 },
    { materCode: 'M-2004', batchNum: 10 },
  ])
  const result = { id, inspResult: 'OK', peNum: 7, reNum: 3 }
  expect(ask('iqc/web/inspTask/sampleInsert', result)).toBeUndefined()
  expect(ask('iqc/web/inspTask/sampleInsert', result)).toBe('检验任务已完成，不能修改')
  // Of the 10 reported pieces 7 go into stock, and the other 3 are taken off the reported quantity
  // again, which leaves 7.
  expect([added(), task.reportedQuantity - reportedQuantity]).toEqual([7, 7])
})

test('a simple result finishes a period of a patrol, but a result with open items is refused', () => {
  const { ask, factory, user } = setUp('vantrel', 'M-2004')
  const period = factory.inspections
    .newerOf(user)
    .flatMap(({ periods }) => periods)
    .find(({ taskStatus }) => taskStatus === 'DJY')!
  const result = { id: period.id, inspResult: 'OK', sampleSize: '' }
  // An inspItems list, even an empty one, leads to the refusal for open items, while a body
  // without it is accepted. The refusal must come first, because the second call finishes the
  // period.
  expect(ask('iqc/web/inspPeriod/updateCommit', { ...result, inspItems: [] })).toMatch(/^还有\d+项未检验$/)
  expect(ask('iqc/web/inspPeriod/updateCommit', result)).toBeUndefined()
  expect(period.taskStatus).toBe('YWC')
})

test('a submitted patrol has the result of its time slots', () => {
  const { ask, factory, user } = setUp('quondel', 'M-2004')
  const patrols = factory.inspections.tasksOf(user).filter(({ businessScenario }) => businessScenario === 4)
  const handIn = ({ id, slots }: (typeof patrols)[number], subCheckoutResult: string) => {
    const { taskSubId, items } = slots[1]
    ask('qr/taskItemResult/allSucceed', { idArr: items.map(item => item.id) })
    ask('qr/taskCheckoutSub/submitFromApp', { taskCheckoutId: id, taskSubId, subCheckoutResult })
    ask('qr/taskCheckout/submitFromApp', { id, checkoutResult: '' })
  }
  handIn(patrols[0], '1')
  handIn(patrols[1], '2')
  // Status and result are joined into one text, so '41' is status 4 with result 1. The patrols
  // were submitted with an empty result, so the 1 and 2 come from their slots.
  expect(patrols.slice(0, 2).map(({ status, checkoutResult }) => status + checkoutResult)).toEqual(['41', '42'])
})
