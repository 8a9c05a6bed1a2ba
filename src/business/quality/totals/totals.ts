import { storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { QualityEdition } from '../edition'
import { defectLevels, type LevelCounts } from '../kinds'
import type { CountedDefect, InspectionTask, TimeSlot } from '../records'
import type { TotalsBody } from '../service'
import { resultOfSlot, taskEntry, type TaskEntry } from '../taskEntry'

type Amount = number | string
type LevelField = keyof LevelCounts

/** Line of the form for one defect and its quantity. */
export type DefectLine = CountedDefect & { row_id: string }

/** Form data of a result that is entered as totals instead of samples. */
export interface Totals extends Omit<TaskEntry, 'isSyncTemplate'>, Record<LevelField, Amount> {
  /** Undefined if the form has no template switch. */
  isSyncTemplate?: boolean
  /** Undefined if the service does not send it. */
  batchNum?: Amount
  sampleNum: Amount
  sampleNonconformityNum: Amount
  defects: DefectLine[]
  /** Decimal places of the quantities. Undefined for whole numbers. */
  unitMeasure?: number
}

/** Form data of a task, or of one of its time slots. `hasDefaults`: missing fields are filled with defaults. */
export function totalsOf(
  task: InspectionTask,
  slot: TimeSlot | undefined,
  hasDefaults: boolean,
  { quantityPlaces, templateChoice }: Partial<QualityEdition> = {},
): Totals {
  const result = slot ? resultOfSlot(slot) : task
  return {
    ...taskEntry(result, hasDefaults, ''),
    isSyncTemplate: slot ? undefined : templateChoice?.(task),
    batchNum: storedNumber(task.batchNum),
    sampleNum: storedNumber(result.sampleNum) ?? '',
    sampleNonconformityNum: storedNumber(result.sampleNonconformityNum) ?? '',
    seriousResultNum: storedNumber(result.seriousResultNum) ?? 0,
    generalResultNum: storedNumber(result.generalResultNum) ?? 0,
    slightResultNum: storedNumber(result.slightResultNum) ?? 0,
    defects: (result.taskSimpleResultVOList ?? []).map(defect => ({
      ...defect,
      defectNum: storedNumber(defect.defectNum),
      row_id: randomLenNum(5, true),
    })),
    unitMeasure: quantityPlaces?.(task),
  }
}

/** Number of defects by level, calculated from the lines. */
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

const totalsFields = (totals: Totals): TotalsBody => ({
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

export const saveBody = (totals: Totals, taskCheckoutId: string, taskSubId?: string) => ({
  ...totalsFields(totals),
  taskCheckoutId,
  taskSubId,
  // Saved with the task, from which an approval reads the flag.
  ...(totals.isSyncTemplate !== undefined && { isSyncTemplate: totals.isSyncTemplate ? ('1' as const) : ('0' as const) }),
  approveFileList: totals.approveFileList,
  taskSimpleResultDTOList: totals.defects.map(({ defectLevel, defectNum, qualityDefectId, id }) => ({
    defectLevel,
    defectNum,
    qualityDefectId: qualityDefectId || id,
  })),
})

/** Request body that submits the result of a task without approval. */
export const submitBody = (totals: Totals, id: string) => ({
  ...totalsFields(totals),
  checkoutUser: totals.checkoutUser,
  id,
  taskCheckoutId: id,
  approveFileList: totals.approveFileList,
  isSyncTemplate: totals.isSyncTemplate ? ('1' as const) : ('' as const),
})

export const submitSlotBody = (totals: Totals, taskCheckoutId: string, taskSubId: string) => ({
  taskSubId,
  subCheckoutTime: totals.checkoutTime,
  subCheckoutResult: totals.checkoutResult,
  subProcessSchemeId: totals.processSchemeId,
  subCheckoutUser: totals.checkoutUser,
  taskCheckoutId,
  approveFileList: totals.approveFileList,
  isSyncTemplate: '' as const,
})
