/*
 * Shows deliveries as a list, in detail and for printing, without changing them. Rows and details
 * share listRow, so a field added there appears in both; details then add files, lines with their
 * present stock, and the approval flow if there is one. Records are reached through the user, so
 * what he can open is limited to what deliveries finds for him. The request for a new delivery
 * only draws a number and keeps no record.
 */
import type { DeliveryLine } from '@/business/sales/deliveries/records'
import { refuse } from '../../../answers'
import type { Factory, Trade } from '../../../factory'
import type { Person } from '../../../people'
import { pageOf } from '../../../records'
import { customerOf } from '../../../sales/customers'
import type { DeliveryRecord } from '../../../sales/deliveries'
import { customerPrices } from '../../../sales/products'
import { printed } from '../../files'
import { deliveryApprovals } from './approvals'

/**
 * Dates, state and customer narrow the list only when they are given.
 */
interface DeliveryQuery {
  keyWord?: string
  omState?: string
  custCode?: string
  deliverStartTime?: string
  deliverEndTime?: string
  pageNo: number
  pageSize: number
}

/**
 * The shipment, lines and files are taken out to keep rows short. The underscored names exist only
 * to leave those fields out of the rest.
 */
const listRow = ({ issue: _issue, deliverProductList: _lines, omDeliverEnclosureList: _files, ...delivery }: DeliveryRecord) => ({
  ...delivery,
  // Spelling of the field in arvelin.
  omSettlecurrency: delivery.omSettlcurrency,
  enableCreditLimit: customerOf(delivery.custCode)?.enableCreditLimit,
  orderSourceFlag: delivery.deliverOrderType === 'order' ? 'Y' : 'N',
})

/** Fields that lines only have while they are selected for a delivery. */
const selectionFields = [
  'waitDeliverQuantity',
  'hasDeliverQuantity',
  'salesUnitQuantity',
  'deliverStockNum',
  'omDeliverstockOption',
]

/** Names that the customer uses for a product. For lumbrisk they are plain texts. */
function namesOf({ custCode }: DeliveryRecord, { omProductmodel }: DeliveryLine, { account }: Person) {
  // A customer can have several names for one product, or none, which gives an empty list.
  const names = customerPrices(custCode, omProductmodel).map(({ aliasName }) => aliasName)
  return account.startsWith('lumbrisk')
    ? { custProductNameList: names }
    : { omCustProductNameList: names.map(name => ({ label: name, value: name })) }
}

/** A delivery with its lines, and their present stock. */
const wholeDelivery = (delivery: DeliveryRecord, { deliveries }: Factory, user: Person) => ({
  ...listRow(delivery),
  omDeliverEnclosureList: delivery.omDeliverEnclosureList,
  deliverProductList: delivery.deliverProductList.map(line => ({
    ...Object.fromEntries(Object.entries(line).filter(([field]) => !selectionFields.includes(field))),
    stockNum: deliveries.inStock(line.omProductmodel, line.omDeliverstock),
    ...namesOf(delivery, line, user),
  })),
})

/** Lists, details and prints of deliveries. */
export const reading: Trade = factory => {
  const { deliveries, newNumber } = factory
  const { flowOf } = deliveryApprovals(factory)
  // The details request passes a delivery number and the print request an id, so the lookup has to
  // accept both.
  const findDelivery = (user: Person, id: unknown) => deliveries.find(user, id)

  return {
    'DeliverOrder/queryDeliverOrderPageList': ({ keyWord = '', omState, custCode, ...query }: DeliveryQuery, { user }) => {
      const { deliverStartTime: startDate, deliverEndTime: endDate } = query
      // Both date bounds are inclusive and compared as texts. The search text has to occur in the
      // number, the customer's name or his short name, which may be missing.
      const matchingDeliveries = deliveries
        .deliveriesOf(user)
        .filter(
          delivery =>
            (!omState || delivery.omState === omState) &&
            (!custCode || delivery.custCode === custCode) &&
            (!startDate || delivery.omDeliverdate >= startDate) &&
            (!endDate || delivery.omDeliverdate <= endDate) &&
            [delivery.omDeliverorder, delivery.custName, delivery.custAbbr ?? ''].some(text => text.includes(keyWord)),
        )
      // Filtering comes before paging, so the total counts all matches and not just those on the
      // page.
      return pageOf(matchingDeliveries.map(listRow), query)
    },
    'DeliverOrder/querySingleDeliverOrderInfo': ({ omDeliverorder }: { omDeliverorder?: string }, { user }) => {
      const delivery = findDelivery(user, omDeliverorder)
      if (!delivery) return refuse(404, '发货单不存在')
      // A delivery without an approval has no flow, and both ids below are then undefined.
      const flow = flowOf(delivery, user)
      return { ...wholeDelivery(delivery, factory, user), approvalInstanceId: flow?.id, processId: flow?.processId }
    },
    /** Initial values of a new delivery. */
    'DeliverOrder/queryNewDeliverOrder': () => ({ omDeliverorder: newNumber('FH'), omIsinspection: 'false' }),
    'DeliverOrder/queryPrinterDeliverOrder/{id}/normal/{template}': (
      { id, ...query }: { id: string; isRemote?: string },
      { user },
    ) => (findDelivery(user, id) ? printed(query) : refuse(404, '发货单不存在')),
  }
}
