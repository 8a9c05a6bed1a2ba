import { asShown } from '../../entry/steps'
import type { InspectedItem, InspectedSample, ItemResult } from '../records'

type Entry = { id?: string; itemResults?: Entry[] | null }

/** What changes while an inspection is under way. */
const changing: (keyof (InspectedItem & InspectedSample & ItemResult))[] = [
  'inspStatus',
  'nonConform',
  'sampleStatus',
  'nonSampleSize',
  'measuredValue',
  'inspResult',
  'defectName',
  'defectCode',
]
const found = new Set<string>(changing)

/**
 * The items or samples of an inspection as they stand now. All that the progress does not change is that of the detail: without
 * its limits, any value would be good, and samples are called by their place.
 */
export function withProgress<Row extends Entry>(known: Row[], now?: Row[] | null): Row[] {
  if (!now?.length) return known
  const rows = now.map((row, at) => {
    // One call may write an id as a number, the other as text.
    const isSame = (one?: Row) => String(one?.id) === String(row.id)
    const before = row.id == null || isSame(known[at]) ? known[at] : known.find(isSame)
    if (!before) return row
    const changed = Object.fromEntries(Object.entries(row).filter(([name]) => found.has(name)))
    const { itemResults } = before
    return { ...before, ...changed, ...(itemResults && { itemResults: withProgress(itemResults, row.itemResults) }) }
  })
  return rows.sort(asShown(known, ({ id }) => id))
}
