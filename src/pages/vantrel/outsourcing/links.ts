import { pageLink } from '@/kit/pages/link'
import type { Id, OutsourcingTask } from './records'

// Addresses are relative to the lists.

/** Form of an order: a new one for the tasks of `list`, or the stored one with `id`. `type` "detail": read-only. */
export const orderForm = pageLink<{ type?: 'create' | 'detail'; list?: OutsourcingTask[]; id?: Id }>(
  './components/add',
  'outsourced',
)

export const rejectionForm = pageLink<{ id: Id }>('./form', '', { id: true })
