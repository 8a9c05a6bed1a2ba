import { isNull } from '@/utils/tool'
import { orderStatus } from '../orders/orderState'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

type InState = Pick<StoredDelivery, 'omState' | 'omStatename'>

/** Badge with the state of a delivery. The service provides its label. */
export const deliveryStatus = ({ omState, omStatename }: InState) => orderStatus({ omState, omStateCn: omStatename })

type StoredState = Pick<StoredDelivery, 'omState' | 'deliverOrderType' | 'deliverProductList'>

/** Whether a delivery contains ordered products. Not every service says so in its head. */
const isOfOrders = ({ deliverOrderType, deliverProductList }: StoredState) =>
  deliverOrderType ? deliverOrderType === 'order' : !!deliverProductList?.some(({ omProductinfoid }) => !isNull(omProductinfoid))

/** The edition record that applies when a stored delivery is changed. Undefined if it can no longer be changed. */
export function editionForChanges(delivery: StoredState, edition: DeliveryEdition): DeliveryEdition | undefined {
  const matchingEdition = (isOfOrders(delivery) && edition.editionForOrders) || edition
  const { omState, deliverOrderType } = delivery
  const canBeChanged =
    omState === 'draft'
      ? matchingEdition.keepsDrafts
      : omState === 'cancel' && deliverOrderType === 'customer' && matchingEdition.reopensCancelled
  return canBeChanged ? matchingEdition : undefined
}
