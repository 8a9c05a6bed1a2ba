import { pageLink } from '@/kit/pages/link'
import type { OrderReportQuery, StockRequest, WorkOrderProcess } from './records'

// Addresses are relative to the lists of a folder.

/**
 * A work order, by its number or by a scanned label. `show`: the `Mode`. `scanData`: text of the label. `resCode`: code of the
 * station that the user has scanned.
 */
export const workOrderDetail = pageLink<{
  order?: string
  show?: number | string
  showFooterBtn?: string
  scanData?: string
  isReport?: number | string
  resCode?: string
}>('../orderReport/detail')

interface AtStation {
  /** "1": the order was scanned. */
  isScan?: string
  resCode?: string
}

/** Form for a report on one step. Only arvelin uses `isLastProcess` and `infoObject`. */
export const processReport = pageLink<
  { list: WorkOrderProcess; status?: number | string; isLastProcess?: boolean; infoObject?: object } & AtStation
>('./report', '', { list: true })
/** Form for reports on several steps of an order at once. */
export const batchReport = pageLink<{ order: string } & AtStation>('./reportBatch', '', { order: true })
/** List of the reports on a step. `showBtn`: `Mode` of the page before. Reports can be withdrawn in the mode `reporting`. */
export const processRecords = pageLink<{ list: OrderReportQuery; showBtn?: number | string }>('./reportRecord', '', {
  list: true,
})

export const ownReports = '../my/reportRecord'
export const ownApprovals = '../my/applyRecord'

/** A request to the warehouse, for material or for storing finished goods. */
export const requestDetail = pageLink<{ request: StockRequest }>('./detail', '', { request: true })
