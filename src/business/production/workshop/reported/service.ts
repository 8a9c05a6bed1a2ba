import type { PageRequest } from '@/kit/pagedList'
import type { Quantity } from '../../records'
import { acceptsShortage, quiet, type Calls } from '../calls'
import type { ReportBatch, ReportRecord } from './records'

/** Filters for report records. */
export interface RecordQuery {
  keyword?: string
  productionOrderCode?: string
  orderCode?: string
  /** A single code together with an order, or a list of codes from the filters. */
  processCode?: string | string[]
  productCode?: string
  productName?: string
  reportTimeStart?: string
  reportTimeEnd?: string
  repWorkAccountList?: string[]
  /** Codes of the devices, in spite of the name. */
  deviceName?: string[]
  workShopCode?: string[]
}

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

/** Total quantities of all records that were found, in both units. */ // unconfirmed: the names of the fields
export interface RecordTotals {
  mainQuantity?: Quantity
  secondQuantity?: Quantity
}

/** The two units of a product, and how they convert. */
export interface ProductUnits {
  meteringName?: string
  unitName?: string
  fixedUnit?: string
  coefficient?: Quantity
  meteringUnitMeasure?: Quantity
  unitMeasure?: Quantity
}

interface UnitsQuery {
  itemCodes: string[]
  status: 'Y'
}

/** Calls for report records. unconfirmed: the paths */
export const recordCalls = ({ reports }: Calls) => ({
  /** Records grouped by their report. */
  getReportRecord: reports.post<RecordQuery & PageRequest, (Rows<ReportBatch> & RecordTotals) | null>('/getReportRecord', quiet),
  /** Single records of a task. Only used by vantrel. */
  getDetailReportRecord: reports.post<RecordQuery & PageRequest, Rows<ReportRecord> | null>('/getDetailReportRecord', quiet),
  updateRep: reports.post<ReportRecord & { repWorkAccountList: string[] }>('/updateRep', acceptsShortage),
  deleteRep: reports.post<{ id: string }>('/deleteRep'),
  // Vantrel and lumbrisk spell this call differently.
  getUnitsByItemcodes: reports.post<UnitsQuery, ProductUnits[] | null>('/getUnitsByItemcodes', quiet),
  getUnitsByItemCodes: reports.post<UnitsQuery, ProductUnits[] | null>('/getUnitsByItemCodes', quiet),
  /** Workshops whose records the user can look up. */
  getWorkShopBySetting: reports.get<void, { workshopCode: string; workshopDesc: string }[] | null>(
    '/getWorkShopBySetting',
    quiet,
  ),
})
