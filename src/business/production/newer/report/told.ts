import type { Device, Worker } from '../../records'
import { eachOnce, workerGroups } from '../../common/workers'
import type { WorkshopService } from '../service'
import type { Group } from './service'

export type ReportingDevice = Pick<Device, 'itemCode' | 'itemName'>

/** What a report and its record say alike: who has made it, when, and on which device. */
export interface ReportTold {
  date: string
  shift: string
  reporters: Worker[]
  group?: Group
  device?: ReportingDevice
}

/** What each of that can be chosen from. What has no list is not asked for. */
export interface ToldChoices {
  workers: Worker[]
  shifts?: { shiftName: string }[]
  groups?: Group[]
  devices?: ReportingDevice[]
}

/** Everybody who may report a task of the process, whatever his workshop. */
export const loadWorkers = async (service: WorkshopService, asked: { workShopCode?: string; processCode?: string }) =>
  eachOnce(workerGroups((await service.getWorkers({ ...asked, allUser: 1 })).data).flatMap(({ workers }) => workers))

/** Out of the two texts in which a record has them. */
export function partedWorkers({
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
