import type { TaskProduct } from '@/business/production/records'
import { rejectStorage, type ReportBasis } from '@/business/production/report/reportBasis'
import {
  reporterRule,
  sentLines,
  severalReporterFields,
  wholeNumberRule,
  type FixedReport,
} from '@/business/production/report/fixed/edition'
import { unclassifiedLine, type FixedLine } from '@/business/production/report/fixed/lines'
import { warehouseFieldsOf, lineRules, processSwitchesOf, reportHead } from '@/business/production/report/lines'
import type { Rule } from '@/utils/rules'

/** Tabs of a trial report: the products of the work order, and the output of the process. */
export const trialTabs = { workOrderStockIn: '工单产品', processStockIn: '工序产出' }
const switches = { workOrderStockIn: 'trialWorkOrderStockIn', processStockIn: 'trialProcessStockIn' } as const

/** Replaces the stock-in settings of a process by those for trial runs. */
export const forTrial = (basis: ReportBasis): ReportBasis => ({
  ...basis,
  system: {
    ...basis.system,
    workOrderStockIn: basis.system.trialWorkOrderStockIn,
    processStockIn: basis.system.trialProcessStockIn,
  },
})

/**
 * Line for the result of a trial run. It is stored in the warehouse for rejects, if there is one. Without the list of storages,
 * no warehouse is proposed.
 */
export function trialLine(material: TaskProduct, basis: ReportBasis): FixedLine {
  const storage = rejectStorage(basis)
  const isLoaded = basis.storages.rejects.state === 'answered'
  return { ...unclassifiedLine(material, basis), ...((storage || !isLoaded) && warehouseFieldsOf(storage)) }
}

type TrialReport = Pick<FixedReport, 'task' | 'basis' | 'setting' | 'lines'> & {
  mode: keyof typeof switches
  /** Workers of the trial run, who are always named in its report. */
  reporters: NonNullable<FixedReport['reporters']>
  /** Always true, as for inspected goods, so that no warehouse is required. */
  isChecked: true
}

export const trialRefusals: Rule<TrialReport>[] = [...lineRules, wholeNumberRule, reporterRule]

export function trialBody({ task, basis, setting, mode, lines, reporters, isChecked }: TrialReport) {
  const { repWorkAccount: _, repWorkName: _name, ...head } = reportHead(task)
  return {
    ...head,
    ...severalReporterFields(reporters),
    meBatchInfoList: [],
    list: sentLines({ lines, isChecked }),
    processSystem: {
      ...processSwitchesOf(task, basis.system, switches[mode]),
      batchNoSourceType: setting.batchNoSourceType,
    },
  }
}
