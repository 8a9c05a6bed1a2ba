import type { ArrivalLine, OrderLine, PurchaseArrival } from '@/business/purchasing/records'
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'
import { vendorOf } from '../../warehouse/suppliers'

test('what a supplier sends and nobody inspects lies in stock, and its order says so', () => {
  const { ask, factory } = asUser()
  const { orders } = factory.purchases
  const { orderNo, lines } = orders[4]
  const { arrivalNo } = ask<PurchaseArrival>('purchaseArrival/vendor', { status: 'newing' })
  const sent = [{ orderNo, orderRowIndex: lines[0].rowIndex, arrivalQuantity: 300 }]
  ask('purchaseArrival/vendor/createByPurchaseOrder', { arrivalNo, purchaseArrivalDetailInfoVOS: sent })
  const [line] = ask<{ list: ArrivalLine[] }>('purchaseArrivalDetail/getList', { arrivalNo }).list
  const batches = [
    { batchNo: 'A-1', quantity: 180 },
    { batchNo: 'A-2', quantity: 120 },
  ]
  const delivered = { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: [{ ...line, batchNoInfoList: batches }] }
  ask('purchaseArrival/vendor/updateArrivalAndDetail', delivered)
  const inStock = factory.stock.records.filter(({ materialNo }) => materialNo === 'M-2001')
  const supplierName = vendorOf(orders[4].vendorCode)!.vendorName
  expect(inStock.slice(-2)).toMatchObject(batches.map(batch => ({ ...batch, supplierName })))
  // The oldest leave first, whatever their numbers are.
  expect(factory.stock.take(inStock, 1)![0].batchNo).toMatch(/^P/)
  const ordered = ask<{ list: OrderLine[] }>('purchaseOrderDetail/vendorQueryOrder', { orderNo, pageSize: 5 }).list[0]
  expect(ordered).toMatchObject({ shipQuantity: 300, processQty: 0, entryQuantity: 300 })
})

test('when a supplier sends less than he announced, boxes and amount follow', () => {
  const { ask, factory } = asUser()
  const [{ orderNo, lines }] = factory.purchases.orders
  const { arrivalNo } = ask<PurchaseArrival>('purchaseArrival/vendor', { status: 'newing' })
  const sent = [{ orderNo, orderRowIndex: lines[0].rowIndex, arrivalQuantity: 200 }]
  ask('purchaseArrival/vendor/createByPurchaseOrder', { arrivalNo, purchaseArrivalDetailInfoVOS: sent })
  const lineOf = () => ask<{ list: ArrivalLine[] }>('purchaseArrivalDetail/getList', { arrivalNo }).list[0]
  const changed = { ...lineOf(), shipQuantity: 100, arrivalQuantity: 100 }
  ask('purchaseArrival/vendor/updateArrivalAndDetail', { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: [changed] })
  expect(lineOf()).toMatchObject({ shipQuantity: 100, auxiliaryUnitQuantity: 1, arrivalAmount: 35 })
})

test('an order still waits for what the warehouse did not find, and its arrival says what the inspection took', () => {
  const { ask, factory } = asUser('vantrel')
  const { arrivals, orders } = factory.purchases
  const [source] = orders[2].lines
  const { id, arrivalNo } = arrivals.all.find(({ lines }) => lines[0].source === source)!
  const line = () => ask<PurchaseArrival>('purchaseArrival/info/{id}', { id }).purchaseArrivalDetailInfoVOS![0]
  const open = arrivals.openOf(source)
  const counted = { id, status: 'confirmed', purchaseArrivalDetailInfoVOS: [{ ...line(), arrivalQuantity: 15 }] }
  ask('purchaseArrival/updateArrivalAndDetail', counted)
  expect(arrivals.openOf(source) - open).toBe(5)

  ask('purchaseArrival/censorshipArrivalDetail', [{ id: line().id, arrivalNo, currentQuantity: 15 }])
  const [{ id: task }] = factory.inspections.newerOf(factory.people.find(({ account }) => account === 'vantrel')!)
  ask('iqc/web/inspTask/sampleInsert', { id: task, inspResult: 'NG', peNum: 12, reNum: 3 })
  expect(line()).toMatchObject({ censorshipQuantity: 15, inspectQualifiedQuantity: 12, inspectUnqualifiedQuantity: 3 })
})

test('what pelmora puts into stock as it comes lies there, and waits for nobody', () => {
  const { ask, factory } = asUser('pelmora')
  const { arrivals, orders } = factory.purchases
  // Bearings are inspected otherwise, and what this supplier sends is counted.
  const { order, rowIndex, materialNo } = orders[2].lines[0]
  const line = { orderNo: order.orderNo, orderRowIndex: rowIndex, shipQuantity: 7 }
  const sent = { status: 'delivery', purchaseArrivalDetailInfoVOS: [line] }
  const { arrivalNo: batchNo } = ask<PurchaseArrival>('purchaseArrival/createAutoByPurchaseOrder', sent)
  expect(factory.stock.records.at(-1)).toMatchObject({ materialNo, batchNo, quantity: 7 })
  expect(arrivals.toInspect(arrivals.byNumber(batchNo!)!)).toEqual([])
})
