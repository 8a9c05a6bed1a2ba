import { placesOf } from '../common/formulas'
import { stepsService } from './service'

/** How many decimal places a quantity in a unit has. */
export type PlacesOf = (unitName?: string) => number

export async function loadPlaces(): Promise<PlacesOf> {
  const { data } = await stepsService.getUnitPlaces()
  const known = new Map((data ?? []).map(({ unitName, unitMeasure }) => [unitName, unitMeasure]))
  return unitName => placesOf(known.get(unitName ?? ''))
}
