import { materialFeeding, plainFeeding, recipeFeeding, type FeedingEdition } from '../feeding/edition'
import { shiftStockIn, type ClassStockIn } from '../stockIn/classEdition'
import { batchStockIn, plainStockIn, type FixedStockIn } from '../stockIn/edition'
import type { IndustryTag } from './edition'

/** How a task is fed and reported: in the fixed classes of quality, or in those of its process. */
type Way = { feeding: FeedingEdition } & ({ stockIn: FixedStockIn } | { classes: ClassStockIn })
export type IndustryWays = Record<IndustryTag, Way>

/** Those of the standard edition. */
export const industryWays: IndustryWays = {
  '': { feeding: plainFeeding, stockIn: plainStockIn },
  rv: { feeding: recipeFeeding, stockIn: batchStockIn },
  tk: { feeding: materialFeeding, classes: shiftStockIn },
}
