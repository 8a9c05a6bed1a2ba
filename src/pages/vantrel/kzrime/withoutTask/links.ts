import { pageLink } from '@/kit/pages/link'
import type { Product } from './service'

/** The report of a product that nobody had planned. */
export const reportWithoutTask = pageLink<{ row: Product }>('../production-report/components/noSourceReport/form', '', {
  row: true,
})
