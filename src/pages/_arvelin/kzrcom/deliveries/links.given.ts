/*
 * Gives each link of the deliveries a question to open its page with, made of records that the
 * service holds at that time. The answers of earlier requests feed the later ones, so they are
 * awaited in order.
 */
import type { CustomerProduct, Warehouse } from '@/business/sales/deliveries/records'
import type { Customer, StoredOrder } from '@/business/sales/records'
import { given, type Visit } from '@/testing/given'
import { batchesToSend, customerDelivery, orderedDelivery, productsToSend } from './links'

const customerCode = async ({ first }: Visit) => (await first<Customer>('Order/queryCustomerInfo')).customerCode

export default [
  given(customerDelivery)(async visit => ({ itemObj: { addOrEdit: 'add', customerCode: await customerCode(visit) } })),
  given(orderedDelivery)(async ({ first }) => {
    const { omOrder } = await first<StoredOrder>('Order/queryOrderList', { omState: '1' })
    return { itemObj: { type: 'order', omOrder } }
  }),
  given(productsToSend)(async visit => ({ customerCode: await customerCode(visit) })),
  given(batchesToSend)(async visit => {
    // Products are asked for by customer, so the customer code comes first. An empty `saleMethod`
    // is also what `useBatches` sends for a line that has none.
    const productQuery = { customerCode: await customerCode(visit) }
    const { itemCode } = await visit.first<CustomerProduct>('DeliverOrder/queryProductList', productQuery)
    const { sgCode } = await visit.first<Warehouse>('DeliverOrder/queryDeliverStockList')
    return { itemObj: { materialNo: itemCode, saleMethod: '', warehouseCode: sgCode } }
  }),
]
