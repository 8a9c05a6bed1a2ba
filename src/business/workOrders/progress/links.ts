import { pageLink } from '@/kit/pages/link'
import type { SalesOrder, SalesOrderLine } from '../records'

/** The lines of a sales order, with their progress. */
export const salesOrderLines = pageLink<{ item: SalesOrder }>('./detail', '', { item: true })
/** The work orders of a sales order line. */
export const lineProgress = pageLink<{ item: SalesOrderLine }>('./innerDetail', '', { item: true })
