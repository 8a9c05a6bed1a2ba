import { endpoints } from '@/api/request'
import { createInventoryService, type Paged, type PlaceLists, type PlaceQuery } from '@/business/warehouse/service'
import type { SalesLines, SalesLinesQuery } from '@/components/choices/salesLine'
import type { PageRequest } from '@/kit/pagedList'
import type { DocumentHead, ListedDocument, OpenWorkOrder, OrderedLine, StoredDocument } from './records'

// unconfirmed: all fields
interface DocumentsQuery extends PageRequest {
  keyWord: string
  status: string
  startTime: string
  endTime: string
}

/** Request body of a document. The status is "draft" if it is saved for later, and "todo" if it is submitted to the warehouse. */
export interface DocumentBody extends Omit<DocumentHead, 'applyPerson'> {
  type: 'PIECEMEAL_OUT'
  status: 'draft' | 'todo'
}
export interface NewDocument extends DocumentBody {
  sourceType: 'manual_entry'
  createdStockOutDetailCommandList: object[]
}
export interface ChangedDocument extends DocumentBody {
  stockOutNo: string
  commitType: 'PIECEMEAL_OUT'
  updatedStockOutDetailCommandList: object[]
}

const { get, post } = endpoints('/sm/kzrStockOut/', 'gatewayApi')

export const piecemeal = {
  getList: post<DocumentsQuery, Paged<ListedDocument>>('query-piecemeal-out-list'),
  // unconfirmed: the fields of the answer
  getStates: get<void, { code: string; name: string }[] | null>('queryStatusCondition'),
  getDocument: post<{ stockOutNo: string }, StoredDocument | null>('query-info'),
  create: post<NewDocument>('create-stock-out'),
  update: post<ChangedDocument>('update-stock-out'),
  // unconfirmed: the request bodies of `remove` and `cancel`
  remove: post<{ stockOutIds: string[] }>('batch-delete'),
  cancel: post<{ stockOutNo: string }>('minor-cancel'),

  getWorkOrders: post<PageRequest & { keyword: string }, Paged<OpenWorkOrder>>('list-able-picked-wm-order'),
  getSalesLines: endpoints('/sm/kzrWmWorkOrderOperateRecord/', 'gatewayApi').post<SalesLinesQuery, SalesLines<OrderedLine>>(
    'queryWorkOrderList',
  ),
  /** Places of the next level that have the material in stock. Without a factory, these are the factories. */
  // unconfirmed: that the places have the same fields as in other lists
  getPlacesInStock: endpoints('/sm/shelf-stock/', 'gatewayApi').post<
    { materialNo: string } & Partial<PlaceQuery>,
    PlaceLists | null
  >('getWarehouseCodeByItemCodeForAPP'),
}

const { queryItemInfo, getFacStorModelList } = createInventoryService('/sm/', 'gatewayApi')
/** Service for choosing materials. The categories still come from the older service. */
export const inventory = { ...createInventoryService('/api/kzrim/'), queryItemInfo, getFacStorModelList }
