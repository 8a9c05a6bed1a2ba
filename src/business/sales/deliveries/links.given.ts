/*
 * Builds sample queries for five page links from records that it asks the service for. Both form
 * links share a stored delivery, and the three selection links share a customer's code, passed on
 * as `custCode` or `customerCode`.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import type { Customer } from '../records'
import { deliverableProducts, deliveryForm, linesToDeliver, linesToReturn, orderDelivery } from './links'
import type { StoredDelivery } from './records'

const custCode = async ({ first }: FixtureContext) => (await first<Customer>('Order/queryCustomerInfo')).customerCode
/** A stored delivery, since a new one has no lines. */
async function storedDeliveryQuery({ first }: FixtureContext) {
  const { id, omDeliverorder: deliverorder } = await first<StoredDelivery>('DeliverOrder/queryDeliverOrderPageList', {
    omState: 'forout',
  })
  // `as const` keeps `type` at the literal 'detail', since a plain string would not fit the union
  // of types in the links.
  return { type: 'detail' as const, id, deliverorder }
}

export default [
  linkFixture(deliveryForm)(storedDeliveryQuery),
  linkFixture(orderDelivery)(storedDeliveryQuery),
  linkFixture(linesToDeliver)(async visit => ({ custCode: await custCode(visit) })),
  linkFixture(linesToReturn)(async visit => ({ custCode: await custCode(visit) })),
  linkFixture(deliverableProducts)(async visit => ({ customerCode: await custCode(visit) })),
]
