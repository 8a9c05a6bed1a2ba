/*
 * Feeds the edition's `getList` and sales service into the shared document list, along with the
 * label and code of the delivery state, and adds the labelled fields for each card.
 */
import type { Fields } from '@/components/cards/fields'
import { useDocumentList } from '../useDocumentList'
import type { DeliveryEdition } from './edition'
import type { StoredDelivery } from './records'

/** The list of deliveries, with the fields of their cards. */
export function useDeliveryList({ service, sales }: Pick<DeliveryEdition, 'service' | 'sales'>) {
  const fields: Fields<StoredDelivery> = [
    ['客户', 'custName'],
    ['需求发货日期', 'omDeliverdate'],
  ]
  return { ...useDocumentList(service.getList, sales.service, { label: '发货状态', code: 'deliverOrderState' }), fields }
}
