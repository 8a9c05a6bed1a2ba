import { pageLink } from '@/kit/pages/link'
import type { ListedProduct } from './service'

/** Page with the details of a product. The service requires all fields of its list entry to find it. */
export const productDetail = pageLink<{ detail: ListedProduct }>('./detail', '', { detail: true })
