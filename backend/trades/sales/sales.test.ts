/*
 * Checks sales orders through the services that the pages use: exact amounts, approval with its
 * warnings, and the differences between the accounts vantrel, lumbrisk and kelvarn. Requests are
 * made from the stored order, with changed lines and totals calculated again, so a refusal points
 * to the altered field. Inside a test the order of the calls matters, as each saved or decided
 * step sets the state from which the next one starts.
 */
import type { SalesOrderLine, StoredOrder } from '@/business/sales/records'
import { expect, test } from 'vitest'
import { totalsOf } from '../../sales/figures'
import { asSeller } from './asSeller'

function open(account: string) {
  const { ask, ...others } = asSeller(account)
  const order = (orderId: string) => ask<StoredOrder>('Order/queryOrderDetail', { orderId })
  /** A stored order with changed lines, as a page sends it. */
  function changedOrder(orderId: string, change: (line: SalesOrderLine) => object = () => ({}), more: object = {}) {
    const storedOrder = order(orderId)
    const lines = storedOrder.omProductInfoList!.map((line, index) => ({ ...line, ...change(line), index }))
    // The list of made products must match the lines while an order is in state 2, and must be
    // empty in other states, where null counts as empty.
    const producedCodes = lines
      .filter(({ isDirectSelling }) => isDirectSelling !== 'Y')
      .map(({ omProductmodel }) => omProductmodel)
    const omProductList = storedOrder.omState === '2' ? producedCodes : null
    // Totals are calculated from the changed lines, so a wrong line is reported as such and not as
    // a wrong total. The last argument can override anything before it.
    return { ...storedOrder, ...totalsOf(lines), omProductInfoList: lines, omProductList, operationCode: 'updateorder', ...more }
  }
  return { ask, order, changedOrder, ...others }
}

test('an order is rejected unless its amounts are correct to the cent, in each currency and unit', () => {
  const { ask, changedOrder } = open('vantrel')
  const save = (orderId: string, change: (line: SalesOrderLine) => object) => ask('Order/{id}', changedOrder(orderId, change))
  // Saving the order unchanged shows that the base is valid, so each refusal below comes from its
  // single change.
  expect(save('XS2612043', () => ({}))).toBe('操作成功')
  // The amounts are off by just one cent, the smallest step that has to be noticed.
  const cases: [fault: string, change: (line: SalesOrderLine) => object][] = [
    ['金额(含税)有误', line => ({ omTaxSaleAmount: Number(line.omTaxSaleAmount) + 0.01 })],
    ['税额有误', line => ({ omTaxAmount: Number(line.omTaxAmount) - 0.01 })],
    ['单价有误', line => ({ salesTaxUnitPrice: Number(line.salesTaxUnitPrice) + 0.01 })],
    ['转换系数有误', () => ({ meteringCoefficient: 12 })],
    ['数量的小数位有误', () => ({ omQuantity: 1.5 })],
  ]
  for (const [fault, change] of cases) expect(save('XS2612043', change)).toBe(`深沟球轴承: ${fault}`)
  // Here the lines are correct and only the total is replaced, which leads to the check of totals.
  expect(ask('Order/{id}', { ...changedOrder('XS2612043'), omTaxSaleAmount: 1 })).toBe('订单合计(omTaxSaleAmount)与产品不一致')
})

test('a submitted order can change its lines during approval, and is a draft again if rejected', () => {
  const { ask, order, changedOrder, decide } = open('vantrel')
  const confirm = { operationCode: 'confirm' }
  // Confirming without a template is refused before the incomplete product is mentioned.
  expect(ask('Order/{id}', changedOrder('XS2612042', undefined, confirm))).toBe('订单需要审批，请选择审批模板')
  const approvalChoice = { ...confirm, processId: 'flow-sales-order', ccUserList: ['hanxue'] }
  const warning = '产品M-2004的BOM不完整，是否继续？'
  // The question asked in advance and the saving itself give the same warning. Only examineFlag,
  // the user's consent, lets the order through.
  expect(ask('Order/queryProBomCompleteByUpdate', changedOrder('XS2612042', undefined, confirm))).toBe(warning)
  expect(ask('Order/{id}', changedOrder('XS2612042', undefined, approvalChoice))).toBe(warning)
  expect(ask('Order/{id}', changedOrder('XS2612042', undefined, { ...approvalChoice, examineFlag: true }))).toBe('操作成功')

  expect(order('XS2612042')).toMatchObject({ omState: '2', approvalInitUserName: '冯志远' })
  // In state 2 lines are still accepted, so the approver can add a remark while the order waits
  // for him.
  expect(
    ask(
      'Order/{id}',
      changedOrder('XS2612042', () => ({ remark: '加急' }), { ccUsers: [] }),
    ),
  ).toBe('操作成功')
  // A rejection resets the state but keeps the remark that was saved during the approval.
  decide('XS2612042', 0)
  expect(order('XS2612042')).toMatchObject({ omState: '0', omProductInfoList: [{ remark: '加急' }] })
  decide('XS2612031', 1)
  expect(order('XS2612031')).toMatchObject({ omState: '1', omStateCn: '已审核' })
  // Once an order has passed, sending lines at all is refused here, even unchanged ones.
  expect(ask('Order/{id}', changedOrder('XS2612031'))).toBe('订单已审核，不能修改产品')
  // Another user is the approver of this order.
  expect(ask('Order/{id}', changedOrder('XS2612040'))).toBe('订单审批中，不能修改')
  // Sending the order back works although changing it was refused just before.
  expect(ask('Order/returnOrder/{id}', order('XS2612040'))).toBe('回退成功')
  expect(order('XS2612040')).toMatchObject({ omState: '0' })
})

test('lumbrisk approves orders in its own approval centre; without approval, confirming an order twice passes it', () => {
  const lumbrisk = open('lumbrisk')
  // The same order as in the test above, but decided with a word in another approval centre
  // instead of a number.
  lumbrisk.decideInLumbrisk('XS2612031', 'Audit')
  expect(lumbrisk.order('XS2612031')).toMatchObject({ omState: '1', omStateCn: '已审核' })

  const { ask, order, changedOrder } = open('kelvarn')
  // The lines of a returned order can be changed, or omitted.
  const lines = () => order('XS2612027').omProductInfoList
  const changedRemark = { remark: '数量已核对' }
  expect(
    ask(
      'Order/{id}',
      changedOrder('XS2612027', () => changedRemark),
    ),
  ).toBe('操作成功')
  // With null instead of lines, a returned order keeps its stored ones. The remark saved just
  // before is therefore still there, and the totals sent must fit those lines.
  expect(ask('Order/{id}', changedOrder('XS2612027', undefined, { omProductInfoList: null }))).toBe('操作成功')
  expect(lines()).toMatchObject([changedRemark])
  // The first confirmation leads to state 2, the second to state 1. The body is built inside the
  // loop because the second one has to send the new state and its list of made products.
  for (const omState of ['2', '1']) {
    ask('Order/{id}', changedOrder('XS2612043', undefined, { operationCode: 'confirm' }))
    expect(order('XS2612043')).toMatchObject({ omState })
  }
})
