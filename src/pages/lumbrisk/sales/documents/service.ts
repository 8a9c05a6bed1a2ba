import { endpoints } from '@/api/request'
import type { ReleaseOrder, SalesReturnOrder } from './records'

const { get } = endpoints('/ycrm/iom/web', 'gatewayApi')

/** Sales documents that are only opened from the approval centre. */
export const documentService = {
  // unconfirmed: the path
  queryReturnInfo: get<{ returnNo: string }, SalesReturnOrder | null>('/ReturnOrder/queryReturnInfo'),
  // unconfirmed: the path
  queryReleaseOrderInfo: get<{ businessKey: string }, ReleaseOrder | null>('/ReleaseOrder/queryReleaseOrderInfo'),
}
