import type { UserTreeNode } from '@/api/account'
import { endpoints } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
import type { Id, NamedCode, OutsourcingOrder, OutsourcingTask, Rejection, RejectionDocument } from './records'

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
/** Fields without a value are left out. */
export interface ListAsked extends PageAsked {
  keyword?: string
  supplierCode?: string
}

// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

const { get, post } = endpoints('/ipem/isto/web', 'gatewayApi')
const external = endpoints('/ipem/web/external', 'gatewayApi')

/** Steps of work that suppliers do: what is to be sent out, the orders for it, and what is not taken of their deliveries. */
export const outsourcing = {
  getTasks: get<ListAsked, Rows<OutsourcingTask> | null>('/workTask/getPageInfo', quiet),

  // unconfirmed: how the orders are found again
  getOrders: get<ListAsked, Rows<OutsourcingOrder> | null>('/outsourceWork/getPageInfo', quiet),
  getOrder: get<{ id: Id }, OutsourcingOrder | null>('/outsourceWork/queryInfo', quiet),
  saveOrder: post<OutsourcingOrder>('/outsourceWork/saveOrUpdate'),
  submitOrder: post<OutsourcingOrder>('/outsourceWork/submit'),

  // unconfirmed: what it can be asked
  getRejections: post<{ keyword?: string } & PageAsked, Rows<Rejection> | null>('/outsourceRejection/queryPage', quiet),
  getRejection: get<{ id: Id }, RejectionDocument | null>('/outsourceRejection/queryRejectionDetail', quiet),
  saveRejection: post<RejectionDocument & { submit: boolean }>('/outsourceRejection/saveOrSubmit'),
  voidRejection: post<{ id: Id }>('/outsourceRejection/updateRejectionForCancel'),
  deleteRejections: post<Id[]>('/outsourceRejection/deleteByIds'),

  /** What can come of a product, so that it can be said what the supplier returns. */
  getOutputs: external.get<{ status: 'Y'; itemCode: string }, NamedCode[] | null>('/getItemBomList', quiet),
  /** The first is the next free one. */
  drawNumbers: external.post<{ serialCode: 'STOWNO' }, string[] | null>('/querySerialApi', quiet),
  getSuppliers: external.get<{ status: 'Y' }, NamedCode[] | null>('/getVendorSelect', quiet),
  getUsers: external.get<void, UserTreeNode[] | null>('/getUserSelectorList', quiet),
}
