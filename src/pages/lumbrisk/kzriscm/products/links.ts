import { pageLink } from '@/kit/pages/link'
import type { ListedProduct } from './service'

/** The service finds a product by all that its list says of it. */
export const productDetail = pageLink<{ detail: ListedProduct }>('./detail', '', { detail: true })
