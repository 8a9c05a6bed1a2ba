import type { SalesLine } from '@/components/choices/salesLine'
import { pageLink } from '@/kit/pages/link'

/** The form of an arrival, with or without an order. A new arrival has no `id`. */
export const arrivalForm = pageLink<{
  id?: string
  isEdit?: string | boolean
  arrivalType?: string
  status?: string
  /** Set for a new arrival without an order. */
  isCreateByMertarials?: string
}>('../purchaseArrival/detail')

/** Lets the user choose the sales order line for which goods are bought. */
export const salesLineChoice = pageLink<object, SalesLine>('../purchaseArrival/orderChoose', 'handleOrderDataItem')
