import { pageLink } from '@/kit/pages/link'
import type { Id, Mould } from './records'

// Addresses are written as the list of each folder sees them.

export const newRequest = pageLink<object>('./add/index')
export const requestForm = pageLink<{ rowId: Id }>('./edit/index', '', { rowId: true })
/** With `isDetail` "Y" it is only read. */
export const requestDetail = pageLink<{ rowId: Id; isDetail?: string }>('./detail/index', '', { rowId: true })
/** A repair, with `type` "maintain" to be done, with `isDetail` "Y" to be read. */
export const repairWork = pageLink<{ rowId: Id; type?: string; isDetail?: string }>('./deal/index', '', { rowId: true })

// With any `isDetail` these are only read.
export const spotCheck = pageLink<{ id: Id; isDetail?: string }>('./add/index', '', { id: true })
/** `status`, here and below: as the list has it. */
export const spotCheckHandling = pageLink<{ id: Id; routineId?: Id; isDetail?: string; status?: string }>('./add/index', '', {
  id: true,
})
export const upkeep = pageLink<{ id: Id; isDetail?: string }>('./add/index', '', { id: true })

// With any `isDetail` these are only read, and without an id they begin anew.
/** Moulds that are put on shelves. */
export const putaway = pageLink<{ id?: Id; isDetail?: string; status?: string }>('./add/index')
export const newStockOut = './add/add'
/** The moulds of a stock-out or a return. */
export const stockDocument = pageLink<{ id?: Id; isDetail?: string; status?: string }>('./detail/index')

/**
 * Has the user pick moulds, as a page two folders below sees it. `mulSelect` "0": one alone. `ableStatus`: the states that can be
 * picked, such as "1,2,4". `type` "stockin": for a return.
 */
export const mouldChoice = pageLink<{ mulSelect?: string; ableStatus?: string; type?: string; status?: string }, Mould | Mould[]>(
  '../../modelSelect/index',
  'addModelEmit',
)
