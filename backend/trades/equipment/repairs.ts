/*
 * Answers the requests about equipment repairs: it records a fault report, closes a repair with
 * its handling data, and lists repairs for the overview and by order number. The handlers share
 * the factory's `repairs` list, in which a repair is open as long as `handling` is unset. No
 * status is stored: the filter here and the views derive '1' or '2' from `handling`.
 */
import type { RepairHandling, RepairRequest } from '@/business/equipment/records'
import type { PastWorkQuery } from '@/business/equipment/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { unknownDevice } from './devices'
import { createViews, entriesOf } from './views'
import { isBetween } from './work'

type RepairFilters = Partial<Record<'status' | 'faultType' | 'repairType' | 'repairStartDate' | 'repairEndDate', string>>

/** Fault reports and repairs. */
export const deviceRepairs: Trade = factory => {
  const { findDevice, repairs, report } = factory.equipment
  const { repairView } = createViews(factory)

  return {
    'dict/listByTypeCode': ({ typeCode }: { typeCode: 'deviceFaultType' }) => entriesOf(typeCode),
    'deviceRepair/saveRepair': ({ deviceId, ...fault }: RepairRequest) => {
      const device = findDevice(String(deviceId))
      if (!device) return unknownDevice
      // Checked before `report` is called, so a refused request records nothing.
      if (!fault.faultType || !fault.faultContent || !fault.reportTime || !fault.reportBy) return refuse(400, '故障信息不完整')
      report(device, fault)
    },
    'deviceRepair/editRepair': ({ id, ...handling }: RepairHandling) => {
      const repair = repairs.find(entry => entry.id === id)
      if (!repair) return refuse(400, '维修单不存在')
      // A repair can be closed once. Without this check a second request would replace the first
      // result.
      if (repair.handling) return refuse(400, '该维修单已完成')
      if (!handling.repairBy || !handling.repairDate || !handling.handleContent) return refuse(400, '处理信息不完整')
      repair.handling = handling
    },

    'deviceRepair/getPageInfo': ({
      keyword = '',
      status,
      faultType,
      repairType,
      repairStartDate,
      repairEndDate,
      ...page
    }: PastWorkQuery & RepairFilters) => {
      // An open repair has neither repair type nor date, so a `repairType` or start date filter
      // leaves it out. The empty default keyword is part of any text and so excludes nothing.
      const matchingRepairs = repairs.filter(
        ({ device, orderNo, handling, faultType: type }) =>
          (!status || status === (handling ? '2' : '1')) &&
          [device.name, device.code, orderNo].some(text => text.includes(keyword)) &&
          (!faultType || type === faultType) &&
          (!repairType || handling?.repairType === repairType) &&
          isBetween(handling?.repairDate, repairStartDate, repairEndDate),
      )
      return pageOf(matchingRepairs.map(repairView), page)
    },
    'deviceRepair/getAllInfo': ({ repairOrderNo }: { repairOrderNo: string }) =>
      repairs.filter(({ orderNo }) => orderNo === repairOrderNo).map(repairView),
  }
}
