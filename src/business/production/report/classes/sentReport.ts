import type { ProductionTask } from '@/api/production'
import { backgroundCall } from '@/api/request'
import { ignoreReportedError } from '@/kit/reportedError'
import { decimal } from '@/utils/decimal'
import { results } from '../../results/service'
import { isReported } from '../lines'
import type { ClassLine } from './lines'

/** Record of a reported quantity. */
export interface ReportedPart {
  id: string
  /** Product code and quantity, joined to compare them. */
  made: string
}
const madeOf = (code: unknown, quantity: unknown) => `${String(code)} ${decimal(quantity).toString()}`

async function loadRecords({ productionOrderCode, processCode }: ProductionTask, isChecked: boolean): Promise<ReportedPart[]> {
  const query = { productionOrderCode, processCode, pageNo: 1, pageSize: 200 }
  if (isChecked) {
    const { data } = await results.getChecks(query, backgroundCall)
    return (data?.list ?? []).map(({ id, materialCode, checkNum }) => ({ id, made: madeOf(materialCode, checkNum) }))
  }
  const { data } = await results.getReported(query, backgroundCall)
  return (data?.list ?? []).map(({ id, matCode, mainQuantity }) => ({ id, made: madeOf(matCode, mainQuantity) }))
}
/**
 * Loads the records of a task. Undefined if that fails. `isChecked`: products sent to a full inspection have their own records.
 */
export const reportedParts = (task: ProductionTask, isChecked: boolean): Promise<ReportedPart[] | void> =>
  loadRecords(task, isChecked).catch(ignoreReportedError)

/** A sent report. `before`: ids of the records at the time of sending, if known. */
export interface SentReport {
  isChecked: boolean
  made: string[]
  before?: string[]
}
export const sentReport = (lines: ClassLine[], isChecked: boolean, before?: ReportedPart[] | void): SentReport => ({
  isChecked,
  made: lines.filter(isReported).map(({ productCode, mainQuantity }) => madeOf(productCode, mainQuantity)),
  before: before?.map(({ id }) => String(id)),
})
/**
 * Whether a sent report is among the records of its task. Undefined if unknown. Others may have reported the task in the
 * meantime.
 */
export function isAmong({ made, before }: SentReport, now: ReportedPart[] | void): boolean | undefined {
  if (!now) return undefined
  const newParts = now.filter(({ id }) => !before?.includes(String(id))).map(part => part.made)
  const isIncluded = made.every(part => newParts.includes(part))
  // Without the earlier records, this may be an older report of the same quantity.
  return isIncluded && !before ? undefined : isIncluded
}
