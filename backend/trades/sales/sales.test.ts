import type { SalesOrderLine, StoredOrder } from '@/business/sales/records'
import { expect, test } from 'vitest'
import { totalsOf } from '../../sales/figures'
import { asSeller } from './asSeller'

function open(account: string) {
  const { ask, ...others } = asSeller(account)
  const order = (orderId: string) => ask<StoredOrder>('Order/queryOrderDetail', { orderId })
  /** A stored order as a page sends it back, with other lines. */
  function changed(orderId: string, change: (line: SalesOrderLine) => object = () => ({}), more: object = {}) {
    const stored = order(orderId)
    const lines = stored.omProductInfoList!.map((line, index) => ({ ...line, ...change(line), index }))
    const made = lines.filter(({ isDirectSelling }) => isDirectSelling !== 'Y').map(({ omProductmodel }) => omProductmodel)
    const omProductList = stored.omState === '2' ? made : null
    return { ...stored, ...totalsOf(lines), omProductInfoList: lines, omProductList, operationCode: 'updateorder', ...more }
  }
  return { ask, order, changed, ...others }
}

test('an order is taken only with amounts that agree to the cent, in each currency and unit', () => {
  const { ask, changed } = open('vantrel')
  const save = (orderId: string, change: (line: SalesOrderLine) => object) => ask('Order/{id}', changed(orderId, change))
  expect(save('XS2612043', () => ({}))).toBe('操作成功')
  const cases: [fault: string, change: (line: SalesOrderLine) => object][] = [
    ['金额(含税)有误', line => ({ omTaxSaleAmount: Number(line.omTaxSaleAmount) + 0.01 })],
    ['税额有误', line => ({ omTaxAmount: Number(line.omTaxAmount) - 0.01 })],
    ['单价有误', line => ({ salesTaxUnitPrice: Number(line.salesTaxUnitPrice) + 0.01 })],
    ['转换系数有误', () => ({ meteringCoefficient: 12 })],
    ['数量的小数位有误', () => ({ omQuantity: 1.5 })],
  ]
  for (const [fault, change] of cases) expect(save('XS2612043', change)).toBe(`深沟球轴承: ${fault}`)
  expect(ask('Order/{id}', { ...changed('XS2612043'), omTaxSaleAmount: 1 })).toBe('订单合计(omTaxSaleAmount)与产品不一致')
})

test('what was submitted waits for its approval, in which its lines may change; refused, it is a draft again', () => {
  const { ask, order, changed, decide } = open('vantrel')
  const confirm = { operationCode: 'confirm' }
  expect(ask('Order/{id}', changed('XS2612042', undefined, confirm))).toBe('订单需要审批，请选择审批模板')
  const sent = { ...confirm, processId: 'flow-sales-order', ccUserList: ['hanxue'] }
  const warning = '产品M-2004的BOM不完整，是否继续？'
  expect(ask('Order/queryProBomCompleteByUpdate', changed('XS2612042', undefined, confirm))).toBe(warning)
  expect(ask('Order/{id}', changed('XS2612042', undefined, sent))).toBe(warning)
  expect(ask('Order/{id}', changed('XS2612042', undefined, { ...sent, examineFlag: true }))).toBe('操作成功')

  expect(order('XS2612042')).toMatchObject({ omState: '2', approvalInitUserName: '冯志远' })
  expect(
    ask(
      'Order/{id}',
      changed('XS2612042', () => ({ remark: '加急' }), { ccUsers: [] }),
    ),
  ).toBe('操作成功')
  decide('XS2612042', 0)
  expect(order('XS2612042')).toMatchObject({ omState: '0', omProductInfoList: [{ remark: '加急' }] })
  decide('XS2612031', 1)
  expect(order('XS2612031')).toMatchObject({ omState: '1', omStateCn: '已审核' })
  expect(ask('Order/{id}', changed('XS2612031'))).toBe('订单已审核，不能修改产品')
  // Somebody else decides about this one.
  expect(ask('Order/{id}', changed('XS2612040'))).toBe('订单审批中，不能修改')
  expect(ask('Order/returnOrder/{id}', order('XS2612040'))).toBe('回退成功')
  expect(order('XS2612040')).toMatchObject({ omState: '0' })
})

test('the centre of lumbrisk decides about the same orders; without an approval, whoever confirms twice passes one', () => {
  const lumbrisk = open('lumbrisk')
  lumbrisk.decideLed('XS2612031', 'Audit')
  expect(lumbrisk.order('XS2612031')).toMatchObject({ omState: '1', omStateCn: '已审核' })

  const { ask, order, changed } = open('kelvarn')
  // Whoever gets an order back may mend its lines, and need not send them.
  const lines = () => order('XS2612027').omProductInfoList
  const note = { remark: '数量已核对' }
  expect(
    ask(
      'Order/{id}',
      changed('XS2612027', () => note),
    ),
  ).toBe('操作成功')
  expect(ask('Order/{id}', changed('XS2612027', undefined, { omProductInfoList: null }))).toBe('操作成功')
  expect(lines()).toMatchObject([note])
  for (const omState of ['2', '1']) {
    ask('Order/{id}', changed('XS2612043', undefined, { operationCode: 'confirm' }))
    expect(order('XS2612043')).toMatchObject({ omState })
  }
})
