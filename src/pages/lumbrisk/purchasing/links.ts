import type { arrivalDetail } from '@/business/purchasing/links'
import { pageLink, type LinkFields } from '@/kit/pages/link'

/** Form of a manual arrival: a new one, or the stored one with this number. */
export const handArrival = pageLink<{ arrivalNo?: string }>('../purchaseArrival/form')

/** Page of an arrival that was created from purchase orders. */
export const orderArrival = pageLink<LinkFields<typeof arrivalDetail>>('../purchaseArrival/orderDetail', '', { id: true })
