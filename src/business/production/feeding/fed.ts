import type { FedBatch } from '@/api/production'
import type { FeedingDetail, FeedingMode, ProcessSystem } from '../records'

/** The ways of feeding, in the order of their tabs, each with the list that it shows and its code for the service. */
export const feedingModes: {
  mode: FeedingMode
  name: string
  list: 'recordDetailList' | 'detailList' | 'bomDetailList'
  code: string
}[] = [
  { mode: 'recordInputMaterial', name: '仅记录', list: 'recordDetailList', code: '0' },
  { mode: 'processInputMaterial', name: '工序投料', list: 'detailList', code: '3' },
  { mode: 'bomInputMaterial', name: '工单BOM', list: 'bomDetailList', code: '1' },
]

/** Those that a process offers. A task that was fed already stays with its own. */
export const offeredModes = (system: ProcessSystem, detail: FeedingDetail | null) =>
  feedingModes.filter(({ mode }) => system[mode] === '1' && (!detail?.inputType || detail.inputType === mode))

/** The batches that a task was fed, in the way in which it is fed. */
export function fedBatches(detail: FeedingDetail | null): FedBatch[] {
  const fedBy = detail?.orderFlag === '1' ? 'recordInputMaterial' : detail?.inputType
  const list = feedingModes.find(({ mode }) => mode === fedBy)?.list
  const lines = (list && detail?.[list]) ?? []
  return list === 'recordDetailList' ? lines : lines.flatMap(({ detailList }) => detailList ?? [])
}

const holdsBatch = (detail: FeedingDetail | null) =>
  !!detail?.recordDetailList?.length ||
  [...(detail?.detailList ?? []), ...(detail?.bomDetailList ?? [])].some(line => line.detailList?.length)

/** A task can be reported once it was fed; one that cannot be fed at any time. */
export const isFedAtAll = (system: ProcessSystem, detail: FeedingDetail | null) =>
  !feedingModes.some(({ mode }) => system[mode] === '1') || holdsBatch(detail)

/** The process says whether a task has to be fed. */
export const isFedIfNeeded = (system: ProcessSystem, detail: FeedingDetail | null) =>
  system.noFeeding !== '0' || holdsBatch(detail)
