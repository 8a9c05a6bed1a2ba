/*
 * Takes the whole first row, because the link carries a listed product, not an id.
 */
import { given } from '@/testing/given'
import { productDetail } from './links'
import type { ListedProduct } from './service'

export default [given(productDetail)(async ({ first }) => ({ detail: await first<ListedProduct>('product/management/page') }))]
