import type { FedBatch } from '@/api/production'
import { decimal } from '@/utils/decimal'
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

/** It only records what it gets, whatever its process offers. */
export const onlyRecords = (detail: FeedingDetail | null) => detail?.orderFlag === '1'

/**
 * Those that a process offers, or the one of them that the order of the task has fixed. A task that was fed already stays with its own,
 * even if the process has given that up since.
 */
export function offeredModes(system: ProcessSystem, detail: FeedingDetail | null) {
  const own = feedingModes.filter(({ mode }) => mode === detail?.inputType)
  if (own.length) return own
  const offered = feedingModes.filter(({ mode }) => system[mode] === '1')
  const fixed = offered.filter(({ code }) => detail?.inputMaterialControl === '1' && code === detail.inputMaterialType)
  return fixed.length ? fixed : offered
}

/** The name of the way in which a task is fed, as the service wants to hear it. */
export function feedingName(detail: FeedingDetail) {
  const planned = detail.inputMaterialControl === '1' ? detail.inputMaterialType : '3'
  const code = onlyRecords(detail) ? '0' : planned
  return (feedingModes.find(mode => mode.code === code) ?? feedingModes[0]).name
}

const isLeft = ({ feedingQuantity }: FedBatch) => feedingQuantity == null || decimal(feedingQuantity).gt(0)

/** The batches that a task was fed, in the way in which it is fed. */
export function fedBatches(detail: FeedingDetail | null): FedBatch[] {
  const { recordDetailList, detailList } = detail ?? {}
  // All of one may have gone back.
  if (onlyRecords(detail)) return ((recordDetailList?.length ? recordDetailList : detailList) ?? []).filter(isLeft)
  const list = feedingModes.find(({ mode }) => mode === detail?.inputType)?.list
  const lines = (list && detail?.[list]) ?? []
  return (list === 'recordDetailList' ? lines : lines.flatMap(line => line.detailList ?? [])).filter(isLeft)
}

function holdsBatch(detail: FeedingDetail | null) {
  const { recordDetailList, detailList, bomDetailList } = detail ?? {}
  if (recordDetailList?.length) return true
  if (onlyRecords(detail)) return !!detailList?.length
  return [...(detailList ?? []), ...(bomDetailList ?? [])].some(line => line.detailList?.length)
}

/** A task can be reported once it was fed; one that cannot be fed at any time. */
export const isFedAtAll = (system: ProcessSystem, detail: FeedingDetail | null) =>
  !feedingModes.some(({ mode }) => system[mode] === '1') || holdsBatch(detail)

/** The process says whether a task has to be fed. */
export const isFedIfNeeded = (system: ProcessSystem, detail: FeedingDetail | null) =>
  system.noFeeding !== '0' || holdsBatch(detail)
