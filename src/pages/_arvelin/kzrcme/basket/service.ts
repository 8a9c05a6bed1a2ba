import type { ProductionTask } from '@/api/production'
import { endpoints } from '@/api/request'
import type { Quantity } from '@/business/production/records'

/** A task that was put aside to be reported with others. */
export interface PendingTask {
  productionOrderCode: string
  processName?: string
  productName?: string
  productSpec?: string
  needNum?: Quantity
  /** What was reported into stock. */
  reportNum?: Quantity
  startDate?: string
}

/** A task as this edition's list brings it. */
export interface ListedTask extends ProductionTask {
  /** Some replies spell it so. */
  workshopCode?: string
  /** 10: it got no material. */
  feedingStatus?: number | string | null
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const fed = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** All of it is unconfirmed. */
export const basketService = {
  getBasket: get<undefined, PendingTask[] | null>('/getPendingProductionList'),
  /** `batchNo`: what was scanned to find the task. */
  add: post<{ batchNo: string; productionOrderCode: string; workshopCode?: string }>('/addPendingProduction'),
  remove: post<{ productionOrderCode: string }>('/removePendingProduction'),
  /** Reports all that lie in the user's basket. */
  report: post('/batchReport', { options: { failure: '批量报工失败！' } }),
  /** All that a task was fed. */
  returnMaterial: fed.post<{ workShopCode?: string; code: string; recordNum: number }>('/returnAlAtList', {
    options: { failure: '退料失败' },
  }),
}
