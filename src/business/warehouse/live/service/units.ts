import type { CalculatedFields } from '@/utils/linkedFigures'

export type Quantity = number | string | null | undefined

/** Units of a material: a main unit and possibly an auxiliary one. */
export interface Units {
  unitName?: string | null
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  /** Empty for a material with only one unit. */
  auxiliaryUnitCode?: string | null
  auxiliaryUnitName?: string | null
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: number | string | null
  /** "1": fixed relation. An entered auxiliary quantity also changes the main quantity. */
  fixedUnit?: string | number | null
}

/** Quantity in both units. */
export interface QuantityPair {
  quantity?: Quantity
  auxiliaryQuantity?: Quantity
}

/** Quantity in both units while it is being entered. */
export interface EnteredQuantityPair extends QuantityPair {
  /** Set after the goods were weighed: their auxiliary quantity no longer follows from the main one. */
  weighed?: CalculatedFields
}
