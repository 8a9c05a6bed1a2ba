import type { ProductionTask } from '@/api/production'
import { aside } from '@/api/request'
import { ignoreRefusal } from '@/kit/refused'
import { decimal } from '@/utils/decimal'
import { results } from '../../results/service'
import { isReported } from '../lines'
import type { ClassLine } from './lines'

/** What was reported of a task, as its records say it. */
export interface ReportedPart {
  id: string
  /** The product, and how many. */
  made: string
}
const madeOf = (code: unknown, quantity: unknown) => `${String(code)} ${decimal(quantity).toString()}`

async function askReported({ productionOrderCode, processCode }: ProductionTask, isChecked: boolean): Promise<ReportedPart[]> {
  const asked = { productionOrderCode, processCode, pageNo: 1, pageSize: 200 }
  if (isChecked) {
    const { data } = await results.getChecks(asked, aside)
    return (data?.list ?? []).map(({ id, materialCode, checkNum }) => ({ id, made: madeOf(materialCode, checkNum) }))
  }
  const { data } = await results.getReported(asked, aside)
  return (data?.list ?? []).map(({ id, matCode, mainQuantity }) => ({ id, made: madeOf(matCode, mainQuantity) }))
}
/** Nothing: it could not be looked up. `isChecked`: what goes to a full inspection has records of its own. */
export const reportedParts = (task: ProductionTask, isChecked: boolean): Promise<ReportedPart[] | void> =>
  askReported(task, isChecked).catch(ignoreRefusal)

/** A report, and what there was of its task before, if that is known. */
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
/** Nothing: nobody knows. A colleague may have reported the task meanwhile. */
export function isAmong({ made, before }: SentReport, now: ReportedPart[] | void): boolean | undefined {
  if (!now) return undefined
  const since = now.filter(({ id }) => !before?.includes(String(id))).map(part => part.made)
  const isThere = made.every(part => since.includes(part))
  // It may be an earlier one of the same quantity.
  return isThere && !before ? undefined : isThere
}
