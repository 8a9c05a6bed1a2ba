/*
 * Tests reports on work orders through the same paths that the pages call, from booking to
 * withdrawal, receipts, wages and approval, and inspections as well. Each test calls setUp for its
 * own factory and works on the first order, whose quantity is 40. The steps within a test build on
 * one another, so their sequence matters.
 */
import { expect, test } from 'vitest'
import { countsPieces } from '@/business/workOrders/report/rules'
import { asUser } from '../../asUser'
import { timeText } from '../../records'
import type { Step } from '../../workOrders/steps'
import { settingsOf } from './settings'

function setUp() {
  const { factory, ask } = asUser()
  // The steps of this order depend on one another, and have no reports yet.
  const order = factory.workOrders.orders[0]
  // The wage equals the number of good pieces, so expected wages can be read from the quantities.
  // `more` comes last and can replace any field.
  const work = (step: Step, good: number, more: object = {}) => ({
    orderCode: order.orderCode,
    orderProcessId: step.id,
    repNum: good,
    unqualifiedNum: 0,
    pieceWage: good,
    repWorkAccount: 'standard',
    repWorkName: '陈立群',
    ...more,
  })
  const report = (...reports: object[]) => ask('kzrWmWorkOrderReport/insertReportList', reports)
  // Without an account the request comes from the default user, who is also the worker in `work`;
  // another account shows the list through that person's eyes.
  const records = (account?: string) =>
    ask<{ list: { id: string; userPermissionFlag: boolean; controlFlag: boolean }[] }>(
      'kzrWmWorkOrderOperateRecord/queryRecordList',
      { orderCode: order.orderCode },
      account,
    ).list
  const withdraw = (id: string, account?: string) => ask('kzrWmWorkOrderOperateRecord/cancelRecord', { id }, account)
  // Sends the order itself as the request, since the handler only reads its orderCode.
  const openQuantities = () =>
    ask<{ toDoNumber: number }[]>('kzrWmWorkOrder/queryProcessList', order).map(({ toDoNumber }) => toDoNumber)
  return { factory, ask, order, work, report, records, withdraw, openQuantities }
}

test('a step can only process pieces of the previous step, and reports are booked together or not at all', () => {
  const { order, work, report, records, withdraw, openQuantities } = setUp()
  const [first, second] = order.steps
  // Only the first step has open pieces at the start; the others wait for good pieces from the
  // step before.
  expect(openQuantities()).toEqual([40, 0, 0, 0])
  // Each report alone would fit, but 30 + 11 = 41 exceeds 40. The open quantities below show that
  // the first one was not booked either.
  expect(report(work(first, 30), work(first, 11))).toMatch('超过待报数量')
  expect(report(work(second, 1))).toMatch('超过待报数量')
  expect(openQuantities()).toEqual([40, 0, 0, 0])

  // The second report uses pieces from the first one in the same request. Open afterwards: 40 - 10
  // - 2 = 28, then 10 - 4 = 6, then 4. Bad pieces use up the quantity of their step but are not
  // passed on.
  expect(report(work(first, 10, { unqualifiedNum: 2 }), work(second, 4))).toBeUndefined()
  expect(openQuantities()).toEqual([28, 6, 4, 0])
  // The newest report comes first in the list.
  const [later, earlier] = records()
  expect([later.controlFlag, earlier.controlFlag]).toEqual([true, false])
  // Four of its pieces are already processed in the second step, so the later report has to be
  // withdrawn first.
  expect(withdraw(earlier.id)).toMatch('后续工序已报工')
  // This account neither sent the report nor worked on it, so the flag and the refusal below must
  // agree.
  expect(records('kelvarn')[0].userPermissionFlag).toBe(false)
  expect(withdraw(later.id, 'kelvarn')).toMatch('只能撤销自己的报工')
  withdraw(later.id)
  withdraw(earlier.id)
  expect(openQuantities()).toEqual([40, 0, 0, 0])

  // Set directly, without the handler for status changes, as only the effect on reports is tested.
  order.status = 3
  expect(report(work(first, 1))).toMatch('不在生产中')
})

test('every edition reports pieces, since the progress of orders depends on them', () => {
  const { factory } = setUp()
  // Comparing with an empty list makes a failure show the people concerned.
  expect(factory.people.filter(person => !countsPieces(settingsOf(person)))).toEqual([])
})

test('pieces of the last step create a receipt, which the warehouse puts into stock', () => {
  const { factory, ask, order, work, report, records, withdraw } = setUp()
  // The steps must be reported in sequence, because each one needs the 6 pieces of the step
  // before.
  for (const step of order.steps) report(work(step, 6))
  ask('kzrWmWorkOrder/finalInspection', [order.orderCode])
  // The batch is the 6 good pieces of the last step and not the planned 40.
  expect(order.inspections[0]).toMatchObject({ batchNum: 6 })
  // A function, because withdrawing and reporting again replaces the last receipt.
  const last = () => order.receipts.at(-1)!
  const first = last()
  expect(first).toMatchObject({ status: 'todo', lines: [{ materialNo: order.materialNo, requestedQuantity: 6 }] })
  // The newest report is the one on the last step, and its receipt disappears with it.
  withdraw(records()[0].id)
  expect(factory.receipts.receipts).not.toContain(first)

  // The previous step still has its 6 good pieces, so 5 can be reported again.
  report(work(order.steps.at(-1)!, 5))
  const place = { factoryCode: 'F1', warehouseCode: 'W102', shelfAreaCode: '', shelfCode: '' }
  factory.receipts.put(last(), last().lines[0], place, { batchNo: '', quantity: 5, serials: [] })
  factory.receipts.settle(last())
  // Once the pieces are in stock, the report can no longer be withdrawn. 5 of 40 pieces make the
  // order partly stocked.
  expect(withdraw(records()[0].id)).toMatch('已入库')
  expect(ask('kzrWmWorkOrder/queryOrderDetail', order)).toMatchObject({ inventoryStatusCn: '部分入库', stockInQuantity: 5 })
})

test('each worker of a shared report earns their share, which counts once for the day', () => {
  const { ask, order, work, report, records, withdraw } = setUp()
  const today = timeText().slice(0, 10)
  const period = { createStartTime: today, createEndTime: today, pageNo: 1, pageSize: 20 }
  const wageOf = (account: string) => {
    const query = { ...period, repAccountList: [account] }
    const { list } = ask<{ list: { pieceWage: number }[] }>('kzrWmWorkOrderOperateRecord/queryRepRecordAccountWagePage', query)
    return list[0]?.pieceWage ?? 0
  }
  // The day can already contain wages, so the test compares the increase and not the total.
  const wagesBefore = ['standard', 'dengwei'].map(wageOf)
  const worker = (account: string, good: number) => ({
    multiplayerRepWorkAccount: account,
    multiplayerRepWorkName: account,
    repNum: good,
    unqualifiedNum: 0,
    salary: good,
  })
  const sharedBy = (...goods: number[]) => ({
    multiplayerRepWorkDTOS: [worker('standard', goods[0]), worker('dengwei', goods[1])],
  })
  const [step] = order.steps
  // 7 + 2 = 9 does not match the 10 reported pieces; 7 + 3 does.
  expect(report(work(step, 10, sharedBy(7, 2)))).toMatch('与报工不符')
  expect(report(work(step, 10, sharedBy(7, 3)))).toBeUndefined()
  // Rounding removes the remainders of floating-point subtraction.
  expect(['standard', 'dengwei'].map((account, at) => Number((wageOf(account) - wagesBefore[at]).toFixed(6)))).toEqual([7, 3])

  const [{ id }] = records()
  const approve = () => ask('kzrWmWorkOrderOperateRecord/approveRecordList', { idList: [id] }, 'kelvarn')
  expect(approve()).toBeUndefined()
  // A second approval is refused, since the report is no longer open.
  expect(approve()).toMatch('已变更')
  expect(withdraw(id)).toMatch('已审批')
  // The person who approved the report finds it as well, once for each worker.
  const approvedRows = ask<{ list: object[] }>(
    'kzrWmWorkOrderOperateRecord/queryReportRecordPage',
    { ...period, recodeStatus: [2] },
    'kelvarn',
  ).list
  const rows = approvedRows.filter(row => 'repConfirmName' in row && row.repConfirmName === '钱慧敏')
  // One report with two shares gives two rows, each with the worker's own pieces and not the total
  // of 10.
  expect(rows).toMatchObject([{ totalNum: 7 }, { totalNum: 3 }])
})

test('an inspection of an order is in the list of the inspectors, and its result appears in the order', () => {
  const { factory, ask, order } = setUp()
  const { inspections, people } = factory
  const orderDetail = () => ask<object>('kzrWmWorkOrder/queryOrderDetail', order)
  ask('kzrWmWorkOrder/firstInspection', [order.orderCode])
  const [task] = inspections.tasksOf(people[0]).filter(({ productionWorkNo }) => productionWorkNo === order.orderCode)
  // Type '5' is the scenario that firstInspection passes on. The result stays null until the
  // inspection is finished.
  expect(ask('kzrWmWorkOrder/queryInspectionList', order)).toMatchObject([
    { checkCode: task.checkoutCode, checkType: '5', result: null },
  ])
  expect(orderDetail()).toMatchObject({ firstCheck: false })
  // Changes the task as its completion would. The order shows the result without a further
  // request, so its detail must read the task itself and not a copy.
  Object.assign(task, { status: '4', checkoutResult: '2' })
  expect(orderDetail()).toMatchObject({ firstCheck: true, firstCheckResult: false })
})
