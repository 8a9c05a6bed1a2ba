import { pageLink } from '@/kit/pages/link'
import type { WorkOrderProcess } from '@/business/workOrders/records'
import type { AllocatedProcess, NoOrderReportsAsked, ProductUnits, ReportedItem } from './records'
import type { RelatedAsked } from './service'

/** The steps of a product. `itemCodeRR`: its code as it was scanned. */
export const productCard = pageLink<{ workOrderType: number | string; selected: ReportedItem; itemCodeRR: string }>(
  './cardDetail',
  '',
  {
    workOrderType: true,
    selected: true,
    itemCodeRR: true,
  },
)

/** What a report has to know of the product: how it is counted, and which of its steps is reported. */
interface ReportRouting {
  basicInfo: ProductUnits
  routingCode: string
  opCode: string
  selected: ReportedItem
}

/** A report without a work order. Workshop and line are given where the product is made nowhere else. */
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

/** What was reported on a step without a work order. `refresh`: something was withdrawn. */
export const noOrderRecords = pageLink<{ list: NoOrderReportsAsked }>('./reportRecord', 'refresh', { list: true })

/** Whose good pieces are allocated: those of an order, or of a product that is reported without one. */
export interface AllocationSubject {
  orderCode?: string
  product?: RelatedAsked & { workshopCode: string }
}
/** Who gets the good pieces of each step. `allocationData`: who got them so far. */
export const goodAllocation = pageLink<AllocationSubject & { allocationData: AllocatedProcess[] }, AllocatedProcess[]>(
  '../orderReport/gpAllocation',
  'getAllocationData',
  { allocationData: true },
)
