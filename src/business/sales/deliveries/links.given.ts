import { given, type Visit } from '@/testing/given'
import type { Customer } from '../records'
import { deliverableProducts, deliveryForm, linesToDeliver, linesToReturn, orderDelivery } from './links'
import type { StoredDelivery } from './records'

const custCode = async ({ first }: Visit) => (await first<Customer>('Order/queryCustomerInfo')).customerCode
/** A stored delivery, since a new one has no lines. */
async function toRead({ first }: Visit) {
  const { id, omDeliverorder: deliverorder } = await first<StoredDelivery>('DeliverOrder/queryDeliverOrderPageList', {
    omState: 'forout',
  })
  return { type: 'detail' as const, id, deliverorder }
}

export default [
  given(deliveryForm)(toRead),
  given(orderDelivery)(toRead),
  given(linesToDeliver)(async visit => ({ custCode: await custCode(visit) })),
  given(linesToReturn)(async visit => ({ custCode: await custCode(visit) })),
  given(deliverableProducts)(async visit => ({ customerCode: await custCode(visit) })),
]
