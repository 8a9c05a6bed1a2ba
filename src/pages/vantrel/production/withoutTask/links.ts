import { pageLink } from '@/kit/pages/link'
import type { Product } from './service'

/** Form to report a product that was made without a task. */
export const reportWithoutTask = pageLink<{ row: Product }>('../production-report/components/noSourceReport/form', '', {
  row: true,
})
