import { endpoints } from '@/api/request'
import type { Paged } from '@/business/warehouse/service'
import type { PageAsked } from '@/kit/pagedList'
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

interface Page extends PageAsked {
  /** The same as `pageNo`. */
  currentPage: number
  keyWord?: string
}

/** For whom tasks are listed. `relation`: only those with an order. */
export interface TaskQuestion {
  pickType: PickType
  factoryCode?: string
  workshopCode?: string
  relation?: 'Y'
}

/** A task with the number of products that material is picked for. */
export interface ChosenTask {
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

/** What materials can be narrowed by. */
export interface MaterialFilters {
  itemCategorysCode?: string
  // unconfirmed: the names of these two
  materialsType?: string
  vendorCode?: string
}

const { get, post, delete: remove } = endpoints('/ypem/ime/app/product/pick', 'gatewayApi')

export const requests = {
  // unconfirmed: what is asked
  pickQuery: post<Page & { status: string; pickType: string }, Paged<MaterialRequest>>('/page'),
  pickDetail: get<{ id: string }, MaterialRequest | null>('/detail/{id}'),
  pickSave: post<RequestCommand>('/save'),
  pickCommit: post<RequestCommand>('/commit'),
  /** Its address says it all: a body would be too much for some gateways. */
  pickDelete: ({ id }: { id: string }) => remove(`/delete/${encodeURIComponent(id)}`, { options: { failure: '删除失败' } })(),
  pickCancel: get<{ id: string }>('/cancel/{id}', { options: { failure: '取消失败' } }),
  // unconfirmed: what is asked
  getTaskPage: post<Page & TaskQuestion, Paged<TaskToPick>>('/getTaskPage'),
  getMaterialList: post<Page & MaterialFilters & { pickType: PickType }, Paged<StockedItem>>('/getMaterialList'),
  getBatchRouteOpMaterial: post<ChosenTask[], TaskItem[] | null>('/getBatchRouteOpMaterial'),
  getLabelInfo: get<{ code: string }, LabelledItem | null>('/getLabelInfo'),
}

export const getVendorSelect = endpoints('/ypem/web/external', 'gatewayApi').get<void, { value: string; label: string }[] | null>(
  '/getVendorSelect',
  { options: { load: false } },
)
