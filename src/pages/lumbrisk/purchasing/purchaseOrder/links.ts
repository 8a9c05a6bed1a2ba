import type { CentreDocumentQuery } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'

/** Page of a purchase order. `code`: its number, missing for a new order. With the type "detail" it is read-only. */
export const orderForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; code?: string }>('../purchaseOrder/form')

/** Page of a purchase order for the approval centre. `businessKey`: number of the order. */
export const decidedOrder = pageLink<CentreDocumentQuery & { businessKey: string }>('../purchaseOrder/detail', 'refresh', {
  businessKey: true,
})
