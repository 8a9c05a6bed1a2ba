import type { PageAsked } from '@/kit/pagedList'
import type { Quantity } from '../../records'
import { mayBeShort, quiet, type Calls } from '../calls'
import type { ReportBatch, ReportRecord } from './records'

/** Which records are looked for. */
export interface RecordQuery {
  keyword?: string
  productionOrderCode?: string
  orderCode?: string
  /** Of an order it is one, of a filter a list. */
  processCode?: string | string[]
  productCode?: string
  productName?: string
  reportTimeStart?: string
  reportTimeEnd?: string
  repWorkAccountList?: string[]
  /** In spite of its name: their codes. */
  deviceName?: string[]
  workShopCode?: string[]
}

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

/** The sums of all that was found, in both units. */ // unconfirmed
export interface RecordTotals {
  mainQuantity?: Quantity
  secondQuantity?: Quantity
}

/** The two units of a product, and how they belong together. */
export interface ProductUnits {
  meteringName?: string
  unitName?: string
  fixedUnit?: string
  coefficient?: Quantity
  meteringUnitMeasure?: Quantity
  unitMeasure?: Quantity
}

interface UnitsAsked {
  itemCodes: string[]
  status: 'Y'
}

/** What was reported. All paths are unconfirmed. */
export const recordCalls = ({ reports }: Calls) => ({
  /** By the reports in which they were sent. */
  getReportRecord: reports.post<RecordQuery & PageAsked, (Rows<ReportBatch> & RecordTotals) | null>('/getReportRecord', quiet),
  /** Vantrel's of a task, one by one. */
  getDetailReportRecord: reports.post<RecordQuery & PageAsked, Rows<ReportRecord> | null>('/getDetailReportRecord', quiet),
  updateRep: reports.post<ReportRecord & { repWorkAccountList: string[] }>('/updateRep', mayBeShort),
  deleteRep: reports.post<{ id: string }>('/deleteRep'),
  // Vantrel and lumbrisk name it differently.
  getUnitsByItemcodes: reports.post<UnitsAsked, ProductUnits[] | null>('/getUnitsByItemcodes', quiet),
  getUnitsByItemCodes: reports.post<UnitsAsked, ProductUnits[] | null>('/getUnitsByItemCodes', quiet),
  /** The workshops whose records the user may look for. */
  getWorkShopBySetting: reports.get<void, { workshopCode: string; workshopDesc: string }[] | null>(
    '/getWorkShopBySetting',
    quiet,
  ),
})
