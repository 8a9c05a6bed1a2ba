import { inShownOrder } from '../../entry/steps'
import type { InspectedItem, InspectedSample, ItemResult } from '../records'

type Entry = { id?: string; itemResults?: Entry[] | null }

/** Fields that change during an inspection. */
const progressFields: (keyof (InspectedItem & InspectedSample & ItemResult))[] = [
  'inspStatus',
  'nonConform',
  'sampleStatus',
  'nonSampleSize',
  'measuredValue',
  'inspResult',
  'defectName',
  'defectCode',
]
const progressFieldNames = new Set<string>(progressFields)

/**
 * Merges the progress into the items or samples of an inspection. All other fields keep their loaded values, since the progress
 * may leave them out: without its limits, any value of an item would be OK. The order stays the same, since samples are named by
 * their position.
 */
export function withProgress<Row extends Entry>(loadedRows: Row[], progressRows?: Row[] | null): Row[] {
  if (!progressRows?.length) return loadedRows
  const rows = progressRows.map((row, at) => {
    // Ids may be numbers in one answer and strings in the other.
    const isSame = (candidate?: Row) => String(candidate?.id) === String(row.id)
    const loadedRow = row.id == null || isSame(loadedRows[at]) ? loadedRows[at] : loadedRows.find(isSame)
    if (!loadedRow) return row
    const progressValues = Object.fromEntries(Object.entries(row).filter(([name]) => progressFieldNames.has(name)))
    const { itemResults } = loadedRow
    return { ...loadedRow, ...progressValues, ...(itemResults && { itemResults: withProgress(itemResults, row.itemResults) }) }
  })
  return rows.sort(inShownOrder(loadedRows, ({ id }) => id))
}
