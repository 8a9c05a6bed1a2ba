import type { FedBatch } from '@/api/production'
import { endpoints } from '@/api/request'
import type { FoundBatch } from './batch'
import type { FeedingEntry, ReturnEntry } from './entries'

const { get, post } = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** `code`: that of the task. `itemCodeList`: the materials that it needs; none where it only records. */
export interface FeedingQuestion {
  qrCode: string
  code: string
  orderCode?: string
  itemCodeList: (string | undefined)[]
  /** "1": a report uses it up. */
  feedReportControl?: '1'
}
const found = { options: { failure: '未找到物料，请确认批次码！' } }

export const feedingService = {
  scanIm: post<FeedingQuestion, FoundBatch | null>('/scanIm', found),
  confirmIm: post<FeedingEntry>('/confirmIm'),
  returnIm: post<ReturnEntry>('/returnIm'),
  // What follows is unconfirmed.
  scan: post<Omit<FeedingQuestion, 'itemCodeList'>, FoundBatch | null>('/scan', found),
  scanPost: post<FeedingQuestion, FoundBatch[] | null>('/scanPost', found),
  confirmAl: post<FeedingEntry>('/confirmAl'),
  returnAl: post<ReturnEntry>('/returnAl'),
  confirmImList: post<FedBatch[]>('/confirmImList'),
  /** What a report uses up. */
  feedingMaterial: post<FeedingEntry>('/feedingMaterial'),
  /** The device on which a task is done. */
  getDevice: get<{ productionOrderCode: string }, { productionEquip?: string; productionEquipName?: string } | null>(
    '/queryDeviceInfo',
  ),
}
