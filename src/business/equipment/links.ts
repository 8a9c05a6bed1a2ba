import { pageLink } from '@/kit/pages/link'
import type { DeviceQuery, Id, WorkQuery } from './records'

// Addresses are written as the ledger of an edition sees them. The fields are spelt as menus and labels write them.

export const deviceDetail = pageLink<{ qurey: DeviceQuery }>('../deviceDetail/index', '', { qurey: true })
/** A check, an upkeep or a repair. */
export const deviceWork = pageLink<{ qurey: WorkQuery }>('../deviceCreate/index', '', { qurey: true })

/** Past checks. `device`: the name of one; machines share names, so whoever knows its code says that too. */
export const checkRecords = pageLink<{ device?: string; deviceCode?: string }>('../record/check')
/** Past repairs. `device`: the code of one. */
export const repairRecords = pageLink<{ device?: string }>('../record/repair')

/** The work of a day, by its kind: "chack", "upkeep" or "maintain". */
export const dayLists = {
  chack: pageLink<{ pickDate?: string }>('./details/chack'),
  upkeep: pageLink<{ pickDate?: string }>('./details/upkeep'),
  maintain: pageLink<{ pickDate?: string }>('./details/maintain'),
}

/** What a machine tells of itself. */
export const monitoredDevice = pageLink<{ id: Id; type?: string; datasource?: string; status?: string }>('./detail', '', {
  id: true,
})
