import type { UserTreeNode } from '@/api/account'
import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type { Id, NamedCode, OutsourcingOrder, OutsourcingTask, Rejection, RejectionDocument } from './records'

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
/** Query of a list. Fields without a value are omitted. */
export interface ListQuery extends PageRequest {
  keyword?: string
  supplierCode?: string
}

// The pages have loading indicators of their own.
const quiet = { options: { load: false } }

const { get, post } = endpoints('/ipem/isto/web', 'gatewayApi')
const external = endpoints('/ipem/web/external', 'gatewayApi')

/** Service for outsourcing: tasks, orders to suppliers, and rejections of deliveries. */
export const outsourcing = {
  getTasks: get<ListQuery, Rows<OutsourcingTask> | null>('/workTask/getPageInfo', quiet),

  // unconfirmed: the paths and queries for stored orders
  getOrders: get<ListQuery, Rows<OutsourcingOrder> | null>('/outsourceWork/getPageInfo', quiet),
  getOrder: get<{ id: Id }, OutsourcingOrder | null>('/outsourceWork/queryInfo', quiet),
  saveOrder: post<OutsourcingOrder>('/outsourceWork/saveOrUpdate'),
  submitOrder: post<OutsourcingOrder>('/outsourceWork/submit'),

  // unconfirmed: the fields of the query
  getRejections: post<{ keyword?: string } & PageRequest, Rows<Rejection> | null>('/outsourceRejection/queryPage', quiet),
  getRejection: get<{ id: Id }, RejectionDocument | null>('/outsourceRejection/queryRejectionDetail', quiet),
  saveRejection: post<RejectionDocument & { submit: boolean }>('/outsourceRejection/saveOrSubmit'),
  voidRejection: post<{ id: Id }>('/outsourceRejection/updateRejectionForCancel'),
  deleteRejections: post<Id[]>('/outsourceRejection/deleteByIds'),

  /** Outputs of a product, from which the one that the supplier returns is selected. */
  getOutputs: external.get<{ status: 'Y'; itemCode: string }, NamedCode[] | null>('/getItemBomList', quiet),
  /** The first number is the next free one. */
  fetchNumbers: external.post<{ serialCode: 'STOWNO' }, string[] | null>('/querySerialApi', quiet),
  getSuppliers: external.get<{ status: 'Y' }, NamedCode[] | null>('/getVendorSelect', quiet),
  getUsers: external.get<void, UserTreeNode[] | null>('/getUserSelectorList', quiet),
}
