import { isNull } from '@/utils/tool'
import { orderStatus } from '../orders/orderState'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

type InState = Pick<StoredDelivery, 'omState' | 'omStatename'>

/** How far a delivery is. The service names the state. */
export const deliveryStatus = ({ omState, omStatename }: InState) => orderStatus({ omState, omStateCn: omStatename })

type Found = Pick<StoredDelivery, 'omState' | 'deliverOrderType' | 'deliverProductList'>

/** Whether its lines are those of orders. Only some services say so of the whole. */
const isOfOrders = ({ deliverOrderType, deliverProductList }: Found) =>
  deliverOrderType ? deliverOrderType === 'order' : !!deliverProductList?.some(({ omProductinfoid }) => !isNull(omProductinfoid))

/** By which rules it can still be changed and sent, if it can. */
export function writtenBy(found: Found, edition: DeliveryEdition): DeliveryEdition | undefined {
  const rules = (isOfOrders(found) && edition.ordered) || edition
  const { omState, deliverOrderType } = found
  const isOpen =
    omState === 'draft' ? rules.keepsDrafts : omState === 'cancel' && deliverOrderType === 'customer' && rules.reopens
  return isOpen ? rules : undefined
}
