import { screen } from '@/kit/pages/screens'
import { standardEquipment, type EquipmentEdition } from './edition'
import { checkRecords, dayLists, deviceDetail, deviceWork, monitoredDevice, repairRecords } from './links'
import type { MonitorService } from './monitor/service'

/** The screens for a device and the work on it. All editions with their own equipment pages have them. */
export function deviceScreens(edition: EquipmentEdition) {
  return {
    // unconfirmed: the address in the standard edition and in lumbrisk
    'deviceList/index': screen(() => import('./ledger/DeviceList.vue'), { edition }),
    'deviceDetail/index': screen(() => import('./detail/DeviceDetail.vue'), { edition }, deviceDetail),
    'deviceCreate/index': screen(() => import('./work/DeviceWork.vue'), { edition }, deviceWork),
  }
}

/**
 * The equipment screens of most editions. Checks and upkeep share one form with the items of a template, and `work/kinds.ts`
 * contains their differences. `detail/orderKinds.ts` contains the differences between the orders of a device.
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
    // The menu of all applications adds "/index" to these addresses.
    'record/check/index': checks,
    'record/repair/index': repairs,
  }
}

/** The screens for monitored machines, in vantrel and lumbrisk. */
export const monitorScreens = (service: MonitorService) => ({
  'equipmentMonitor/index': screen(() => import('./monitor/MonitoredDevices.vue'), { service }),
  'equipmentMonitor/detail': screen(() => import('./monitor/MonitoredDevice.vue'), { service }, monitoredDevice),
})
