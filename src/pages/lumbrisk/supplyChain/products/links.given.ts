/*
 * Supplies the first listed product as the parameter of the link to the details.
 */
import { linkFixture } from '@/testing/given'
import { productDetail } from './links'
import type { ListedProduct } from './service'

export default [
  linkFixture(productDetail)(async ({ first }) => ({ detail: await first<ListedProduct>('product/management/page') })),
]
