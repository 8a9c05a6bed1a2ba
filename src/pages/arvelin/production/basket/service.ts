import type { ProductionTask } from '@/api/production'
import { endpoints } from '@/api/request'
import type { Quantity } from '@/business/production/records'

/** A task in the basket, which is reported together with the others. */
export interface PendingTask {
  productionOrderCode: string
  processName?: string
  productName?: string
  productSpec?: string
  needNum?: Quantity
  /** Quantity that was reported into stock. */
  reportNum?: Quantity
  startDate?: string
}

/** A task in the list of this edition. */
export interface ListedTask extends ProductionTask {
  /** Spelling of `workShopCode` in some replies. */
  workshopCode?: string
  /** 10: no material was fed to the task. */
  feedingStatus?: number | string | null
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const feedingEndpoints = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** Calls for the basket of the user. unconfirmed: the paths and the fields */
export const basketService = {
  getBasket: get<undefined, PendingTask[] | null>('/getPendingProductionList'),
  /** `batchNo` is the code that was scanned to find the task, or empty. */
  add: post<{ batchNo: string; productionOrderCode: string; workshopCode?: string }>('/addPendingProduction'),
  remove: post<{ productionOrderCode: string }>('/removePendingProduction'),
  /** Reports all tasks in the basket. */
  report: post('/batchReport', { options: { failure: '批量报工失败！' } }),
  /** Returns all material that was fed to a task. */
  returnMaterial: feedingEndpoints.post<{ workShopCode?: string; code: string; recordNum: number }>('/returnAlAtList', {
    options: { failure: '退料失败' },
  }),
}
