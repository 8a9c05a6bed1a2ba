import type { SalesLine } from '@/components/choices/salesLine'
import { pageLink } from '@/kit/pages/link'

/** An arrival: made of orders, or without one. A new one has no `id`. */
export const arrivalForm = pageLink<{
  id?: string
  isEdit?: string | boolean
  arrivalType?: string
  status?: string
  /** A new one of materials. */
  isCreateByMertarials?: string
}>('../purchaseArrival/detail')

/** The line of a sales order for which goods are bought. */
export const salesLineChoice = pageLink<object, SalesLine>('../purchaseArrival/orderChoose', 'handleOrderDataItem')
