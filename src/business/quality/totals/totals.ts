import { storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { QualityEdition } from '../edition'
import { defectLevels, type LevelCounts } from '../kinds'
import type { CountedDefect, InspectionTask, TimeSlot } from '../records'
import type { SentTotals } from '../service'
import { resultOfSlot, taskEntry, type TaskEntry } from '../taskEntry'

type Amount = number | string
type LevelField = keyof LevelCounts

/** A kind of defect, and how often it was found. */
export type DefectLine = CountedDefect & { row_id: string }

/** A result that is entered as totals, in place of its samples. */
export interface Totals extends Omit<TaskEntry, 'isSyncTemplate'>, Record<LevelField, Amount> {
  /** Only where the inspector chooses it. */
  isSyncTemplate?: boolean
  /** The service may not say how much there is. */
  batchNum?: Amount
  sampleNum: Amount
  sampleNonconformityNum: Amount
  defects: DefectLine[]
  /** Decimal places of the quantities. Without it they are whole numbers. */
  unitMeasure?: number
}

/** What is stored of a task, or of one of its time slots. `proposes`: what is not known yet is filled in as it will be most often. */
export function totalsOf(
  task: InspectionTask,
  slot: TimeSlot | undefined,
  proposes: boolean,
  { quantityPlaces, templateChoice }: Partial<QualityEdition> = {},
): Totals {
  const known = slot ? resultOfSlot(slot) : task
  return {
    ...taskEntry(known, proposes, ''),
    isSyncTemplate: slot ? undefined : templateChoice?.(task),
    batchNum: storedNumber(task.batchNum),
    sampleNum: storedNumber(known.sampleNum) ?? '',
    sampleNonconformityNum: storedNumber(known.sampleNonconformityNum) ?? '',
    seriousResultNum: storedNumber(known.seriousResultNum) ?? 0,
    generalResultNum: storedNumber(known.generalResultNum) ?? 0,
    slightResultNum: storedNumber(known.slightResultNum) ?? 0,
    defects: (known.taskSimpleResultVOList ?? []).map(defect => ({
      ...defect,
      defectNum: storedNumber(defect.defectNum),
      row_id: randomLenNum(5, true),
    })),
    unitMeasure: quantityPlaces?.(task),
  }
}

/** How many defects of each level the lines have. */
export const levelSums = (defects: readonly DefectLine[]) =>
  Object.fromEntries(
    defectLevels.map(({ code, field }) => [
      field,
      sumOf(
        defects.filter(({ defectLevel }) => String(defectLevel) === code),
        ({ defectNum }) => defectNum,
      ),
    ]),
  ) as Record<LevelField, number>

const sentTotals = (totals: Totals): SentTotals => ({
  batchNum: totals.batchNum,
  sampleNum: totals.sampleNum,
  sampleNonconformityNum: totals.sampleNonconformityNum,
  seriousResultNum: totals.seriousResultNum,
  generalResultNum: totals.generalResultNum,
  slightResultNum: totals.slightResultNum,
  checkoutResult: totals.checkoutResult,
  processSchemeId: totals.processSchemeId,
  checkoutTime: totals.checkoutTime,
  fillRemark: totals.fillRemark,
  unitMeasure: totals.unitMeasure,
})

export const savedBody = (totals: Totals, taskCheckoutId: string, taskSubId?: string) => ({
  ...sentTotals(totals),
  taskCheckoutId,
  taskSubId,
  // An approval takes it from the task.
  ...(totals.isSyncTemplate !== undefined && { isSyncTemplate: totals.isSyncTemplate ? ('1' as const) : ('0' as const) }),
  approveFileList: totals.approveFileList,
  taskSimpleResultDTOList: totals.defects.map(({ defectLevel, defectNum, qualityDefectId, id }) => ({
    defectLevel,
    defectNum,
    qualityDefectId: qualityDefectId || id,
  })),
})

/** To hand in the result of a task that needs no approval. */
export const submittedBody = (totals: Totals, id: string) => ({
  ...sentTotals(totals),
  checkoutUser: totals.checkoutUser,
  id,
  taskCheckoutId: id,
  approveFileList: totals.approveFileList,
  isSyncTemplate: totals.isSyncTemplate ? ('1' as const) : ('' as const),
})

export const submittedSlotBody = (totals: Totals, taskCheckoutId: string, taskSubId: string) => ({
  taskSubId,
  subCheckoutTime: totals.checkoutTime,
  subCheckoutResult: totals.checkoutResult,
  subProcessSchemeId: totals.processSchemeId,
  subCheckoutUser: totals.checkoutUser,
  taskCheckoutId,
  approveFileList: totals.approveFileList,
  isSyncTemplate: '' as const,
})
