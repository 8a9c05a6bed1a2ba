import { renewTyped } from '@/kit/typed'
import { isNull, isSameId } from '@/utils/tool'
import type { OrderProcess, Staff, StaffReport, StationReports } from '../records'
import { peopleAt } from './check'

/** All stations of a step, also those where nobody has reported. */
export const stationsOf = ({ workOrderProcessStations }: OrderProcess, found: StationReports[]): StationReports[] => [
  ...found,
  ...(workOrderProcessStations ?? [])
    .filter(({ stationCode }) => !found.some(station => station.stationCode === stationCode))
    .map(({ id, stationCode, stationName }) => ({ stationCode, stationName, stationId: id, operateRecords: [] })),
]

/** The leader has added him: he has no report of his own. */
export const isAdded = ({ id }: StaffReport) => isNull(id)

export const addedTo = ({ stationCode, stationId, stationName }: StationReports, { account, realName }: Staff): StaffReport => ({
  operatorAccount: account,
  operatorAccountName: realName,
  operateNumber: '',
  unqualifiedNumber: '',
  remark: '',
  stationCode,
  stationId,
  stationName,
})

/**
 * The stations after their reports came anew. What the leader has changed in a report since it came `before` stays, and so does
 * whom he has added, until that one reports himself. A report that was taken back is gone.
 */
export function renewedStations(shown: StationReports[], before: StationReports[], now: StationReports[]): StationReports[] {
  const at = (stations: StationReports[], { stationCode }: StationReports) =>
    stations.filter(station => station.stationCode === stationCode).flatMap(peopleAt)
  return now.map(station => {
    const came = peopleAt(station)
    const added = at(shown, station).filter(
      person => isAdded(person) && !came.some(({ operatorAccount }) => isSameId(operatorAccount, person.operatorAccount)),
    )
    const reported = came.map(report => {
      const find = (stations: StationReports[]) => at(stations, station).find(({ id }) => isSameId(id, report.id))
      const typed = find(shown)
      if (!typed) return report
      const renewed = { ...typed }
      renewTyped(renewed, find(before) ?? {}, report)
      return renewed
    })
    return { ...station, operateRecords: [...reported, ...added] }
  })
}
