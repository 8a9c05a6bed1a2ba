import type { WorkPlace } from '@/business/warehouse/live/service'
import type { shelfOf } from '@/business/warehouse/live/shelf'
import { emptyPlace, placeBasis, type PlaceLookups } from '@/components/places'
import { turnsOf } from '@/kit/turns'

type Shelf = ReturnType<typeof shelfOf>

/** A take names the shelves of its stock, but not their codes, by which counts of one batch are told apart. */
export const lacksCode = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: Shelf) =>
  (!!shelfAreaName && !shelfAreaCode) || (!!shelfName && !shelfCode)

/** Nothing: no shelf of the warehouse is called so, or several are. */
async function codesOf({ shelfAreaCode, shelfAreaName, shelfName }: Shelf, place: WorkPlace, lookups: PlaceLookups) {
  const warehouse = { ...emptyPlace(), ...place }
  const areas = (await lookups.shelfAreas(warehouse)).filter(({ value, label }) =>
    shelfAreaCode ? value === shelfAreaCode : !shelfAreaName || label === shelfAreaName,
  )
  const found = await Promise.all(
    areas.map(async area => {
      const codes = { shelfAreaCode: area.value, shelfAreaName: area.label, shelfCode: '' }
      if (!shelfName) return [codes]
      const shelves = await lookups.shelves({ ...warehouse, shelfAreaCode: area.value })
      return shelves.filter(({ label }) => label === shelfName).map(({ value }) => ({ ...codes, shelfCode: value }))
    }),
  )
  const [codes, ...more] = found.flat()
  return more.length ? undefined : codes
}

/** Fills in the codes of a shelf by its names, unless the user says first where the goods lie. `fill`: as of `EntrySheet`. */
export const findCodes = (
  shelf: Shelf,
  place: WorkPlace,
  lookups: PlaceLookups,
  fill: (change: () => unknown) => void = change => change(),
) =>
  turnsOf(shelf).settle(
    placeBasis,
    () => codesOf(shelf, place, lookups),
    codes => fill(() => Object.assign(shelf, codes)),
  )
