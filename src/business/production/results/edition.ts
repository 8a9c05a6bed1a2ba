import { isAlike } from '@/kit/mergeForm'
import type { Report } from '../links'
import type { Quantity, ReportedMaterial, TaskProducts } from '../records'

/** Quantity of a product that is still to be reported, according to the current data of the service. */
export type OpenQuantityOf = (materials: TaskProducts, report: Report, product: ReportedMaterial) => Quantity | undefined

/** Options of an edition for the results of a report. */
export interface ResultEdition {
  /** By default, the quantity that was left at the time of the report. */
  openQuantityOf?: OpenQuantityOf
  /** Whether rejects have labels too, a label can name several batches, and the number of copies can be entered. */
  fullLabels?: boolean
}

/** Used by quondel and bremoth. */
export const openQuantityByBatch: OpenQuantityOf = (materials, { mode, workStepId }, { productCode, orderLine, proBatchNo }) => {
  const products = workStepId
    ? materials.workStepInfo?.filter(step => isAlike(step.workStepId, workStepId))
    : mode && materials[mode]
  const isProduct = (material: NonNullable<typeof products>[number]) =>
    material.matCode === productCode && isAlike(material.orderLine, orderLine) && isAlike(material.batchNo, proBatchNo)
  return (products || []).find(isProduct)?.totalNum ?? 0
}
