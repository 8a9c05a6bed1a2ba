/*
 * Asks the service once for the decimal places of units and returns a synchronous lookup over the
 * answer.
 */
import { placesOf } from '../common/formulas'
import { stepsService } from './service'

/** Returns the decimal places of a unit. */
export type PlacesOf = (unitName?: string) => number

export async function loadPlaces(): Promise<PlacesOf> {
  const { data } = await stepsService.getUnitPlaces()
  const measures = new Map((data ?? []).map(({ unitName, unitMeasure }) => [unitName, unitMeasure]))
  // A unit missing from the answer reaches `placesOf` as undefined.
  return unitName => placesOf(measures.get(unitName ?? ''))
}
