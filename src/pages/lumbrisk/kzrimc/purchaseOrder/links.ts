import { pageLink } from '@/kit/pages/link'

/** A purchase order, a new one without `code`, its number. "detail" shows it to read. */
export const orderForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; code?: string }>('../purchaseOrder/form')
