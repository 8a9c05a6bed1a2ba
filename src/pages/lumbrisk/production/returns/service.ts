import { endpoints } from '@/api/request'
import type { Paged } from '@/business/warehouse/service'
import type { PageRequest } from '@/kit/pagedList'
import type { ProductionReturn, ReturnableDocument, ReturnableMaterial, ReturnLine } from './records'

/** Query for returnable material of a workshop, or of the whole factory without `supplyCode`. */
export interface ReturnableQuery {
  factoryCode: string
  supplyCode?: string
}

/** Return to save. Without a `stockInId`, a new one is created. */
export interface ReturnCommand extends Omit<ProductionReturn, 'id' | 'status' | 'stockInDetailExpVOList'> {
  stockInId?: string
  type: 'PICK_RETURN_IN'
  operateType: 'app'
  status: 'draft' | 'todo'
  stockInDetailCommandList: (Partial<ReturnLine> & { deleted: boolean })[]
}

const { post } = endpoints('/ypem/ime/web/kzrStockIn', 'gatewayApi')

export const returns = {
  // unconfirmed: the request body
  queryList: post<PageRequest & { type: 'PICK_RETURN_IN'; status: string; keyWord: string }, Paged<ProductionReturn>>(
    '/list-stock-in',
  ),
  queryDetail: post<{ stockInId: string }, ProductionReturn | null>('/get-stock-in-edit'),
  create: post<ReturnCommand>('/create-stock-in'),
  /** Also submits new returns. */
  update: post<ReturnCommand>('/update-stock-in'),
  batchDelete: post<string[]>('/delete-stock-in', { options: { failure: '删除失败' } }),
  cancel: post<{ stockInId: string; stockInNo?: string; sourceType: 1 }>('/cancel', { options: { failure: '取消失败' } }),
  queryAbleReturn: post<ReturnableQuery & PageRequest & { keyword: string; currentPage: number }, Paged<ReturnableDocument>>(
    '/query-able-return-stock-out-app',
  ),
  // unconfirmed: the request body and the fields of the reply
  queryAbleReturnScan: post<ReturnableQuery & { keyword: string }, ReturnableMaterial[] | null>(
    '/query-able-return-stock-out-scan',
  ),
}
