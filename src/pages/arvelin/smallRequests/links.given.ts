/*
 * Supplies the form's link with a sample item: the first listed piecemeal request.
 */
import { linkFixture } from '@/testing/given'
import { documentForm } from './links'
import type { ListedDocument } from './records'

export default [
  linkFixture(documentForm)(async ({ first }) => ({ item: await first<ListedDocument>('kzrStockOut/query-piecemeal-out-list') })),
]
