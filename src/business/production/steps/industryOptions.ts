import { materialFeeding, plainFeeding, recipeFeeding, type FeedingEdition } from '../feeding/edition'
import { shiftReporting, type ClassReportEdition } from '../report/classes/edition'
import { batchReporting, plainReporting, type FixedReportEdition } from '../report/fixed/edition'
import type { Industry } from './edition'

/** How tasks are fed and reported: with fixed quality classes, or with those of the process. */
type StepOptions = { feeding: FeedingEdition } & ({ fixedClasses: FixedReportEdition } | { processClasses: ClassReportEdition })
export type IndustryOptions = Record<Industry, StepOptions>

/** Feeding and reporting in the standard edition. */
export const plainIndustryOptions: IndustryOptions = {
  other: { feeding: plainFeeding, fixedClasses: plainReporting },
  recipe: { feeding: recipeFeeding, fixedClasses: batchReporting },
  moulding: { feeding: materialFeeding, processClasses: shiftReporting },
}
