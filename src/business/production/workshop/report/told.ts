import { sideList, type SideList } from '@/kit/reply'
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
  workers: SideList<Worker>
  shifts?: SideList<{ shiftName: string }>
  groups?: SideList<Group>
  devices?: SideList<ReportingDevice>
  /** The group of a reporter, if he has one. */
  groupOf?: (reporter: Worker) => Promise<Group | undefined>
}

/** Where no shift is known, nobody has to name his. */
export const lacksShift = ({ shift }: ReportTold, { shifts }: ToldChoices) => !shift && !!shifts?.data.length

export const choicesFrom = <Entry>(ask: () => Promise<{ data: Entry[] | null }>) => sideList(async () => (await ask()).data)

/** Everybody who may report a task of the process, whatever his workshop. */
export const listWorkers = (service: WorkshopService, asked: { workShopCode?: string; processCode?: string }) =>
  sideList(async () => {
    const { data } = await service.getWorkers({ ...asked, allUser: 1 })
    return eachOnce(workerGroups(data).flatMap(({ workers }) => workers))
  })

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
