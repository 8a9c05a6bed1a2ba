import { pageLink } from '@/kit/pages/link'
import type { InspectionFolder } from './kinds'
import type { Inspection, Period } from './records'

// Addresses are written as seen from a list, such as "fqc/index"; `fromForm` leads there from one folder deeper.

/** An inspection, and the two ways to enter its result. */
export const inspectionDetail = pageLink<{ type: InspectionFolder; item: Inspection }>('../components/detail/index', '', {
  type: true,
  item: true,
})

/** A patrol that is inspected in one of its periods. `timeCount`: how many of them are still open, this one included. */
interface OfPeriod {
  type: 'ipqc'
  timeCount: number | string
  dataInfo: Inspection
}
/** Item by item; `id` is that of the inspection or of the period. */
export const itemEntry = pageLink<{ id: string } & Partial<OfPeriod>>('../components/checkItem/index', '', { id: true })

/** What was entered of an inspection that is over, to be read. */
export const finishedItems = pageLink<{ id: string }>('../components/checkItem/detail', '', { id: true }) // unconfirmed

/** A result entered as totals: of an inspection by its `id`, or of a period. */
export const totalsEntry = pageLink<{ id?: string; type?: 'ipqc'; item?: Period }>('../components/simpleFill/index')

/** A material out of all, or none. */
export const chosenMaterial = pageLink<object, { itemName?: string; itemCode?: string; itemSpec?: string }[]>(
  '../components/chooseMaterial',
  'MaterialChooseEmit',
)
