import { pageLink } from '@/kit/pages/link'
import type { ReportsAsked, StockRequest, WorkOrderProcess } from './records'

// Addresses are written as the lists of a folder see them.

/**
 * One order. `show`: the mode, see `Mode`. `scanData`: the text of its label, for whoever has scanned one. `resCode`: the station
 * at which the user stands.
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

/** Reports on one step. What else is said of the order and its product, arvelin's report needs. */
export const processReport = pageLink<
  { list: WorkOrderProcess; status?: number | string; isLastProcess?: boolean; infoObject?: object } & AtStation
>('./report', '', { list: true })
/** Reports on several steps of an order at once. */
export const batchReport = pageLink<{ order: string } & AtStation>('./reportBatch', '', { order: true })
/** What was reported on a step. `showBtn`: the mode of the page before; in that of reporting, reports can be withdrawn. */
export const processRecords = pageLink<{ list: ReportsAsked; showBtn?: number | string }>('./reportRecord', '', { list: true })

export const ownReports = '../my/reportRecord'
export const ownApprovals = '../my/applyRecord'

/** What an order needs from the warehouse, or hands over to it. */
export const requestDetail = pageLink<{ request: StockRequest }>('./detail', '', { request: true })
