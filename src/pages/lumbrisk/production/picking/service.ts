import { endpoints } from '@/api/request'
import type { Paged } from '@/business/warehouse/service'
import type { PageRequest } from '@/kit/pagedList'
import type {
  LabelledItem,
  MaterialRequest,
  PickType,
  Quantity,
  RequestHead,
  RequestLine,
  StockedItem,
  TaskItem,
  TaskToPick,
} from './records'

interface PageQuery extends PageRequest {
  /** Same value as `pageNo`. */
  currentPage: number
  keyWord?: string
}

/** Query for tasks. `relation`: only tasks that belong to an order. */
export interface TaskQuery {
  pickType: PickType
  factoryCode?: string
  workshopCode?: string
  relation?: 'Y'
}

/** Selected task with the number of products to pick material for. */
export interface PickedTask {
  itemCode: string
  routeCode?: string
  opCode?: string
  orderCode: string
  pickType: PickType
  production: 1
  pickNum?: Quantity
  taskId: string
}

export interface RequestCommand extends RequestHead {
  id?: string
  detailList: Partial<RequestLine>[]
}

/** Filters for materials. */
export interface MaterialFilters {
  itemCategorysCode?: string
  // unconfirmed: the names of the two fields below
  materialsType?: string
  vendorCode?: string
}

const { get, post, delete: remove } = endpoints('/ypem/ime/app/product/pick', 'gatewayApi')

export const requests = {
  // unconfirmed: the request body
  pickQuery: post<PageQuery & { status: string; pickType: string }, Paged<MaterialRequest>>('/page'),
  pickDetail: get<{ id: string }, MaterialRequest | null>('/detail/{id}'),
  pickSave: post<RequestCommand>('/save'),
  pickCommit: post<RequestCommand>('/commit'),
  /** Sent without a body, which some gateways reject for DELETE requests. */
  pickDelete: ({ id }: { id: string }) => remove(`/delete/${encodeURIComponent(id)}`, { options: { failure: '删除失败' } })(),
  pickCancel: get<{ id: string }>('/cancel/{id}', { options: { failure: '取消失败' } }),
  // unconfirmed: the request body
  getTaskPage: post<PageQuery & TaskQuery, Paged<TaskToPick>>('/getTaskPage'),
  getMaterialList: post<PageQuery & MaterialFilters & { pickType: PickType }, Paged<StockedItem>>('/getMaterialList'),
  getBatchRouteOpMaterial: post<PickedTask[], TaskItem[] | null>('/getBatchRouteOpMaterial'),
  getLabelInfo: get<{ code: string }, LabelledItem | null>('/getLabelInfo'),
}

export const getVendorSelect = endpoints('/ypem/web/external', 'gatewayApi').get<void, { value: string; label: string }[] | null>(
  '/getVendorSelect',
  { options: { load: false } },
)
