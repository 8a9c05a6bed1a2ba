import { endpoints } from '@/api/request'
import { createInventoryService, type Paged, type PlaceLists, type PlaceQuestion } from '@/business/warehouse/service'
import type { SalesLines, SalesLinesAsked } from '@/components/choices/salesLine'
import type { PageAsked } from '@/kit/pagedList'
import type { DocumentHead, ListedDocument, OpenWorkOrder, OrderedLine, StoredDocument } from './records'

// unconfirmed: all fields
interface DocumentsAsked extends PageAsked {
  keyWord: string
  status: string
  startTime: string
  endTime: string
}

/** "draft" is kept for later, "todo" waits for the warehouse. */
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
  getList: post<DocumentsAsked, Paged<ListedDocument>>('query-piecemeal-out-list'),
  // unconfirmed: the answer
  getStates: get<void, { code: string; name: string }[] | null>('queryStatusCondition'),
  getDocument: post<{ stockOutNo: string }, StoredDocument | null>('query-info'),
  create: post<NewDocument>('create-stock-out'),
  update: post<ChangedDocument>('update-stock-out'),
  // unconfirmed: the bodies of these two
  remove: post<{ stockOutIds: string[] }>('batch-delete'),
  cancel: post<{ stockOutNo: string }>('minor-cancel'),

  getWorkOrders: post<PageAsked & { keyword: string }, Paged<OpenWorkOrder>>('list-able-picked-wm-order'),
  getSalesLines: endpoints('/sm/kzrWmWorkOrderOperateRecord/', 'gatewayApi').post<SalesLinesAsked, SalesLines<OrderedLine>>(
    'queryWorkOrderList',
  ),
  /** The places of the next level at which there is some of a material; without a factory these. */
  // unconfirmed: that its lists have the fields of other lists of places
  getPlacesInStock: endpoints('/sm/shelf-stock/', 'gatewayApi').post<
    { materialNo: string } & Partial<PlaceQuestion>,
    PlaceLists | null
  >('getWarehouseCodeByItemCodeForAPP'),
}

const { queryItemInfo, getFacStorModelList } = createInventoryService('/sm/', 'gatewayApi')
/** What materials are chosen from. Their categories lie with the older service. */
export const inventory = { ...createInventoryService('/api/kzrim/'), queryItemInfo, getFacStorModelList }
