/*
 * Sends purchasing requests as one user and checks the figures that come back. asUser returns the
 * request function together with the factory behind it, so a test can compare replies with the
 * orders, arrivals and stock they were made from. The supplier tests open an arrival, add order
 * lines to it and then update it with the status 'delivery'. Each step uses numbers or ids from
 * the one before, so the order of the requests matters.
 */
import type { ArrivalLine, OrderLine, PurchaseArrival } from '@/business/purchasing/records'
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'
import { vendorOf } from '../../warehouse/suppliers'

test('a delivery that needs no inspection goes into stock, and its order shows the stored quantity', () => {
  const { ask, factory } = asUser()
  const { orders } = factory.purchases
  const { orderNo, lines } = orders[4]
  const { arrivalNo } = ask<PurchaseArrival>('purchaseArrival/vendor', { status: 'newing' })
  const lineBodies = [{ orderNo, orderRowIndex: lines[0].rowIndex, arrivalQuantity: 300 }]
  ask('purchaseArrival/vendor/createByPurchaseOrder', { arrivalNo, purchaseArrivalDetailInfoVOS: lineBodies })
  // The line is read back after its creation because the delivery sends the whole line again, with
  // the batches added.
  const [line] = ask<{ list: ArrivalLine[] }>('purchaseArrivalDetail/getList', { arrivalNo }).list
  // The two batches add up to the 300 pieces announced above.
  const batches = [
    { batchNo: 'A-1', quantity: 180 },
    { batchNo: 'A-2', quantity: 120 },
  ]
  const deliveryBody = { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: [{ ...line, batchNoInfoList: batches }] }
  ask('purchaseArrival/vendor/updateArrivalAndDetail', deliveryBody)
  const inStock = factory.stock.records.filter(({ materialNo }) => materialNo === 'M-2001')
  const supplierName = vendorOf(orders[4].vendorCode)!.vendorName
  // The last two records of this material must be these batches, in the order they were sent.
  expect(inStock.slice(-2)).toMatchObject(batches.map(batch => ({ ...batch, supplierName })))
  // The oldest batches leave first, whatever their numbers.
  expect(factory.stock.take(inStock, 1)![0].batchNo).toMatch(/^P/)
  const orderLine = ask<{ list: OrderLine[] }>('purchaseOrderDetail/vendorQueryOrder', { orderNo, pageSize: 5 }).list[0]
  // Nothing is left in process once everything is stored: 300 shipped minus 300 stored gives 0.
  expect(orderLine).toMatchObject({ shipQuantity: 300, processQty: 0, entryQuantity: 300 })
})

test('if a supplier delivers less than announced, the number of boxes and the amount change as well', () => {
  const { ask, factory } = asUser()
  const [{ orderNo, lines }] = factory.purchases.orders
  const { arrivalNo } = ask<PurchaseArrival>('purchaseArrival/vendor', { status: 'newing' })
  const lineBodies = [{ orderNo, orderRowIndex: lines[0].rowIndex, arrivalQuantity: 200 }]
  ask('purchaseArrival/vendor/createByPurchaseOrder', { arrivalNo, purchaseArrivalDetailInfoVOS: lineBodies })
  // A function, because the line is needed both before and after the update.
  const lineOf = () => ask<{ list: ArrivalLine[] }>('purchaseArrivalDetail/getList', { arrivalNo }).list[0]
  // The copy still carries the box count and amount calculated before the change, as a supplier's
  // form would send them.
  const changedLine = { ...lineOf(), shipQuantity: 100, arrivalQuantity: 100 }
  ask('purchaseArrival/vendor/updateArrivalAndDetail', {
    arrivalNo,
    status: 'delivery',
    purchaseArrivalDetailInfoVOS: [changedLine],
  })
  // The old figures in the request must lose against those calculated from 100 pieces.
  expect(lineOf()).toMatchObject({ shipQuantity: 100, auxiliaryUnitQuantity: 1, arrivalAmount: 35 })
})

test('goods that are missing at the count stay open in the order, and the arrival shows the inspection result', () => {
  const { ask, factory } = asUser('vantrel')
  const { arrivals, orders } = factory.purchases
  const [source] = orders[2].lines
  // Compares the order line by identity, so the arrival must hold the same object as the order.
  const { id, arrivalNo } = arrivals.all.find(({ lines }) => lines[0].source === source)!
  const line = () => ask<PurchaseArrival>('purchaseArrival/info/{id}', { id }).purchaseArrivalDetailInfoVOS![0]
  // Has to be read before the count, since the test checks only the difference.
  const openBefore = arrivals.openOf(source)
  const countedBody = { id, status: 'confirmed', purchaseArrivalDetailInfoVOS: [{ ...line(), arrivalQuantity: 15 }] }
  ask('purchaseArrival/updateArrivalAndDetail', countedBody)
  expect(arrivals.openOf(source) - openBefore).toBe(5)

  ask('purchaseArrival/censorshipArrivalDetail', [{ id: line().id, arrivalNo, currentQuantity: 15 }])
  const [{ id: task }] = factory.inspections.newerOf(factory.people.find(({ account }) => account === 'vantrel')!)
  ask('iqc/web/inspTask/sampleInsert', { id: task, inspResult: 'NG', peNum: 12, reNum: 3 })
  // The qualified figure is taken from the line's stored quantity, so 12 also shows that the good
  // pieces were stored. Together with the 3 rejected ones they make up the 15 sent to inspection.
  expect(line()).toMatchObject({ censorshipQuantity: 15, inspectQualifiedQuantity: 12, inspectUnqualifiedQuantity: 3 })
})

test('an arrival that pelmora puts into stock at once needs no inspection', () => {
  const { ask, factory } = asUser('pelmora')
  const { arrivals, orders } = factory.purchases
  // Otherwise, bearings are inspected, and deliveries of this supplier are counted.
  const { order, rowIndex, materialNo } = orders[2].lines[0]
  const line = { orderNo: order.orderNo, orderRowIndex: rowIndex, shipQuantity: 7 }
  const arrivalBody = { status: 'delivery', purchaseArrivalDetailInfoVOS: [line] }
  // The request names no batch, so the arrival number is expected as the batch number in stock.
  const { arrivalNo: batchNo } = ask<PurchaseArrival>('purchaseArrival/createAutoByPurchaseOrder', arrivalBody)
  expect(factory.stock.records.at(-1)).toMatchObject({ materialNo, batchNo, quantity: 7 })
  expect(arrivals.toInspect(arrivals.byNumber(batchNo!)!)).toEqual([])
})
