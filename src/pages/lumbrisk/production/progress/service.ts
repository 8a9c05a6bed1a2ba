import { endpoints } from '@/api/request'
import type { Paged } from '@/business/warehouse/service'
import type { PageRequest } from '@/kit/pagedList'

const { post } = endpoints('/ypem/ime/web/kzrMeWorkOperateRecordDetail', 'gatewayApi')

/** Progress of one process of an order. */
export interface ProcessProgress {
  orderCode: string
  processCode: string
  // unconfirmed: the fields below
  processName?: string
  productCode?: string
  productName?: string
  workShopName?: string
  /** Planned and reported quantity. */
  needNumber?: number | string | null
  confirmNumber?: number | string | null
}

interface ProgressQuery extends PageRequest {
  keyword?: string
  workShopCode?: string
  workShopName?: string
  /** 2: active orders. */
  orderStatus: 2
}

export const queryProgress = post<ProgressQuery, Paged<ProcessProgress>>('/queryAppProductionProcessPage')
