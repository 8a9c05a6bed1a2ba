import { showError } from '@/kit/notices/toast'
import { isSameId } from '@/utils/tool'
import type { WorkOrderProcess } from '../records'

/** Warns the user if steps are not done at the station that they have scanned. */
export function warnOfOtherStations(processes: WorkOrderProcess[], resCode?: string) {
  const otherSteps = processes.filter(
    ({ stationList }) => !stationList?.some(({ stationCode }) => isSameId(stationCode, resCode)),
  )
  if (!resCode || !otherSteps.length) return
  showError(`工序${otherSteps.map(({ processName }) => processName).join('、')}没有工位${resCode}，请核对`, { duration: 3000 })
}
