import { isAlike } from '@/kit/typed'
import type { Report } from '../links'
import type { Quantity, ReportedMaterial, TaskProducts } from '../records'

/** How many of a product a task still has to report, by what the service says of it now. */
export type LeftOf = (materials: TaskProducts, report: Report, product: ReportedMaterial) => Quantity | undefined

/** What an edition does in its own way with what was reported. */
export interface ResultEdition {
  /** Without it, that many are left as there were when the report was made. */
  leftOf?: LeftOf
  /** Whether rejects have labels too, also one for all that was reported, and each label as many copies as are wanted. */
  fullLabels?: boolean
}

/** quondel, bremoth */
export const leftByBatch: LeftOf = (materials, { mode, workStepId }, { productCode, orderLine, proBatchNo }) => {
  const found = workStepId
    ? materials.workStepInfo?.filter(step => isAlike(step.workStepId, workStepId))
    : mode && materials[mode]
  const isProduct = (material: NonNullable<typeof found>[number]) =>
    material.matCode === productCode && isAlike(material.orderLine, orderLine) && isAlike(material.batchNo, proBatchNo)
  return (found || []).find(isProduct)?.totalNum ?? 0
}
