import { endpoints } from '@/api/request'
import type { ReleaseOrder, SalesReturnOrder } from './records'

const { get } = endpoints('/ycrm/iom/web', 'gatewayApi')

/** The documents of sales that only approvers open. */
export const documents = {
  // unconfirmed
  queryReturnInfo: get<{ returnNo: string }, SalesReturnOrder | null>('/ReturnOrder/queryReturnInfo'),
  // unconfirmed
  queryReleaseOrderInfo: get<{ businessKey: string }, ReleaseOrder | null>('/ReleaseOrder/queryReleaseOrderInfo'),
}
