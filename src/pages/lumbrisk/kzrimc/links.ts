import type { arrivalDetail } from '@/business/purchasing/links'
import { pageLink, type GivenTo } from '@/kit/pages/link'

/** A new arrival of goods that nobody has ordered. With a number it is one that is stored. */
export const handArrival = pageLink<{ arrivalNo?: string }>('../purchaseArrival/form')

/** An arrival that was made of orders. */
export const orderArrival = pageLink<GivenTo<typeof arrivalDetail>>('../purchaseArrival/orderDetail', '', { id: true })
