/*
 * Pairs links of purchasing pages with functions that fetch their parameters from the service, so
 * each page opens with a record that is in its lists.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { arrivalDetail, buyerLineDetail, deliveryNote, inspectionOrder, supplierLineDetail, wholeOrder } from './links'
import type { OrderLine, PurchaseArrival, PurchaseOrder } from './records'

/**
 * Both detail pages take the whole order line as `item`, not a key, so one function serves the two
 * links.
 */
const line = async ({ first }: FixtureContext) => ({ item: await first<OrderLine>('purchaseOrderDetail/vendorQueryOrder') })

export default [
  linkFixture(arrivalDetail)(async ({ first }) => {
    const { id } = await first<PurchaseArrival>('purchaseArrival/getList')
    return { id, isEdit: 'true' }
  }),
  linkFixture(inspectionOrder)(async ({ ask }) => {
    const { list } = await ask<{ list: PurchaseArrival[] }>('purchaseArrival/getList', { currentPage: 1, pageSize: 20 })
    // Despite its name, `ids` carries arrival numbers, joined by a comma, for up to 20 arrivals.
    return { ids: list.map(({ arrivalNo }) => arrivalNo).join(',') }
  }),
  linkFixture(deliveryNote)(async ({ first }) => {
    const { id, arrivalNo } = await first<PurchaseArrival>('purchaseArrival/vendor/getList')
    return { id, arrivalNo, isEdit: 'true' }
  }),
  linkFixture(wholeOrder)(async ({ first }) => {
    const { orderNo } = await first<PurchaseOrder>('purchaseOrder/getList')
    return { orderNo }
  }),
  linkFixture(buyerLineDetail)(line),
  linkFixture(supplierLineDetail)(line),
]
