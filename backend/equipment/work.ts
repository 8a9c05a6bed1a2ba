import type { DeviceFile, Id, RepairHandling, RepairRequest, TemplateItem } from '@/business/equipment/records'
import type { Ids } from '../ids'
import { timeText } from '../records'
import type { Device } from './devices'
import type { Template } from './templates'

/** A check or an upkeep, open or finished. */
export interface Work {
  id: string
  kind: 'check' | 'upkeep'
  orderNo: string
  device: Device
  template?: Template
  /** Name of the person who is to do the work, or has done it. */
  worker: string
  plannedTime: string
  /** Undefined while the work is open. */
  doneTime?: string
  items: TemplateItem[]
  files: DeviceFile[]
}

export interface Repair extends Omit<RepairRequest, 'deviceId'> {
  id: string
  orderNo: string
  device: Device
  /** Undefined while the repair is open. */
  handling?: Omit<RepairHandling, 'id'>
}

export const unusualOf = ({ items }: Work) => items.filter(({ doneStatus }) => doneStatus === '2').length

/** Day on which the work was done, or is due. */
export const dayOf = ({ plannedTime, doneTime }: Work) => (doneTime ?? plannedTime).slice(0, 10)

/** Checks, upkeep and repairs of all devices, newest first. */
export function createWorkBook({ newId, newNumber }: Ids) {
  const works: Work[] = []
  const repairs: Repair[] = []
  return {
    works,
    repairs,
    /** Adds an open check or upkeep. Its items get ids of their own, since results are sent without the id of the order. */
    plan(kind: Work['kind'], device: Device, worker: string, template?: Template, plannedTime = timeText()): Work {
      const items = (template?.items ?? []).map(item => ({ ...item, id: newId('orderItem') }))
      const orderNo = newNumber(kind === 'check' ? 'DJ' : 'BY')
      const work: Work = { id: newId(kind), kind, orderNo, device, template, worker, plannedTime, items, files: [] }
      works.unshift(work)
      return work
    },
    finish: (work: Work, worker: string, items: TemplateItem[], files: DeviceFile[] = [], doneTime = timeText()) =>
      void Object.assign(work, { worker, items, files, doneTime }),
    report(device: Device, { faultType, faultContent, reportTime, reportBy }: Omit<RepairRequest, 'deviceId'>): Repair {
      const orderNo = newNumber('WX')
      const repair: Repair = { id: newId('repair'), orderNo, device, faultType, faultContent, reportTime, reportBy }
      repairs.unshift(repair)
      return repair
    },
    workOfItem: (id?: Id) => works.find(({ items }) => items.some(item => item.id === id)),
  }
}
export type WorkBook = ReturnType<typeof createWorkBook>
