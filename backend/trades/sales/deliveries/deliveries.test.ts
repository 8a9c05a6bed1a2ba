import type { DeliverableLines, OrderedLine, StoredDelivery } from '@/business/sales/deliveries/records'
import type { StoredOrder } from '@/business/sales/records'
import type { DeliveryBatch, SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import { expect, test } from 'vitest'
import { deliveredLine } from '../../../sales/deliveryLines'
import { asSeller } from '../asSeller'

interface List<Row> {
  list: Row[]
}
interface Work {
  id: string
  stockOutNo: string
  stockOutWorkDetailVoList: { id: string; materialNo: string; currentStockOutQuantity: number }[]
}

function open(account: string) {
  const { ask, ...others } = asSeller(account)
  const linesOf = (custCode: string) =>
    ask<List<OrderedLine>>('DeliverOrder/queryDeliverDetailList', { custCode, pageNo: 1, pageSize: 50 }).list
  const waiting = (omProductInfoIds: string) =>
    ask<DeliverableLines>('DeliverOrder/querySelDeliverOrderDetail', { omProductInfoIds }).omDeliverProductInfoList!
  const head = (custCode: string, lines: SentLine[], more: object = {}) => ({
    custCode,
    omDeliverdate: '2026-12-20',
    omIsinspection: 'false',
    omCustContractAddr: '杭州市',
    omDeliverProductInfoList: lines,
    ...more,
  })
  const stored = (omDeliverorder: string) =>
    ask<StoredDelivery>('DeliverOrder/querySingleDeliverOrderInfo', { omDeliverorder, examineFlag: '' })
  const newest = () =>
    ask<List<StoredDelivery>>('DeliverOrder/queryDeliverOrderPageList', { pageNo: 1, pageSize: 1 }).list[0].omDeliverorder
  /** The warehouse issues so much of the first line of a delivery. */
  function issue(omDeliverorder: string, quantity: number) {
    const { list } = ask<List<{ stockOutNo: string; sourceNo?: string }>>('stock-out/query-sale-delivery-list', { pageSize: 50 })
    const { stockOutNo } = list.find(({ sourceNo }) => sourceNo === omDeliverorder)!
    const { id: stockOutId, stockOutWorkDetailVoList: lines } = ask<Work>('stock-out/query-work-info', { stockOutNo })
    const [{ id: stockOutCreateRelationId, materialNo }] = lines
    const line = { materialNo, stockOutCreateRelationId, currentQuantity: quantity, stockOutWorkBatchCommandList: [] }
    const work = { operationType: 'work', stockOutId, stockOutNo, stockOutWorkDetailCommandList: [line] }
    expect(ask('stock-out/stock-out-work', work)).toBeUndefined()
  }
  return { ask, linesOf, waiting, head, stored, newest, issue, ...others }
}

test('what is short in stock is delivered after a warning, issued by the warehouse, and given back when it is cancelled', () => {
  const { factory, ask, linesOf, waiting, head, stored, newest, issue } = open('vantrel')
  const cabinet = linesOf('KH-003').find(({ omProductmodel }) => omProductmodel === 'M-3001')!
  const delivered = () => ask<StoredOrder>('Order/queryOrderDetail', { orderId: 'XS2612018' }).omProductInfoList![0].omStockout
  const [line] = waiting(cabinet.id)
  expect(line).toMatchObject({ stockNum: 8, salesUnitQuantity: 12, hasDeliverQuantity: 3, waitDeliverQuantity: 9 })

  const body = head('KH-003', [deliveredLine(line, 8)], { dimensionType: 'order' })
  expect(ask('DeliverOrder/createByOverOrder', body)).toBe('产品M-3001库存不足，可用8，尚缺1，是否继续？')
  expect(ask('DeliverOrder/createByOverOrder', { ...body, examineFlag: true })).toBe('操作成功')
  expect(waiting(cabinet.id)).toMatchObject([{ waitDeliverQuantity: 1 }])
  const number = newest()
  expect(stored(number)).toMatchObject({ omState: 'forout', createdByName: '冯志远' })

  issue(number, 5)
  expect([stored(number).omState, delivered()]).toEqual(['outing', 8])
  issue(number, 3)
  expect([stored(number).omState, delivered()]).toEqual(['haveout', 11])

  expect(ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: number, omCancelReason: '客户改期' })).toBe('取消成功')
  expect([stored(number).omState, delivered()]).toEqual(['cancel', 3])
  expect(waiting(cabinet.id)).toMatchObject([{ stockNum: 8, waitDeliverQuantity: 9 }])
  // What had left before has numbers again too.
  ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: 'FH2612018', omCancelReason: '' })
  expect(factory.stock.records.at(-1)).toMatchObject({ materialNo: 'M-3001', quantity: 3, serials: { length: 3 } })
})

test('the progress of an order follows what has left of it', () => {
  const { ask, stored, issue } = open('arvelin')
  const progress = () =>
    ask<List<{ orderDeliverStateName: string }>>('kzrWmOrderProcess/queryOrderLinePage', { omOrderExact: 'SO2612001' }).list[0]
      .orderDeliverStateName
  expect([stored('FH2612050').omState, progress()]).toEqual(['forout', '未发货'])
  issue('FH2612050', 30)
  expect(progress()).toBe('发货进行中')
})

test('what leaves after an inspection waits for it, until the delivery is cancelled', () => {
  const { factory, ask, linesOf, waiting, head, newest } = open('bremoth')
  const [line] = waiting(linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-3002')!.id)
  const delivered = { ...deliveredLine(line, 10), omDeliverstock: 'W102' }
  expect(ask('DeliverOrder/createByOverOrder', head('KH-001', [delivered], { omIsinspection: 'true' }))).toBe('操作成功')
  const omDeliverorder = newest()
  const user = factory.people.find(({ account }) => account === 'bremoth')!
  const inspections = () => factory.inspections.tasksOf(user).filter(task => task.omDeliverOrder === omDeliverorder)
  expect(inspections()).toMatchObject([{ materialCode: 'M-3002', batchNum: 10, warehouseName: '成品仓' }])
  // Somebody has begun with it.
  const [{ id }] = inspections()
  ask('qr/taskCheckout/getTaskBatch', { idArr: [id] })
  ask('qr/taskCheckout/updateCheckoutFromApp', { id, checkoutResult: '1' })
  ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder, omCancelReason: '客户改期' })
  expect(inspections()).toEqual([])
})

test('nothing is taken that a delivery cannot be', () => {
  const { ask, linesOf, waiting, head, stored } = open('vantrel')
  const bolts = linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-2001')!
  const [line] = waiting(bolts.id)
  const boxes = deliveredLine(line, 120)
  expect(boxes).toMatchObject({ deliverUnitName: '盒', deliverUnitQuantity: 10, waitDeliverQuantity: 40 })
  const cases: [fault: string, lines: SentLine[], more?: object][] = [
    ['客户有误', [boxes], { custCode: 'KH-009' }],
    ['请选择产品信息', []],
    ['请填写客户联系方式', [boxes], { omCustContractAddr: '' }],
    ['M-2001：本次发货数量不能超过待发货数量', [deliveredLine(line, 492)]],
    // The same line twice, each within the limit.
    ['M-2001：本次发货数量不能超过待发货数量', [deliveredLine(line, 480), boxes]],
    ['M-2001：转换系数有误', [{ ...boxes, omDeliverquantity: 10 }]],
    ['M-2001：金额(含税)有误', [{ ...boxes, omTaxDeliverAmount: Number(boxes.omTaxDeliverAmount) + 0.02 }]],
    ['M-2001：发货仓库不能为空', [{ ...boxes, omDeliverstock: '' }], { omIsinspection: 'true' }],
    ['发货单不存在', [boxes], { id: bolts.id }],
    ['发货单号FH2612050已存在', [boxes], { omDeliverorder: 'FH2612050' }],
    ['发货单待出库，不能修改', [boxes], { id: stored('FH2612050').id, omDeliverorder: 'FH2612050' }],
  ]
  for (const [fault, lines, more] of cases)
    expect(ask('DeliverOrder/createByOverOrder', head('KH-001', lines, { dimensionType: 'order', ...more }))).toBe(fault)
  expect(ask('DeliverOrder/delete/{id}', { id: stored('FH2612050').id })).toBe('发货单待出库，不能删除')
  // A draft is sent the other way, and keeps its number.
  const draft = stored('FH2612052')
  const again = { ...draft, omDeliverProductInfoList: draft.deliverProductList, dimensionType: 'order' }
  expect(ask('DeliverOrder/createByCustomer', { ...again, operationCode: 'draft' })).toBe('保存成功')
  expect(ask('DeliverOrder/createByOverOrder', again)).toBe('操作成功')
  expect(stored('FH2612052')).toMatchObject({ id: draft.id, omState: 'forout' })
})

test('what is priced by weight costs as much as its rounded weight', () => {
  const { ask, linesOf, waiting, head } = open('quondel')
  const [line] = waiting(linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-3002')!.id)
  const weighed = { isDefault: '1', fzCoefficient: 0.333, omFzDeliverQuantity: 2.33, omUnitprice: 40.2655, omTaxUnitPrice: 45.5 }
  const send = (omTaxDeliverAmount: number, omDeliverAmount: number) => {
    const sent = { ...deliveredLine(line, 7), ...weighed, omTaxDeliverAmount, omDeliverAmount, omDeliverstock: 'W102' }
    return ask('DeliverOrder/createByOverOrder', head('KH-001', [sent], { examineFlag: true }))
  }
  expect([send(106.06, 93.86), send(106.02, 93.82)]).toEqual(['M-3002：金额(含税)有误', '操作成功'])
})

test('the centre of lumbrisk decides about deliveries: passed, they wait to be issued, refused, they are drafts again', () => {
  const { ask, head, stored, newest, factory, decideLed: decide } = open('lumbrisk')
  expect(stored('FH2612008')).toMatchObject({ omState: 'waitAudit', deliverProductList: [{ stockNum: expect.any(Number) }, {}] })
  decide('FH2612008', 'Audit')
  expect(stored('FH2612008').omState).toBe('forout')

  const { deliverProductList } = factory.deliveries.find({ account: 'lumbrisk' }, 'FH2612053')!
  const body = head('KH-001', deliverProductList, { operationCode: 'confirm' })
  expect(ask('DeliverOrder/createByCustomer', body)).toBe('审批模板不存在')
  expect(ask('DeliverOrder/createByCustomer', { ...body, processId: 'flow-document' })).toBe('操作成功')
  const number = newest()
  expect(ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: number, omCancelReason: '' })).toBe('发货单待审核，不能取消')
  decide(number, 'Reject')
  expect(stored(number).omState).toBe('draft')
})

test('arvelin delivers what it weighs in large packages of small packets, from the batches that it names', () => {
  const { factory, ask, head, stored, newest } = open('arvelin-b')
  const place = { materialNo: 'M-1003', warehouseCode: 'W101', saleMethod: 'byLargePackage' }
  const [batch, other] = ask<DeliveryBatch[]>('DeliverProductInfo/queryBatchNoStorage', place)
  expect(batch).toMatchObject({ grammage: 250, batchNoUnitNum: Number(batch.availableQuantity) * 4 })
  expect(ask('DeliverProductInfo/queryBatchNoStorage', { ...place, batchNo: other.batchNo })).toEqual([other])

  const { deliverProductList } = stored('FH2612049')
  // 10 large packages of 20 packets, and one on top.
  const leaving = { ...batch, quantity: 50, unitNum: 200, multipleQuantity: 5, multipleUnitNum: 20 }
  const line = { ...deliverProductList![0], batchNoList: [leaving] }
  const send = (change: object) =>
    ask('DeliverOrder/createByCustomer', head('KH-001', [{ ...line, ...change }], { omIsinspection: 'true' }))
  expect(send({ packageAmount: '' })).toBe('M-1003：按大包时，每大包、批次号不能为空')
  expect(send({ packageAmount: 25 })).toBe('M-1003：发货数量与批次不一致')
  expect(send({ omDeliverstock: 'W102' })).toBe(`M-1003：批次${batch.batchNo}不在发货仓库`)
  expect(send({ batchNoList: [{ ...leaving, multipleQuantity: 5000 }] })).toBe(`M-1003：批次${batch.batchNo}可用库存不足`)
  expect(send({})).toBe('操作成功')

  // The warehouse weighs it, and knows the batch.
  const sourceNo = newest()
  const { list } = ask<List<{ stockOutNo: string }>>('stock-out/query-sale-delivery-list', { pageSize: 50 })
  const { stockOutNo } = list.find(issue => sourceNo === (issue as { sourceNo?: string }).sourceNo)!
  expect(ask('stock-out/query-work-info', { stockOutNo })).toMatchObject({
    stockOutWorkDetailVoList: [
      { stockOutQuantity: 55, stockOutWorkDetailBatchVoList: [{ batchNo: batch.batchNo, quantity: 55 }] },
    ],
  })
  const user = factory.people.find(({ account }) => account === 'arvelin-b')!
  expect(factory.inspections.tasksOf(user)[0]).toMatchObject({ omDeliverOrder: sourceNo, batchNum: 55 })
})
