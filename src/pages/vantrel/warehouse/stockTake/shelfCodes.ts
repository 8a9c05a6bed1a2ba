import type { WorkPlace } from '@/business/warehouse/live/service'
import type { shelfOf } from '@/business/warehouse/live/shelf'
import { emptyPlace, placeBasis, type PlaceLookups } from '@/components/places'
import { actionQueueOf } from '@/kit/actionQueue'

type Shelf = ReturnType<typeof shelfOf>

/** Whether a shelf has a name but no code. Stock takes only contain names, but counts are identified by codes. */
export const lacksCode = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: Shelf) =>
  (!!shelfAreaName && !shelfAreaCode) || (!!shelfName && !shelfCode)

/** Codes of a shelf by its names. Undefined if the warehouse has no such shelf, or several. */
async function codesOf({ shelfAreaCode, shelfAreaName, shelfName }: Shelf, place: WorkPlace, lookups: PlaceLookups) {
  const warehouse = { ...emptyPlace(), ...place }
  const areas = (await lookups.shelfAreas(warehouse)).filter(({ value, label }) =>
    shelfAreaCode ? value === shelfAreaCode : !shelfAreaName || label === shelfAreaName,
  )
  const matches = await Promise.all(
    areas.map(async area => {
      const codes = { shelfAreaCode: area.value, shelfAreaName: area.label, shelfCode: '' }
      if (!shelfName) return [codes]
      const shelves = await lookups.shelves({ ...warehouse, shelfAreaCode: area.value })
      return shelves.filter(({ label }) => label === shelfName).map(({ value }) => ({ ...codes, shelfCode: value }))
    }),
  )
  const [codes, ...otherMatches] = matches.flat()
  return otherMatches.length ? undefined : codes
}

/** Fills in the codes of a shelf by its names, unless the user selects a shelf first. `fill` is that of `EntrySheet`. */
export const findCodes = (
  shelf: Shelf,
  place: WorkPlace,
  lookups: PlaceLookups,
  fill: (change: () => unknown) => void = change => change(),
) =>
  actionQueueOf(shelf).lookUpBasis(
    placeBasis,
    () => codesOf(shelf, place, lookups),
    codes => fill(() => Object.assign(shelf, codes)),
  )
