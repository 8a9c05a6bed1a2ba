import { refuse } from '@/kit/notices/toast'
import { isSameId } from '@/utils/tool'
import type { WorkOrderProcess } from '../records'

/** Whoever has scanned where he stands reports there. He is told of steps that are done elsewhere. */
export function tellOtherStations(processes: WorkOrderProcess[], resCode?: string) {
  const elsewhere = processes.filter(({ stationList }) => !stationList?.some(({ stationCode }) => isSameId(stationCode, resCode)))
  if (!resCode || !elsewhere.length) return
  refuse(`工序${elsewhere.map(({ processName }) => processName).join('、')}没有工位${resCode}，请核对`, { duration: 3000 })
}
