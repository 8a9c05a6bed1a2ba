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

/** Whether the task only records what is fed, whatever its process offers. */
export const isRecordOnly = (detail: FeedingDetail | null) => detail?.orderFlag === '1'

/**
 * Ways of feeding that the process offers, or only the one that the order prescribes. A task that was already fed keeps its way,
 * even if the process no longer offers it.
 */
export function offeredModes(system: ProcessSystem, detail: FeedingDetail | null) {
  const currentMode = feedingModes.filter(({ mode }) => mode === detail?.inputType)
  if (currentMode.length) return currentMode
  const offeredWays = feedingModes.filter(({ mode }) => system[mode] === '1')
  const prescribed = offeredWays.filter(({ code }) => detail?.inputMaterialControl === '1' && code === detail.inputMaterialType)
  return prescribed.length ? prescribed : offeredWays
}

/** Name of the way in which a task is fed, as the service expects it. */
export function feedingName(detail: FeedingDetail) {
  const plannedCode = detail.inputMaterialControl === '1' ? detail.inputMaterialType : '3'
  const code = isRecordOnly(detail) ? '0' : plannedCode
  return (feedingModes.find(mode => mode.code === code) ?? feedingModes[0]).name
}

const hasQuantity = ({ feedingQuantity }: FedBatch) => feedingQuantity == null || decimal(feedingQuantity).gt(0)

/** Batches fed to a task, in its way of feeding. */
export function fedBatches(detail: FeedingDetail | null): FedBatch[] {
  const { recordDetailList, detailList } = detail ?? {}
  // Batches that were returned completely are left out.
  if (isRecordOnly(detail)) return ((recordDetailList?.length ? recordDetailList : detailList) ?? []).filter(hasQuantity)
  const list = feedingModes.find(({ mode }) => mode === detail?.inputType)?.list
  const lines = (list && detail?.[list]) ?? []
  return (list === 'recordDetailList' ? lines : lines.flatMap(line => line.detailList ?? [])).filter(hasQuantity)
}

function hasBatches(detail: FeedingDetail | null) {
  const { recordDetailList, detailList, bomDetailList } = detail ?? {}
  if (recordDetailList?.length) return true
  if (isRecordOnly(detail)) return !!detailList?.length
  return [...(detailList ?? []), ...(bomDetailList ?? [])].some(line => line.detailList?.length)
}

/** Whether something was fed, or the process offers no way of feeding. */
export const isFedAtAll = (system: ProcessSystem, detail: FeedingDetail | null) =>
  !feedingModes.some(({ mode }) => system[mode] === '1') || hasBatches(detail)

/** Whether something was fed, or the process does not require it. */
export const isFedIfNeeded = (system: ProcessSystem, detail: FeedingDetail | null) =>
  system.noFeeding !== '0' || hasBatches(detail)
