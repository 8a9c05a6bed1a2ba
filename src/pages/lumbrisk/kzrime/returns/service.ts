import { endpoints } from '@/api/request'
import type { Paged } from '@/business/warehouse/service'
import type { PageAsked } from '@/kit/pagedList'
import type { ProductionReturn, ReturnableDocument, ReturnableMaterial, ReturnLine } from './records'

/** Whose material is meant: that of a workshop, or of a whole factory. */
export interface ReturnableQuestion {
  factoryCode: string
  supplyCode?: string
}

/** A return as it is saved. Without a `stockInId` it is a new one. */
export interface ReturnCommand extends Omit<ProductionReturn, 'id' | 'status' | 'stockInDetailExpVOList'> {
  stockInId?: string
  type: 'PICK_RETURN_IN'
  operateType: 'app'
  status: 'draft' | 'todo'
  stockInDetailCommandList: (Partial<ReturnLine> & { deleted: boolean })[]
}

const { post } = endpoints('/ypem/ime/web/kzrStockIn', 'gatewayApi')

export const returns = {
  // unconfirmed: what is asked
  queryList: post<PageAsked & { type: 'PICK_RETURN_IN'; status: string; keyWord: string }, Paged<ProductionReturn>>(
    '/list-stock-in',
  ),
  queryDetail: post<{ stockInId: string }, ProductionReturn | null>('/get-stock-in-edit'),
  create: post<ReturnCommand>('/create-stock-in'),
  /** Whatever is handed in goes this way, a new return too. */
  update: post<ReturnCommand>('/update-stock-in'),
  batchDelete: post<string[]>('/delete-stock-in', { options: { failure: '删除失败' } }),
  cancel: post<{ stockInId: string; stockInNo?: string; sourceType: 1 }>('/cancel', { options: { failure: '取消失败' } }),
  queryAbleReturn: post<ReturnableQuestion & PageAsked & { keyword: string; currentPage: number }, Paged<ReturnableDocument>>(
    '/query-able-return-stock-out-app',
  ),
  // unconfirmed: what is asked and answered
  queryAbleReturnScan: post<ReturnableQuestion & { keyword: string }, ReturnableMaterial[] | null>(
    '/query-able-return-stock-out-scan',
  ),
}
