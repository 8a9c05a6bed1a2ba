import { pageLink } from '@/kit/pages/link'
import type { Id, Mould } from './records'

// Addresses are relative to the list in each folder.

export const newRequest = pageLink<object>('./add/index')
export const requestForm = pageLink<{ rowId: Id }>('./edit/index', '', { rowId: true })
/** A repair request. `isDetail` "Y": read only. */
export const requestDetail = pageLink<{ rowId: Id; isDetail?: string }>('./detail/index', '', { rowId: true })
/** A repair. `type` "maintain": to carry it out. `isDetail` "Y": read only. */
export const repairWork = pageLink<{ rowId: Id; type?: string; isDetail?: string }>('./deal/index', '', { rowId: true })

// Spot checks and upkeep. Any value of `isDetail` makes the page read only.
export const spotCheck = pageLink<{ id: Id; isDetail?: string }>('./add/index', '', { id: true })
/** `status`: status of the handling in the list. */
export const spotCheckHandling = pageLink<{ id: Id; routineId?: Id; isDetail?: string; status?: string }>('./add/index', '', {
  id: true,
})
export const upkeep = pageLink<{ id: Id; isDetail?: string }>('./add/index', '', { id: true })

// The mould store. Any value of `isDetail` makes the page read only. Without an id, it creates a document. `status`: status of the
// document in the list.
/** A put-away of moulds. */
export const putaway = pageLink<{ id?: Id; isDetail?: string; status?: string }>('./add/index')
export const newStockOut = './add/add'
/** A stock-out of moulds, or a return. */
export const stockDocument = pageLink<{ id?: Id; isDetail?: string; status?: string }>('./detail/index')

/**
 * The mould picker. Its address is relative to a page two folders below. `mulSelect` "0": a single mould. `ableStatus`: selectable
 * states, such as "1,2,4". `type` "stockin": moulds for a return.
 */
export const mouldChoice = pageLink<{ mulSelect?: string; ableStatus?: string; type?: string; status?: string }, Mould | Mould[]>(
  '../../modelSelect/index',
  'addModelEmit',
)
