/*
 * Gives two page links parameters from the first entry of a list, so that the pages open with an
 * entry the service has returned.
 */
import { linkFixture } from '@/testing/given'
import { orderArrival } from './links'
import { decidedOrder } from './purchaseOrder/links'

export default [
  linkFixture(orderArrival)(async ({ first }) => {
    const { id } = await first<{ id: string }>('purchaseArrival/getList')
    return { id, isEdit: 'true' }
  }),
  linkFixture(decidedOrder)(async ({ first }) => {
    const { orderNo } = await first<{ orderNo: string }>('purchaseOrder/getList')
    return { businessKey: orderNo }
  }),
]
