/*
 * Supplies sample parameters for the page links of sales, taken from records that the backend
 * returns. Each `linkFixture` takes a link and an async function, which gets the visit and builds
 * the parameters of that link. Apart from the new order, which needs a customer, they load a
 * stored order or a shortage row through the two helpers and pass on the fields that the page asks
 * for.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { arvelinProductChoice, newOrder, orderDetail, orderForm, orderShortage, productChoice, productShortage } from './links'
import type { Customer, ShortageRow, StoredOrder } from './records'

const anOrder = ({ first }: FixtureContext) => first<StoredOrder>('Order/queryOrderList')
const aShortage = ({ first }: FixtureContext) => first<ShortageRow>('Order/queryShortageAnalysis', { queryType: '0' })

export default [
  linkFixture(newOrder)(async ({ first }) => ({ itemObj: await first<Customer>('Order/queryCustomerInfo') })),
  // In some editions a new order opens the customer picker at once, so this one is stored.
  linkFixture(orderForm)(async visit => ({ type: 'edit' as const, id: (await anOrder(visit)).id })),
  linkFixture(orderDetail)(async visit => ({ id: (await anOrder(visit)).id })),
  linkFixture(productChoice)(async visit => {
    const { custCode, omFaccode, omSettlcurrency, omExpectedtime } = await anOrder(visit)
    // The rate is a fixed text, as the link takes a string; the order's own tax rate is not read.
    return { custCode, facCode: omFaccode, currencyCode: omSettlcurrency, rate: '13', etime: omExpectedtime }
  }),
  linkFixture(arvelinProductChoice)(async visit => {
    const { custCode, omFaccode, omExpectedtime } = await anOrder(visit)
    const places = { moneyDecimal: 2, unitDecimal: 4 }
    return { data: { customerCode: custCode, factoryCode: omFaccode, omTaxrate: '13', omExpectedtime, ...places } }
  }),
  linkFixture(orderShortage)(async visit => ({ order: (await anOrder(visit)).omOrder })),
  linkFixture(productShortage)(async visit => ({ itemCode: (await aShortage(visit)).omProductmodel! })),
]
