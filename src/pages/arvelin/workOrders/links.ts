import { pageLink } from '@/kit/pages/link'
import type { WorkOrderProcess } from '@/business/workOrders/records'
import type { AllocatedProcess, NoOrderReportQuery, ProductUnits, ReportedItem } from './records'
import type { RelatedStepQuery } from './service'

/** Page with the steps of a product. `itemCodeRR` is the product code as it was scanned. */
export const productCard = pageLink<{ workOrderType: number | string; selected: ReportedItem; itemCodeRR: string }>(
  './cardDetail',
  '',
  {
    workOrderType: true,
    selected: true,
    itemCodeRR: true,
  },
)

/** What a report needs to know about the product: its units, and the reported step. */
interface ReportRouting {
  basicInfo: ProductUnits
  routingCode: string
  opCode: string
  selected: ReportedItem
}

/** Form of a report without a work order. Workshop and line are only given if they are fixed for the product. */
export const noOrderReport = pageLink<{
  itemCodeRR: string
  routing: ReportRouting
  list: WorkOrderProcess
  workOrderType: number | string
  itemCategorysCode?: string
  itemCategorysName?: string
  isLastProcess?: boolean | string
  workShopCode?: string | null
  workShopName?: string | null
  productLineCode?: string | null
  productLineName?: string | null
}>('./report', '', { itemCodeRR: true, routing: true, list: true, workOrderType: true })

/** Page with the reports on one step without a work order. The event "refresh" means that one was withdrawn. */
export const noOrderRecords = pageLink<{ list: NoOrderReportQuery }>('./reportRecord', 'refresh', { list: true })

/** Whose good pieces are allocated: those of an order, or of a product that is reported without one. */
export interface AllocationSubject {
  orderCode?: string
  product?: RelatedStepQuery & { workshopCode: string }
}
/**
 * Page on which the user chooses who is credited with the good pieces of each step. `allocationData` holds the choices so far.
 */
export const goodAllocation = pageLink<AllocationSubject & { allocationData: AllocatedProcess[] }, AllocatedProcess[]>(
  '../orderReport/gpAllocation',
  'getAllocationData',
  { allocationData: true },
)
