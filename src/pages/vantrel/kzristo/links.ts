import { pageLink } from '@/kit/pages/link'
import type { Id, OutsourcingTask } from './records'

// Addresses are written as the lists see them.

/** An order: a new one for the tasks of `list`, or the stored one with that `id`. `type` "detail": it is only read. */
export const orderForm = pageLink<{ type?: 'create' | 'detail'; list?: OutsourcingTask[]; id?: Id }>(
  './components/add',
  'outsourced',
)

export const rejectionForm = pageLink<{ id: Id }>('./form', '', { id: true })
