import type { TaskProduct } from '@/business/production/records'
import { rejectStorage, type ReportBasis } from '@/business/production/report/reportBasis'
import { reporterNeeded, sentLines, togetherBy, wholeNumbers, type FixedReport } from '@/business/production/report/fixed/edition'
import { unjudgedLine, type FixedLine } from '@/business/production/report/fixed/lines'
import { inStorage, lineRules, reportedBy, reportHead } from '@/business/production/report/lines'
import type { Rule } from '@/utils/rules'

/** What can be tried of all that a task makes. */
export const trialTabs = { workOrderStockIn: '工单产品', processStockIn: '工序产出' }
const switches = { workOrderStockIn: 'trialWorkOrderStockIn', processStockIn: 'trialProcessStockIn' } as const

/** A process has switches of its own for trial runs. */
export const forTrial = (basis: ReportBasis): ReportBasis => ({
  ...basis,
  system: {
    ...basis.system,
    workOrderStockIn: basis.system.trialWorkOrderStockIn,
    processStockIn: basis.system.trialProcessStockIn,
  },
})

/** What comes of a trial run lies with the rejects, where they have a warehouse, and never elsewhere because nobody knows of it. */
export function trialLine(material: TaskProduct, basis: ReportBasis): FixedLine {
  const storage = rejectStorage(basis)
  const isKnown = basis.storages.rejects.state === 'answered'
  return { ...unjudgedLine(material, basis), ...((storage || !isKnown) && inStorage(storage)) }
}

type TrialReport = Pick<FixedReport, 'task' | 'basis' | 'setting' | 'lines'> & {
  mode: keyof typeof switches
  /** A trial run is always reported in their names. */
  reporters: NonNullable<FixedReport['reporters']>
  /** Nobody asks where it lies. */
  isChecked: true
}

export const trialRefusals: Rule<TrialReport>[] = [...lineRules, wholeNumbers, reporterNeeded]

export function trialBody({ task, basis, setting, mode, lines, reporters, isChecked }: TrialReport) {
  const { repWorkAccount: _, repWorkName: _name, ...head } = reportHead(task)
  return {
    ...head,
    ...togetherBy(reporters),
    meBatchInfoList: [],
    list: sentLines({ lines, isChecked }),
    processSystem: {
      ...reportedBy(task, basis.system, switches[mode]),
      batchNoSourceType: setting.batchNoSourceType,
    },
  }
}
