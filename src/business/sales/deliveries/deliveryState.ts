import { orderStatus } from '../orders/orderState'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

type InState = Pick<StoredDelivery, 'omState' | 'omStatename'>

/** How far a delivery is. The service names the state. */
export const deliveryStatus = ({ omState, omStatename }: InState) => orderStatus({ omState, omStateCn: omStatename })

/** Whether it can still be changed and sent. */
export const isOpenToChanges = (
  { omState, deliverOrderType }: Pick<StoredDelivery, 'omState' | 'deliverOrderType'>,
  { keepsDrafts, reopens }: DeliveryEdition,
) => (!!keepsDrafts && omState === 'draft') || (!!reopens && omState === 'cancel' && deliverOrderType === 'customer')

export const mayCancel = ({ omState }: InState, { cancelledIn }: DeliveryEdition) =>
  cancelledIn ? cancelledIn.includes(omState) : omState !== 'cancel'
