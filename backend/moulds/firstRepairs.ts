/*
 * Creates example repair orders, pairing each requested state with the mould at the same index.
 * Each order starts as a draft and is then completed with the fields that fit its state. `submit`
 * is not used, since it would always end in state "2".
 */
import { samplePaths } from '../trades/files'
import type { Person } from '../people'
import type { Mould } from '../production/moulds'
import { timeText } from '../records'
import { mouldFields } from './fields'
import { mouldFaults, type MouldRepairs } from './repairs'

const descriptions = ['合模后有毛刺，已停用', '冲裁断面发亮，间隙偏大', '', '导柱有异响，顶出不顺畅']
const files = Object.entries(samplePaths).map(([fileName, filePath]) => ({
  fileName,
  filePath,
  fileSuffix: fileName.split('.').pop(),
}))

/** Adds a repair order in each of the given states, one for each mould. */
export function addFirstRepairs(
  repairs: MouldRepairs,
  moulds: Mould[],
  states: string[],
  { requester, repairer, hoursAgo }: { requester: Person; repairer: Person; hoursAgo: number },
) {
  states.forEach((state, at) => {
    const { id, faultName } = mouldFaults[at % mouldFaults.length]
    // Requests are nine hours apart: with `hoursAgo` 110, seven states run from 110 to 56 hours
    // ago. Later states are newer and end up at the front of the orders.
    const order = repairs.saveDraft(
      {
        ...mouldFields(moulds[at]),
        moldId: moulds[at].id,
        faultId: id,
        faultName,
        faultDesc: descriptions[at % descriptions.length],
        emergencyLevel: at % 2 ? '2' : '1',
        applyRepairTime: timeText(hoursAgo - at * 9),
        faultFileList: at % 2 ? files.slice(0, 1) : files,
      },
      requester,
    )
    if (typeof order === 'string') throw new Error(order)
    if (Number(state) > 2) Object.assign(order, { repairBy: repairer.id })
    // State "3" is included because a repeated repair already has an earlier result.
    if (['3', '5', '6'].includes(state))
      Object.assign(order, {
        repairFaultId: id,
        repairFaultName: faultName,
        repairReasonAnalysis: '长期使用后磨损',
        repairMeasure: '更换导柱并重新研配',
        repairTime: timeText(2 + at),
        repairResult: '1',
        repairFileList: files.slice(0, 1),
      })
    // Only submitted orders that are still open hold their mould in repair; a draft, a completed
    // or a closed order leaves its state alone.
    if (['2', '3', '4', '5'].includes(state)) moulds[at].state = 'repaired'
    repairs.setStatus(order, state)
  })
}
