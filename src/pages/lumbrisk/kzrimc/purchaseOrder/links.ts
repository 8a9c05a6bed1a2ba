import type { FromCentre } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'

/** A purchase order, a new one without `code`, its number. "detail" shows it to read. */
export const orderForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; code?: string }>('../purchaseOrder/form')

/** The same as the approval centre opens it, by its number. */
export const decidedOrder = pageLink<FromCentre & { businessKey: string }>('../purchaseOrder/detail', 'refresh', {
  businessKey: true,
})
