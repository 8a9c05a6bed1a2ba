import type { CustomerProduct } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'
import { pageLink } from '@/kit/pages/link'
import type { DeliveryBatch } from './records'
import type { BatchQuestion } from './service'

// Addresses are written as seen from the form of a delivery, "send-list/send-add".

/** Products to be delivered to a customer. `newLines` makes lines of them. */
export const productsToSend = pageLink<{ customerCode: string }, CustomerProduct[]>('./product-list', 'selectedProductList', {
  customerCode: '请先选择客户',
})

/**
 * The batches of a line in its warehouse, with those that were chosen before. `booked`: what the stored delivery has of them; `ele1`: the
 * one to be changed.
 */
export const batchesToSend = pageLink<
  {
    itemObj: Omit<BatchQuestion, 'batchNo'> & { unitMeasure?: Quantity | null }
    batchNo?: DeliveryBatch[]
    booked?: DeliveryBatch[]
    ele1?: DeliveryBatch
  },
  DeliveryBatch[]
>('./batchNo', 'selectedBatchNoLiat', { itemObj: true })

/**
 * What was ordered, to be delivered: all that waits of orders by their numbers, with "," between them, or one of their lines by its id.
 * Seen from the orders.
 */
export const orderedDelivery = pageLink<{ itemObj: { type: 'order' | 'detail' | 'proId'; omOrder: string } }>(
  './send-create',
  'sucessBack',
  { itemObj: true },
)

/** A delivery: a new one for a customer who was chosen before, or a stored one by its number. Seen from the list. */
export const customerDelivery = pageLink<{
  itemObj: { addOrEdit: 'add'; customerCode: string } | { addOrEdit: 'edit'; omDeliverorder: string }
}>('./send-add', 'sucessBack', { itemObj: true })
