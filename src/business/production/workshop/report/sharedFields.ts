import { loadOptionalList, type OptionalList } from '@/kit/reply'
import type { Device, Worker } from '../../records'
import { uniqueWorkers, workerGroups } from '../../common/workers'
import type { WorkshopService } from '../service'
import type { Group } from './service'

export type ReportingDevice = Pick<Device, 'itemCode' | 'itemName'>

/** Fields that a report and its records share. */
export interface SharedReportFields {
  date: string
  shift: string
  reporters: Worker[]
  group?: Group
  device?: ReportingDevice
}

/** Lists from which these fields are selected. A field without a list is not shown. */
export interface SharedFieldLists {
  workers: OptionalList<Worker>
  shifts?: OptionalList<{ shiftName: string }>
  groups?: OptionalList<Group>
  devices?: OptionalList<ReportingDevice>
  /** Finds the group of a reporter, if there is one. */
  groupOf?: (reporter: Worker) => Promise<Group | undefined>
}

/** Whether the shift is missing. It is not required if there are no shifts. */
export const lacksShift = ({ shift }: SharedReportFields, { shifts }: SharedFieldLists) => !shift && !!shifts?.data.length

export const loadChoices = <Entry>(ask: () => Promise<{ data: Entry[] | null }>) =>
  loadOptionalList(async () => (await ask()).data)

/** All workers who may report a task of the process, from any workshop. */
export const listWorkers = (service: WorkshopService, query: { workShopCode?: string; processCode?: string }) =>
  loadOptionalList(async () => {
    const { data } = await service.getWorkers({ ...query, allUser: 1 })
    return uniqueWorkers(workerGroups(data).flatMap(({ workers }) => workers))
  })

/** Workers of a record, which has their numbers and names as two strings. */
export function workersFromText({
  repWorkAccount,
  repWorkName,
}: {
  repWorkAccount?: string | null
  repWorkName?: string | null
}): Worker[] {
  const names = String(repWorkName ?? '').split(',')
  return String(repWorkAccount ?? '')
    .split(',')
    .flatMap((employeeNo, at) => (employeeNo ? [{ employeeNo, name: names[at] || employeeNo }] : []))
}
