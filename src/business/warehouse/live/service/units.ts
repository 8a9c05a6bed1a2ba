import type { Remembered } from '@/utils/linkedFigures'

export type Quantity = number | string | null | undefined

/** How a material is counted: in one unit, or also in an auxiliary one. */
export interface Units {
  unitName?: string | null
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  /** Empty for a material that is counted in one unit only. */
  auxiliaryUnitCode?: string | null
  auxiliaryUnitName?: string | null
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in a main one. */
  coefficient?: number | string | null
  /** "1": the main quantity follows a typed auxiliary one. */
  fixedUnit?: string | number | null
}

/** What is counted, in both units. */
export interface Counted {
  quantity?: Quantity
  auxiliaryQuantity?: Quantity
}

/** The same while it is entered. */
export interface EnteredCount extends Counted {
  /** There once the goods were weighed: their auxiliary quantity no longer follows from the main one. */
  weighed?: Remembered
}
