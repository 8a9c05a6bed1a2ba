import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import type { Quantity } from '../records'

/** What was reported of a task into stock. */
export interface ReportRecord {
  id: string
  recordId?: string
  batchNo?: string
  matCode?: string
  matName?: string
  matSpec?: string
  /** Its class of quality. */
  itemType?: string | null
  /** The line of the sales order for which it was made. */
  orderLine?: string
  mainQuantity?: Quantity
  mainQuantityName?: string
  secondQuantity?: Quantity
  secondQuantityName?: string
  processCode?: string
}

/** What was reported of a task, and waits for its full inspection or has passed it. */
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

/** Material that came back from a task. */
export interface ReturnRecord {
  id: string
  batch?: string
  itemCode?: string
  itemName?: string
  itemSpec?: string
  unit?: string
}

interface Asked extends PageAsked {
  productionOrderCode: string
  processCode?: string
}
type Rows<Row> = { list?: Row[] | null; total?: number } | null
const quiet = { options: { load: false } }
const operated = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')
const fed = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** What a task has made and given back. All of it is unconfirmed. */
export const results = {
  getReported: operated.post<Asked, Rows<ReportRecord>>('/queryRepRecordPage', quiet),
  getChecks: operated.post<Asked, Rows<CheckRecord>>('/queryTaskCheckPage', quiet),
  getReturned: fed.post<Asked, Rows<ReturnRecord>>('/queryReturnPage', quiet),
}
