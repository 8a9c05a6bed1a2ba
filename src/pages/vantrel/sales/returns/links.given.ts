/*
 * Supplies the return form's link with the id of the first draft the service lists.
 */
import { linkFixture } from '@/testing/given'
import { returnForm } from './links'
import type { StoredReturn } from './records'

export default [
  linkFixture(returnForm)(async ({ first }) => ({
    type: 'edit' as const,
    id: (await first<StoredReturn>('ReturnOrder/queryReturnOrderPageList', { omState: 'draft' })).id,
  })),
]
