import type { CustomerProduct } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'
import { pageLink } from '@/kit/pages/link'
import type { DeliveryBatch } from './records'
import type { DeliverableBatchQuery } from './service'

// Unless a comment says otherwise, addresses are relative to the form of a delivery, "send-list/send-add".

/** Page on which the products of a delivery are chosen. `newLines` turns them into lines. */
export const productsToSend = pageLink<{ customerCode: string }, CustomerProduct[]>('./product-list', 'selectedProductList', {
  customerCode: '请先选择客户',
})

/**
 * Page on which the batches of a line are chosen. `batchNo` holds the batches chosen before, `booked` those of the stored
 * delivery, and `ele1` the one to edit.
 */
export const batchesToSend = pageLink<
  {
    itemObj: Omit<DeliverableBatchQuery, 'batchNo'> & { unitMeasure?: Quantity | null }
    batchNo?: DeliveryBatch[]
    booked?: DeliveryBatch[]
    ele1?: DeliveryBatch
  },
  DeliveryBatch[]
>('./batchNo', 'selectedBatchNoLiat', { itemObj: true })

/**
 * Form to deliver ordered goods. `omOrder` holds the numbers of orders, joined by ",", or for the type "proId" the ids of order
 * lines. The address is relative to the list of orders.
 */
export const orderedDelivery = pageLink<{ itemObj: { type: 'order' | 'detail' | 'proId'; omOrder: string } }>(
  './send-create',
  'sucessBack',
  { itemObj: true },
)

/** Form of a delivery: a new one for a customer, or a stored one. The address is relative to the list of deliveries. */
export const customerDelivery = pageLink<{
  itemObj: { addOrEdit: 'add'; customerCode: string } | { addOrEdit: 'edit'; omDeliverorder: string }
}>('./send-add', 'sucessBack', { itemObj: true })
