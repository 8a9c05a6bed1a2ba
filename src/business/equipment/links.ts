import { pageLink } from '@/kit/pages/link'
import type { DeviceQuery, Id, WorkQuery } from './records'

// Addresses are relative to the device list of an edition. Fields are spelt as in menus and labels, such as `qurey`.

export const deviceDetail = pageLink<{ qurey: DeviceQuery }>('../deviceDetail/index', '', { qurey: true })
/** Form for a check, an upkeep or a repair. */
export const deviceWork = pageLink<{ qurey: WorkQuery }>('../deviceCreate/index', '', { qurey: true })

/** Past checks. `device`: name of a machine. `deviceCode`: its code, since several machines may have the same name. */
export const checkRecords = pageLink<{ device?: string; deviceCode?: string }>('../record/check')
/** Past repairs. `device`: code of a machine. */
export const repairRecords = pageLink<{ device?: string }>('../record/repair')

/** Lists of the checks ("chack"), upkeep and repairs ("maintain") of a day. */
export const dayLists = {
  chack: pageLink<{ pickDate?: string }>('./details/chack'),
  upkeep: pageLink<{ pickDate?: string }>('./details/upkeep'),
  maintain: pageLink<{ pickDate?: string }>('./details/maintain'),
}

/** Live data of a monitored machine. */
export const monitoredDevice = pageLink<{ id: Id; type?: string; datasource?: string; status?: string }>('./detail', '', {
  id: true,
})
