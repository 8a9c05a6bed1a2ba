import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type { Quantity } from '../records'

/** Record of a batch that was reported into stock. */
export interface ReportRecord {
  id: string
  recordId?: string
  batchNo?: string
  matCode?: string
  matName?: string
  matSpec?: string
  /** Quality class. */
  itemType?: string | null
  /** Line of the sales order for which the batch was made. */
  orderLine?: string
  mainQuantity?: Quantity
  mainQuantityName?: string
  secondQuantity?: Quantity
  secondQuantityName?: string
  processCode?: string
}

/** Record of a batch that was sent to a full inspection. */
export interface CheckRecord {
  id: string
  checkTaskNo?: string
  materialCode?: string
  materialName?: string
  materialSpec?: string
  orderLine?: string
  checkNum?: Quantity
  checkUnit?: string
  checkSecondNum?: Quantity
  checkSecondUnit?: string
  processCode?: string
}

/** Material that was returned from a task. */
export interface ReturnRecord {
  id: string
  batch?: string
  itemCode?: string
  itemName?: string
  itemSpec?: string
  unit?: string
}

interface RecordQuery extends PageRequest {
  productionOrderCode: string
  processCode?: string
}
type Rows<Row> = { list?: Row[] | null; total?: number } | null
const quiet = { options: { load: false } }
const recordCalls = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')
const feedingCalls = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** Records of reported and returned batches. unconfirmed: the paths */
export const results = {
  getReported: recordCalls.post<RecordQuery, Rows<ReportRecord>>('/queryRepRecordPage', quiet),
  getChecks: recordCalls.post<RecordQuery, Rows<CheckRecord>>('/queryTaskCheckPage', quiet),
  getReturned: feedingCalls.post<RecordQuery, Rows<ReturnRecord>>('/queryReturnPage', quiet),
}
