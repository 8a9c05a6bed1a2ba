/*
 * Pairs the page links of deliveries with functions that build a query for them. Customers,
 * orders, products and warehouses are fetched through `first` when the query is built, so no fixed
 * ids have to be kept here.
 */
import type { CustomerProduct, Warehouse } from '@/business/sales/deliveries/records'
import type { Customer, StoredOrder } from '@/business/sales/records'
import { linkFixture, type FixtureContext } from '@/testing/given'
import { batchesToSend, customerDelivery, orderedDelivery, productsToSend } from './links'

const customerCode = async ({ first }: FixtureContext) => (await first<Customer>('Order/queryCustomerInfo')).customerCode

export default [
  linkFixture(customerDelivery)(async visit => ({ itemObj: { addOrEdit: 'add', customerCode: await customerCode(visit) } })),
  linkFixture(orderedDelivery)(async ({ first }) => {
    const { omOrder } = await first<StoredOrder>('Order/queryOrderList', { omState: '1' })
    return { itemObj: { type: 'order', omOrder } }
  }),
  linkFixture(productsToSend)(async visit => ({ customerCode: await customerCode(visit) })),
  linkFixture(batchesToSend)(async visit => {
    // The product request needs a customer, so the customer code is awaited first. The code itself
    // is not passed on: the page gets only the product and the warehouse.
    const productQuery = { customerCode: await customerCode(visit) }
    const { itemCode } = await visit.first<CustomerProduct>('DeliverOrder/queryProductList', productQuery)
    const { sgCode } = await visit.first<Warehouse>('DeliverOrder/queryDeliverStockList')
    return { itemObj: { materialNo: itemCode, saleMethod: '', warehouseCode: sgCode } }
  }),
]
