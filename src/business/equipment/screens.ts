import { screen } from '@/kit/pages/screens'
import { standardEquipment, type EquipmentEdition } from './edition'
import { checkRecords, dayLists, deviceDetail, deviceWork, monitoredDevice, repairRecords } from './links'
import type { MonitorService } from './monitor/service'

/** A device and the work on it, as all editions with pages of their own have them. */
export function deviceScreens(edition: EquipmentEdition) {
  return {
    // unconfirmed in the standard edition and in lumbrisk
    'deviceList/index': screen(() => import('./ledger/DeviceList.vue'), { edition }),
    'deviceDetail/index': screen(() => import('./detail/DeviceDetail.vue'), { edition }, deviceDetail),
    'deviceCreate/index': screen(() => import('./work/DeviceWork.vue'), { edition }, deviceWork),
  }
}

/**
 * The screens of equipment as most editions have them. A check and an upkeep are one form over the items of a template, and
 * `work/kinds.ts` says what sets them apart. `detail/orderKinds.ts` does the same for the orders of a device.
 */
export function equipmentScreens(differences: Partial<EquipmentEdition> = {}) {
  const edition = { ...standardEquipment, ...differences }
  const { service } = edition
  const checks = screen(() => import('./recorded/CheckRecords.vue'), { edition }, checkRecords)
  const repairs = screen(() => import('./recorded/RepairRecords.vue'), { edition }, repairRecords)
  return {
    ...deviceScreens(edition),
    'mainCount/index': screen(() => import('./statistics/DayStatistics.vue'), { service }),
    'mainCount/details/chack': screen(() => import('./statistics/DayList.vue'), { service, kind: 'chack' }, dayLists.chack),
    'mainCount/details/upkeep': screen(() => import('./statistics/DayList.vue'), { service, kind: 'upkeep' }, dayLists.upkeep),
    'mainCount/details/maintain': screen(
      () => import('./statistics/DayList.vue'),
      { service, kind: 'maintain' },
      dayLists.maintain,
    ),
    'record/check': checks,
    'record/repair': repairs,
    // The menu of all applications takes their addresses for folders.
    'record/check/index': checks,
    'record/repair/index': repairs,
  }
}

/** What machines tell of themselves, in vantrel and lumbrisk. */
export const monitorScreens = (service: MonitorService) => ({
  'equipmentMonitor/index': screen(() => import('./monitor/MonitoredDevices.vue'), { service }),
  'equipmentMonitor/detail': screen(() => import('./monitor/MonitoredDevice.vue'), { service }, monitoredDevice),
})
