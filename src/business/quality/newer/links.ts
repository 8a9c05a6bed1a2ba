import { pageLink } from '@/kit/pages/link'
import type { InspectionFolder } from './kinds'
import type { Inspection, Period } from './records'

// Addresses are relative to a list, such as "fqc/index". `fromForm` adapts them for pages that are one folder deeper.

/** Detail page of an inspection, with the buttons to enter its result. */
export const inspectionDetail = pageLink<{ type: InspectionFolder; item: Inspection }>('../components/detail/index', '', {
  type: true,
  item: true,
})

/** Parameters for a period of a patrol. `timeCount`: number of open periods, including this one. `dataInfo`: the patrol. */
interface PeriodFields {
  type: 'ipqc'
  timeCount: number | string
  dataInfo: Inspection
}
/** Entry page for items or samples. `id`: id of the inspection or period. */
export const itemEntry = pageLink<{ id: string } & Partial<PeriodFields>>('../components/checkItem/index', '', { id: true })

/** Read-only page with the items and samples of a finished inspection. */
// unconfirmed: the address
export const finishedItems = pageLink<{ id: string }>('../components/checkItem/detail', '', { id: true })

/** Result entered as totals: of an inspection, given by `id`, or of a period, given by `item`. */
export const totalsEntry = pageLink<{ id?: string; type?: 'ipqc'; item?: Period }>('../components/simpleFill/index')

/** Picks one material. The answer is a list that holds it. */
export const chosenMaterial = pageLink<object, { itemName?: string; itemCode?: string; itemSpec?: string }[]>(
  '../components/chooseMaterial',
  'MaterialChooseEmit',
)
