/*
 * Tests deliveries through the same request paths that the pages use, from creation over approval
 * and warehouse issue to cancellation. Each test opens a factory of its own for one account, so
 * stock and orders changed in one test do not reach another. Within a test the steps build on each
 * other, and the expected numbers depend on the initial records and on everything sent before.
 * Helpers query again on each call, which lets a test compare the state before and after a step.
 */
import type { DeliverableLines, OrderedLine, StoredDelivery } from '@/business/sales/deliveries/records'
import type { StoredOrder } from '@/business/sales/records'
import type { DeliveryBatch, SentLine } from '@/pages/arvelin/sales/deliveries/records'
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

/**
 * The account decides which tenant rules apply, so each test picks the one whose behaviour it
 * needs.
 */
function open(account: string) {
  const { ask, ...others } = asSeller(account)
  const linesOf = (custCode: string) =>
    ask<List<OrderedLine>>('DeliverOrder/queryDeliverDetailList', { custCode, pageNo: 1, pageSize: 50 }).list
  // Takes line ids joined by commas. Lines with nothing left to deliver are missing from the
  // result.
  const openLines = (omProductInfoIds: string) =>
    ask<DeliverableLines>('DeliverOrder/querySelDeliverOrderDetail', { omProductInfoIds }).omDeliverProductInfoList!
  // The defaults are meant to pass the head checks. Fields in more are spread last and replace
  // them, which is how a test brings in a single fault.
  const deliveryBody = (custCode: string, lines: SentLine[], more: object = {}) => ({
    custCode,
    omDeliverdate: '2026-12-20',
    omIsinspection: 'false',
    omCustContractAddr: '杭州市',
    omDeliverProductInfoList: lines,
    ...more,
  })
  const storedDelivery = (omDeliverorder: string) =>
    ask<StoredDelivery>('DeliverOrder/querySingleDeliverOrderInfo', { omDeliverorder, examineFlag: '' })
  // Relies on the list starting with the newest delivery, so call it before another one is
  // created.
  const newestNumber = () =>
    ask<List<StoredDelivery>>('DeliverOrder/queryDeliverOrderPageList', { pageNo: 1, pageSize: 1 }).list[0].omDeliverorder
  /** Issues a quantity of the first line of a delivery from the warehouse. */
  function issue(omDeliverorder: string, quantity: number) {
    // The warehouse has its own document number. It is found through sourceNo, which holds the
    // number of the delivery.
    const { list } = ask<List<{ stockOutNo: string; sourceNo?: string }>>('stock-out/query-sale-delivery-list', { pageSize: 50 })
    const { stockOutNo } = list.find(({ sourceNo }) => sourceNo === omDeliverorder)!
    const { id: stockOutId, stockOutWorkDetailVoList: lines } = ask<Work>('stock-out/query-work-info', { stockOutNo })
    // The work command refers to the line by the id from this reply, so the information has to be
    // queried before each issue.
    const [{ id: stockOutCreateRelationId, materialNo }] = lines
    const line = { materialNo, stockOutCreateRelationId, currentQuantity: quantity, stockOutWorkBatchCommandList: [] }
    const work = { operationType: 'work', stockOutId, stockOutNo, stockOutWorkDetailCommandList: [line] }
    // Success has no content here. A refusal would come back as its message and fail the test at
    // this point.
    expect(ask('stock-out/stock-out-work', work)).toBeUndefined()
  }
  return { ask, linesOf, openLines, deliveryBody, storedDelivery, newestNumber, issue, ...others }
}

test('a delivery that exceeds the stock needs a confirmation, is issued by the warehouse, and is reversed when cancelled', () => {
  const { factory, ask, linesOf, openLines, deliveryBody, storedDelivery, newestNumber, issue } = open('vantrel')
  const cabinet = linesOf('KH-003').find(({ omProductmodel }) => omProductmodel === 'M-3001')!
  const shippedQuantity = () =>
    ask<StoredOrder>('Order/queryOrderDetail', { orderId: 'XS2612018' }).omProductInfoList![0].omStockout
  const [line] = openLines(cabinet.id)
  // Of 12 ordered pieces 3 were shipped earlier, which leaves 9 open, but only 8 are in stock.
  expect(line).toMatchObject({ stockNum: 8, salesUnitQuantity: 12, hasDeliverQuantity: 3, waitDeliverQuantity: 9 })

  const body = deliveryBody('KH-003', [deliveredLine(line, 8)], { dimensionType: 'order' })
  // The shortage is measured against the 9 open pieces, not the 8 that are sent: 9 - 8 = 1.
  expect(ask('DeliverOrder/createByOverOrder', body)).toBe('产品M-3001库存不足，可用8，尚缺1，是否继续？')
  expect(ask('DeliverOrder/createByOverOrder', { ...body, examineFlag: true })).toBe('操作成功')
  // The delivery counts against the order as soon as it is submitted, before the warehouse issues
  // anything: 9 - 8 = 1.
  expect(openLines(cabinet.id)).toMatchObject([{ waitDeliverQuantity: 1 }])
  const number = newestNumber()
  expect(storedDelivery(number)).toMatchObject({ omState: 'forout', createdByName: '冯志远' })

  issue(number, 5)
  // The 3 pieces shipped earlier count as well: 3 + 5 = 8. The delivery stays open for the other
  // 3.
  expect([storedDelivery(number).omState, shippedQuantity()]).toEqual(['outing', 8])
  issue(number, 3)
  // 5 + 3 covers the 8 pieces of the delivery, and the order is at 3 + 8 = 11.
  expect([storedDelivery(number).omState, shippedQuantity()]).toEqual(['haveout', 11])

  expect(ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: number, omCancelReason: '客户改期' })).toBe('取消成功')
  // Cancelling takes back only the 8 pieces of this delivery, so the earlier 3 remain shipped.
  expect([storedDelivery(number).omState, shippedQuantity()]).toEqual(['cancel', 3])
  expect(openLines(cabinet.id)).toMatchObject([{ stockNum: 8, waitDeliverQuantity: 9 }])
  // Goods that were shipped earlier get serial numbers again as well.
  ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: 'FH2612018', omCancelReason: '' })
  // The return is the last stock record, with one serial number for each of the 3 pieces.
  expect(factory.stock.records.at(-1)).toMatchObject({ materialNo: 'M-3001', quantity: 3, serials: { length: 3 } })
})

test('the delivery progress of an order follows the shipped quantity', () => {
  const { ask, storedDelivery, issue } = open('arvelin')
  const progress = () =>
    ask<List<{ orderDeliverStateName: string }>>('kzrWmOrderProcess/queryOrderLinePage', { omOrderExact: 'SO2612001' }).list[0]
      .orderDeliverStateName
  // Submitting alone does not count as progress. The delivery waits for the warehouse, and nothing
  // of the order is shipped.
  expect([storedDelivery('FH2612050').omState, progress()]).toEqual(['forout', '未发货'])
  issue('FH2612050', 30)
  expect(progress()).toBe('发货进行中')
})

test('a delivery with inspection has inspection tasks until it is cancelled', () => {
  const { factory, ask, linesOf, openLines, deliveryBody, newestNumber } = open('bremoth')
  const [line] = openLines(linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-3002')!.id)
  // A delivery with inspection needs a warehouse on each line, so one is set explicitly.
  const deliveryLine = { ...deliveredLine(line, 10), omDeliverstock: 'W102' }
  expect(ask('DeliverOrder/createByOverOrder', deliveryBody('KH-001', [deliveryLine], { omIsinspection: 'true' }))).toBe(
    '操作成功',
  )
  const omDeliverorder = newestNumber()
  const user = factory.people.find(({ account }) => account === 'bremoth')!
  const inspections = () => factory.inspections.tasksOf(user).filter(task => task.omDeliverOrder === omDeliverorder)
  expect(inspections()).toMatchObject([{ materialCode: 'M-3002', batchNum: 10, warehouseName: '成品仓' }])
  // The inspection has been started.
  const [{ id }] = inspections()
  // Starting a task and recording its result first shows that cancelling also removes tasks that
  // have been worked on.
  ask('qr/taskCheckout/getTaskBatch', { idArr: [id] })
  ask('qr/taskCheckout/updateCheckoutFromApp', { id, checkoutResult: '1' })
  ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder, omCancelReason: '客户改期' })
  expect(inspections()).toEqual([])
})

test('invalid deliveries are rejected', () => {
  const { ask, linesOf, openLines, deliveryBody, storedDelivery } = open('vantrel')
  const bolts = linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-2001')!
  const [line] = openLines(bolts.id)
  // A box holds 12 pieces: 120 pieces are 10 boxes, and the 40 open boxes are 480 pieces.
  const boxes = deliveredLine(line, 120)
  expect(boxes).toMatchObject({ deliverUnitName: '盒', deliverUnitQuantity: 10, waitDeliverQuantity: 40 })
  // Each row is the expected message, the lines, and head fields that replace the defaults. The
  // quantity 492 is 41 full boxes, one more than is open, so the packing unit is not what fails.
  // Two lines of 480 and 120 pass one by one, but their sum of 600 does not.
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
    ['发货单待出库，不能修改', [boxes], { id: storedDelivery('FH2612050').id, omDeliverorder: 'FH2612050' }],
  ]
  // All cases share one factory. Each has to be refused without being saved, since an accepted one
  // would reduce the open quantity for the next.
  for (const [fault, lines, more] of cases)
    expect(ask('DeliverOrder/createByOverOrder', deliveryBody('KH-001', lines, { dimensionType: 'order', ...more }))).toBe(fault)
  expect(ask('DeliverOrder/delete/{id}', { id: storedDelivery('FH2612050').id })).toBe('发货单待出库，不能删除')
  // A draft that is submitted for an order keeps its number.
  const draft = storedDelivery('FH2612052')
  // The stored delivery has its lines under deliverProductList, while a request carries them under
  // omDeliverProductInfoList.
  const submitted = { ...draft, omDeliverProductInfoList: draft.deliverProductList, dimensionType: 'order' }
  // Saving as a draft comes first, so that the submission below changes an existing delivery
  // instead of creating one.
  expect(ask('DeliverOrder/createByCustomer', { ...submitted, operationCode: 'draft' })).toBe('保存成功')
  expect(ask('DeliverOrder/createByOverOrder', submitted)).toBe('操作成功')
  expect(storedDelivery('FH2612052')).toMatchObject({ id: draft.id, omState: 'forout' })
})

test('amounts of products priced by weight follow from the rounded weight', () => {
  const { ask, linesOf, openLines, deliveryBody } = open('quondel')
  const [line] = openLines(linesOf('KH-001').find(({ omProductmodel }) => omProductmodel === 'M-3002')!.id)
  // 7 pieces weigh 7 × 0.333 = 2.331, which is rounded to 2.33 before it is multiplied by a price.
  const weightFields = {
    isDefault: '1',
    fzCoefficient: 0.333,
    omFzDeliverQuantity: 2.33,
    omUnitprice: 40.2655,
    omTaxUnitPrice: 45.5,
  }
  const send = (omTaxDeliverAmount: number, omDeliverAmount: number) => {
    const weighedLine = {
      ...deliveredLine(line, 7),
      ...weightFields,
      omTaxDeliverAmount,
      omDeliverAmount,
      omDeliverstock: 'W102',
    }
    // The flag accepts all warnings in advance, so a message other than success must be a fault.
    return ask('DeliverOrder/createByOverOrder', deliveryBody('KH-001', [weighedLine], { examineFlag: true }))
  }
  // The rounded weight gives 2.33 × 45.5 = 106.015, so 106.02, and 2.33 × 40.2655 gives 93.82.
  // With the unrounded 2.331 the amounts would be 106.06 and 93.86, which are refused.
  expect([send(106.06, 93.86), send(106.02, 93.82)]).toEqual(['M-3002：金额(含税)有误', '操作成功'])
})

test('lumbrisk approves deliveries: passed ones wait for the warehouse, rejected ones are drafts again', () => {
  const { ask, deliveryBody, storedDelivery, newestNumber, factory, decideInLumbrisk: decide } = open('lumbrisk')
  expect(storedDelivery('FH2612008')).toMatchObject({
    omState: 'waitAudit',
    deliverProductList: [{ stockNum: expect.any(Number) }, {}],
  })
  // This flow is one of the initial ones, so the step also shows that they are connected with
  // their deliveries.
  decide('FH2612008', 'Audit')
  expect(storedDelivery('FH2612008').omState).toBe('forout')

  // The lines are borrowed from a stored delivery, which saves building valid ones by hand.
  const { deliverProductList } = factory.deliveries.find({ account: 'lumbrisk' }, 'FH2612053')!
  const body = deliveryBody('KH-001', deliverProductList, { operationCode: 'confirm' })
  // Any operation code except "draft" submits, and a submission here needs an approval template.
  expect(ask('DeliverOrder/createByCustomer', body)).toBe('审批模板不存在')
  expect(ask('DeliverOrder/createByCustomer', { ...body, processId: 'flow-document' })).toBe('操作成功')
  const number = newestNumber()
  // A pending approval blocks cancelling, so the rejection below still finds the delivery waiting.
  expect(ask('DeliverOrder/cancelDeliverOrder', { omDeliverorder: number, omCancelReason: '' })).toBe('发货单待审核，不能取消')
  decide(number, 'Reject')
  expect(storedDelivery(number).omState).toBe('draft')
})

test('arvelin delivers weighed goods in large packages of small packets, from selected batches', () => {
  const { factory, ask, deliveryBody, storedDelivery, newestNumber } = open('arvelin-b')
  const place = { materialNo: 'M-1003', warehouseCode: 'W101', saleMethod: 'byLargePackage' }
  // The place must have at least two batches, since the second one is used to test the filter by
  // batch number.
  const [batch, other] = ask<DeliveryBatch[]>('DeliverProductInfo/queryBatchNoStorage', place)
  // With a grammage of 250 there are 1000 / 250 = 4 packets to one unit of quantity.
  expect(batch).toMatchObject({ grammage: 250, batchNoUnitNum: Number(batch.availableQuantity) * 4 })
  expect(ask('DeliverProductInfo/queryBatchNoStorage', { ...place, batchNo: other.batchNo })).toEqual([other])

  const { deliverProductList } = storedDelivery('FH2612049')
  // 10 large packages of 20 packets, and one free package.
  const selectedBatch = { ...batch, quantity: 50, unitNum: 200, multipleQuantity: 5, multipleUnitNum: 20 }
  // The 200 packets are a quantity of 200 / 4 = 50, and the 20 free ones are 20 / 4 = 5.
  const line = { ...deliverProductList![0], batchNoList: [selectedBatch] }
  // Each change is spread over a valid line, so the message belongs to that change alone. The
  // unchanged line is sent last, because it is accepted and takes stock.
  const send = (change: object) =>
    ask('DeliverOrder/createByCustomer', deliveryBody('KH-001', [{ ...line, ...change }], { omIsinspection: 'true' }))
  expect(send({ packageAmount: '' })).toBe('M-1003：按大包时，每大包、批次号不能为空')
  // 10 packages of 25 would be 250 packets, but the batch supplies 200.
  expect(send({ packageAmount: 25 })).toBe('M-1003：发货数量与批次不一致')
  expect(send({ omDeliverstock: 'W102' })).toBe(`M-1003：批次${batch.batchNo}不在发货仓库`)
  // The free quantity counts against the stock of the batch too.
  expect(send({ batchNoList: [{ ...selectedBatch, multipleQuantity: 5000 }] })).toBe(`M-1003：批次${batch.batchNo}可用库存不足`)
  expect(send({})).toBe('操作成功')

  // The warehouse document has the weight and the batch.
  const sourceNo = newestNumber()
  const { list } = ask<List<{ stockOutNo: string }>>('stock-out/query-sale-delivery-list', { pageSize: 50 })
  const { stockOutNo } = list.find(issue => sourceNo === (issue as { sourceNo?: string }).sourceNo)!
  // The warehouse issues sold and free goods together: 50 + 5 = 55. The inspection task below
  // covers the same quantity.
  expect(ask('stock-out/query-work-info', { stockOutNo })).toMatchObject({
    stockOutWorkDetailVoList: [
      { stockOutQuantity: 55, stockOutWorkDetailBatchVoList: [{ batchNo: batch.batchNo, quantity: 55 }] },
    ],
  })
  const user = factory.people.find(({ account }) => account === 'arvelin-b')!
  expect(factory.inspections.tasksOf(user)[0]).toMatchObject({ omDeliverOrder: sourceNo, batchNum: 55 })
})
