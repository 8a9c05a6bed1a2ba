import type { ArrivalLine, OrderLine, PurchaseArrival } from '@/business/purchasing/records'
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'
import { vendorOf } from '../../purchasing/orders'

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
