import { given, type Visit } from '@/testing/given'
import { arrivalDetail, boughtLine, deliveryNote, inspectionOrder, soldLine, wholeOrder } from './links'
import type { OrderLine, PurchaseArrival, PurchaseOrder } from './records'

const line = async ({ first }: Visit) => ({ item: await first<OrderLine>('purchaseOrderDetail/vendorQueryOrder') })

export default [
  given(arrivalDetail)(async ({ first }) => {
    const { id } = await first<PurchaseArrival>('purchaseArrival/getList')
    return { id, isEdit: 'true' }
  }),
  given(inspectionOrder)(async ({ ask }) => {
    const { list } = await ask<{ list: PurchaseArrival[] }>('purchaseArrival/getList', { currentPage: 1, pageSize: 20 })
    return { ids: list.map(({ arrivalNo }) => arrivalNo).join(',') }
  }),
  given(deliveryNote)(async ({ first }) => {
    const { id, arrivalNo } = await first<PurchaseArrival>('purchaseArrival/vendor/getList')
    return { id, arrivalNo, isEdit: 'true' }
  }),
  given(wholeOrder)(async ({ first }) => {
    const { orderNo } = await first<PurchaseOrder>('purchaseOrder/getList')
    return { orderNo }
  }),
  given(boughtLine)(line),
  given(soldLine)(line),
]
