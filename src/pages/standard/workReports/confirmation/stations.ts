import { mergeForm } from '@/kit/mergeForm'
import { isNull, isSameId } from '@/utils/tool'
import type { OrderProcess, Staff, StaffReport, StationReports } from '../records'
import { peopleAt } from './check'

/** All stations of a step, including those without reports. */
export const stationsOf = ({ workOrderProcessStations }: OrderProcess, reportedStations: StationReports[]): StationReports[] => [
  ...reportedStations,
  ...(workOrderProcessStations ?? [])
    .filter(({ stationCode }) => !reportedStations.some(station => station.stationCode === stationCode))
    .map(({ id, stationCode, stationName }) => ({ stationCode, stationName, stationId: id, operateRecords: [] })),
]

/** Whether the worker was added by the leader, without a report of their own. */
export const isAdded = ({ id }: StaffReport) => isNull(id)

export const newReport = (
  { stationCode, stationId, stationName }: StationReports,
  { account, realName }: Staff,
): StaffReport => ({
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
 * Merges reloaded stations (`remote`) into those of the form (`local`). What the leader has changed since the last state of the
 * service (`base`) stays, and so do added workers until they report themselves. Withdrawn reports are removed.
 */
export function mergeStations(local: StationReports[], base: StationReports[], remote: StationReports[]): StationReports[] {
  const reportsAt = (stations: StationReports[], { stationCode }: StationReports) =>
    stations.filter(station => station.stationCode === stationCode).flatMap(peopleAt)
  return remote.map(station => {
    const remoteReports = peopleAt(station)
    const addedReports = reportsAt(local, station).filter(
      person =>
        isAdded(person) && !remoteReports.some(({ operatorAccount }) => isSameId(operatorAccount, person.operatorAccount)),
    )
    const mergedReports = remoteReports.map(report => {
      const find = (stations: StationReports[]) => reportsAt(stations, station).find(({ id }) => isSameId(id, report.id))
      const localReport = find(local)
      if (!localReport) return report
      const mergedReport = { ...localReport }
      mergeForm(mergedReport, find(base) ?? {}, report)
      return mergedReport
    })
    return { ...station, operateRecords: [...mergedReports, ...addedReports] }
  })
}
