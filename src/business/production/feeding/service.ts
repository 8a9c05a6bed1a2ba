import type { FedBatch } from '@/api/production'
import { endpoints } from '@/api/request'
import type { ServiceBatch } from './batch'
import type { FeedingEntry, ReturnEntry } from './entries'

const { get, post } = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** `code`: number of the task. `itemCodeList`: the planned materials, empty if the task only records. */
export interface FeedingQuery {
  qrCode: string
  code: string
  orderCode?: string
  itemCodeList: (string | undefined)[]
  /** "1": a report consumes the batch. */
  feedReportControl?: '1'
}
const notFound = { options: { failure: '未找到物料，请确认批次码！' } }

export const feedingService = {
  scanIm: post<FeedingQuery, ServiceBatch | null>('/scanIm', notFound),
  confirmIm: post<FeedingEntry>('/confirmIm'),
  returnIm: post<ReturnEntry>('/returnIm'),
  // unconfirmed: the paths below
  scan: post<Omit<FeedingQuery, 'itemCodeList'>, ServiceBatch | null>('/scan', notFound),
  scanPost: post<FeedingQuery, ServiceBatch[] | null>('/scanPost', notFound),
  confirmAl: post<FeedingEntry>('/confirmAl'),
  returnAl: post<ReturnEntry>('/returnAl'),
  confirmImList: post<FedBatch[]>('/confirmImList'),
  /** Feeds a batch that a report consumes. */
  feedingMaterial: post<FeedingEntry>('/feedingMaterial'),
  /** Device of a task. */
  getDevice: get<{ productionOrderCode: string }, { productionEquip?: string; productionEquipName?: string } | null>(
    '/queryDeviceInfo',
  ),
}
