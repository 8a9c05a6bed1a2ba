import type { OrderLine, PurchaseArrival } from '@/business/purchasing/records'
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('what a supplier sends and nobody inspects lies in stock, and its order says so', () => {
  const { ask, factory } = asUser()
  const { orderNo, lines } = factory.purchases.orders[4]
  const { arrivalNo } = ask<PurchaseArrival>('purchaseArrival/vendor', { status: 'newing' })
  const sent = [{ orderNo, orderRowIndex: lines[0].rowIndex, arrivalQuantity: 300 }]
  ask('purchaseArrival/vendor/createByPurchaseOrder', { arrivalNo, purchaseArrivalDetailInfoVOS: sent })
  const { list } = ask<{ list: object[] }>('purchaseArrivalDetail/getList', { arrivalNo })
  ask('purchaseArrival/vendor/updateArrivalAndDetail', { arrivalNo, status: 'delivery', purchaseArrivalDetailInfoVOS: list })
  expect(factory.stock.records.find(({ batchNo }) => batchNo === arrivalNo)).toMatchObject({
    materialNo: 'M-2001',
    quantity: 300,
  })
  const ordered = ask<{ list: OrderLine[] }>('purchaseOrderDetail/vendorQueryOrder', { orderNo, pageSize: 5 }).list[0]
  expect(ordered).toMatchObject({ shipQuantity: 300, processQty: 0, entryQuantity: 300 })
})
