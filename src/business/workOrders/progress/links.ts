import { pageLink } from '@/kit/pages/link'
import type { SalesOrder, SalesOrderLine } from '../records'

/** The lines of a sales order, each with how far it has come. */
export const salesOrderLines = pageLink<{ item: SalesOrder }>('./detail', '', { item: true })
/** What is made for one of them. */
export const lineProgress = pageLink<{ item: SalesOrderLine }>('./innerDetail', '', { item: true })
