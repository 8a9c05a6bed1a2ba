import type { DeliveryLine } from '@/business/sales/deliveries/records'
import { refuse } from '../../../answers'
import type { Factory, Trade } from '../../../factory'
import type { Person } from '../../../people'
import { pageOf } from '../../../records'
import { customerOf } from '../../../sales/customers'
import type { KeptDelivery } from '../../../sales/deliveries'
import { customerPrices } from '../../../sales/products'
import { printed } from '../../files'
import { deliveryApprovals } from './approvals'

interface DeliveryQuestion {
  keyWord?: string
  omState?: string
  custCode?: string
  deliverStartTime?: string
  deliverEndTime?: string
  pageNo: number
  pageSize: number
}

const listed = ({ issue: _issue, deliverProductList: _lines, omDeliverEnclosureList: _files, ...delivery }: KeptDelivery) => ({
  ...delivery,
  // Arvelin spells it so.
  omSettlecurrency: delivery.omSettlcurrency,
  enableCreditLimit: customerOf(delivery.custCode)?.enableCreditLimit,
  orderSourceFlag: delivery.deliverOrderType === 'order' ? 'Y' : 'N',
})

/** What only the lines of an order say while they are chosen. */
const ofChoice = ['waitDeliverQuantity', 'hasDeliverQuantity', 'salesUnitQuantity', 'deliverStockNum', 'omDeliverstockOption']

/** What the customer calls a product. Lumbrisk gives plain texts. */
function namesOf({ custCode }: KeptDelivery, { omProductmodel }: DeliveryLine, { account }: Person) {
  const names = customerPrices(custCode, omProductmodel).map(({ aliasName }) => aliasName)
  return account.startsWith('lumbrisk')
    ? { custProductNameList: names }
    : { omCustProductNameList: names.map(name => ({ label: name, value: name })) }
}

/** A delivery with its lines. What is in stock may have changed since it was written. */
const wholeDelivery = (delivery: KeptDelivery, { deliveries }: Factory, user: Person) => ({
  ...listed(delivery),
  omDeliverEnclosureList: delivery.omDeliverEnclosureList,
  deliverProductList: delivery.deliverProductList.map(line => ({
    ...Object.fromEntries(Object.entries(line).filter(([field]) => !ofChoice.includes(field))),
    stockNum: deliveries.inStock(line.omProductmodel, line.omDeliverstock),
    ...namesOf(delivery, line, user),
  })),
})

/** Deliveries as they are read and printed. */
export const reading: Trade = factory => {
  const { deliveries, newNumber } = factory
  const { flowOf } = deliveryApprovals(factory)
  const find = (user: Person, id: unknown) => deliveries.find(user, id)

  return {
    'DeliverOrder/queryDeliverOrderPageList': ({ keyWord = '', omState, custCode, ...asked }: DeliveryQuestion, { user }) => {
      const { deliverStartTime: first, deliverEndTime: last } = asked
      const found = deliveries
        .deliveriesOf(user)
        .filter(
          delivery =>
            (!omState || delivery.omState === omState) &&
            (!custCode || delivery.custCode === custCode) &&
            (!first || delivery.omDeliverdate >= first) &&
            (!last || delivery.omDeliverdate <= last) &&
            [delivery.omDeliverorder, delivery.custName, delivery.custAbbr ?? ''].some(text => text.includes(keyWord)),
        )
      return pageOf(found.map(listed), asked)
    },
    'DeliverOrder/querySingleDeliverOrderInfo': ({ omDeliverorder }: { omDeliverorder?: string }, { user }) => {
      const delivery = find(user, omDeliverorder)
      if (!delivery) return refuse(404, '发货单不存在')
      const flow = flowOf(delivery, user)
      return { ...wholeDelivery(delivery, factory, user), approvalInstanceId: flow?.id, processId: flow?.processId }
    },
    /** With what a new one begins. */
    'DeliverOrder/queryNewDeliverOrder': () => ({ omDeliverorder: newNumber('FH'), omIsinspection: 'false' }),
    'DeliverOrder/queryPrinterDeliverOrder/{id}/normal/{template}': (
      { id, ...asked }: { id: string; isRemote?: string },
      { user },
    ) => (find(user, id) ? printed(asked) : refuse(404, '发货单不存在')),
  }
}
