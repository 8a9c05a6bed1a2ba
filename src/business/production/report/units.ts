import { storedNumber } from '@/utils/decimal'
import { reporting } from './service'

/** How many decimal places a quantity in a unit has. */
export type PlacesOf = (unitName?: string) => number

/** A unit of which nobody says it has 6. */
export async function loadPlaces(): Promise<PlacesOf> {
  const { data } = await reporting.getUnitPlaces()
  const known = new Map((data ?? []).map(({ unitName, unitMeasure }) => [unitName, storedNumber(unitMeasure)]))
  return unitName => known.get(unitName ?? '') ?? 6
}
