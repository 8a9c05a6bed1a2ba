/*
 * Converts devices, checks, upkeep and repairs from the form in which the factory keeps them into
 * the rows and details that replies contain. `createViews` binds the converters to one factory,
 * because they look up people and the open work of a device. `detail` extends `row` with lists and
 * a history, while `checkView`, `upkeepView` and the dictionaries need no factory. The views
 * calculate statuses and counts at each call and change no record.
 */
import type {
  CheckRecordRow,
  Device as DeviceDetails,
  DeviceEvent,
  DeviceRow,
  RepairRecordRow,
  UpkeepOrder,
} from '@/business/equipment/records'
import type { Device } from '../../equipment/devices'
import { unusualOf, type Repair, type Work } from '../../equipment/work'
import type { Factory } from '../../factory'
import { samplePaths } from '../files'

/**
 * The codes are object keys and thus strings at run time, although they are written as numbers.
 * Integer keys are enumerated in ascending order, which fixes the order of the entries.
 */
export const dictionaries = {
  deviceFaultType: { 1: '机械故障', 2: '液压故障', 3: '电气故障', 4: '其他' },
  deviceRepairType: { 1: '更换备件', 2: '调整校准', 3: '委外维修' },
}
/**
 * The type code can come straight from a request, so its type is no guarantee at run time. An
 * unknown code gives an empty list instead of an exception.
 */
export const entriesOf = (typeCode: keyof typeof dictionaries) =>
  Object.entries<string>(dictionaries[typeCode] ?? {}).map(([dictCode, dictValue]) => ({ dictCode, dictValue }))
/**
 * Undefined if the dictionary has no such code; callers that need a text must supply their own
 * default.
 */
const nameOf = (typeCode: keyof typeof dictionaries, code: string) =>
  entriesOf(typeCode).find(({ dictCode }) => dictCode === code)?.dictValue

/** Files that records have from the start. */
export const firstFiles = Object.entries(samplePaths).map(([fileName, filePath]) => ({ fileName, filePath }))

/**
 * Status '2' means that `doneTime` is set. `checkBy` is filled for open checks as well, so it does
 * not show that a check is done.
 */
export const checkView = (work: Work): CheckRecordRow => ({
  id: work.id,
  checkOrderNo: work.orderNo,
  checkNum: work.items.length,
  unusualNum: unusualOf(work),
  status: work.doneTime ? '2' : '1',
  checkBy: work.worker,
  checkDate: work.doneTime,
  deviceCode: work.device.code,
  deviceName: work.device.name,
})
const upkeepView = (work: Work): UpkeepOrder => ({
  id: work.id,
  upkeepOrderNo: work.orderNo,
  upkeepNum: work.items.length,
  unusualNum: unusualOf(work),
  status: work.doneTime ? '2' : '1',
  upkeepBy: work.worker,
  upkeepDate: work.doneTime,
})

/** Creates the functions that convert devices and the work on them into replies. */
export function createViews({ equipment, people }: Factory) {
  // These are references to the factory's own arrays. The views see later entries only as long as
  // the arrays are changed in place and not replaced.
  const { works, repairs } = equipment
  // Turns comma-separated ids into names. If only 7 belongs to a person, '7,9' becomes that
  // person's name followed by '、9', since an unknown id stays as it is.
  const namesOf = (ids = '') =>
    ids
      .split(',')
      .map(id => people.find(person => person.id === id)?.realName ?? id)
      .join('、')
  // Devices are compared by identity, so `device` must be the object that the factory holds, not a
  // copy.
  const openWorkOf = (device: Device, kind: Work['kind']) =>
    works.filter(work => work.device === device && work.kind === kind && !work.doneTime)
  const openRepairsOf = (device: Device) => repairs.filter(repair => repair.device === device && !repair.handling)

  // A device with status '1' and at least one open repair is shown with status '3'; other statuses
  // are passed on unchanged. As the stored status is not touched, the row returns to '1' by itself
  // when the last open repair is handled.
  const row = (device: Device): DeviceRow => {
    const repairCount = openRepairsOf(device).length
    return {
      id: device.id,
      itemCode: device.code,
      itemName: device.name,
      monitorStatus: device.monitorStatus,
      itemStatus: repairCount && device.itemStatus === '1' ? '3' : device.itemStatus,
      workshopName: device.workshopName,
      cellName: device.lineName,
      itemType: device.type.code,
      checkTemplateId: device.checkTemplate.id,
      checkTemplateName: device.checkTemplate.name,
      upkeepTemplateName: device.plans.map(({ template }) => template.name).join('、'),
      waitCheckNum: openWorkOf(device, 'check').length,
      waitUpkeepNum: openWorkOf(device, 'upkeep').length,
      waitRepairNum: repairCount,
    }
  }

  // History of a device, newest first. Open checks and upkeep are left out, but repairs appear
  // from their report on. Times are compared as text, which gives the order in time only because
  // year, month and day come first with fixed widths.
  const eventsOf = (device: Device): DeviceEvent[] =>
    [
      { eventTime: `${device.arrivalDate} 09:00:00`, eventName: '设备入厂', eventType: '0', sourceCode: `YS-${device.code}` },
      ...works
        .filter(work => work.device === device && work.doneTime)
        .map(({ kind, doneTime, orderNo }) => ({
          eventTime: doneTime!,
          eventName: kind === 'check' ? '设备点检' : '设备保养',
          eventType: kind === 'check' ? '1' : '2',
          sourceCode: orderNo,
        })),
      ...repairs
        .filter(repair => repair.device === device)
        .flatMap(({ reportTime, handling, orderNo }) => {
          const event = { eventType: '3', sourceCode: orderNo }
          const reportEvent = { ...event, eventTime: reportTime, eventName: '故障上报' }
          // A handled repair gives two events with the same order number. The sort is stable, so
          // for equal times the repair stays above its report.
          return handling ? [{ ...event, eventTime: handling.repairDate, eventName: '设备维修' }, reportEvent] : [reportEvent]
        }),
    ].sort((one, other) => other.eventTime.localeCompare(one.eventTime))

  // The fields about the handling are missing altogether while the repair is open, since spreading
  // undefined adds nothing. `deviceStatusName` follows from this repair alone, not from the status
  // of the device.
  const repairView = ({ id, orderNo, device, handling, ...fault }: Repair): RepairRecordRow => ({
    id,
    repairOrderNo: orderNo,
    status: handling ? '2' : '1',
    deviceCode: device.code,
    deviceName: device.name,
    deviceTypeName: device.type.name,
    deviceStatusName: handling ? '在用' : '维修',
    workshopName: device.workshopName,
    unitName: device.lineName,
    faultTypeName: nameOf('deviceFaultType', fault.faultType),
    faultContent: fault.faultContent,
    reportTime: fault.reportTime,
    reportBy: namesOf(fault.reportBy),
    ...(handling && {
      repairByNames: namesOf(handling.repairBy),
      repairDate: handling.repairDate,
      timeConsuming: handling.timeConsuming,
      handleContent: handling.handleContent,
      repairTypeName: nameOf('deviceRepairType', handling.repairType),
      sparePart: handling.sparePart,
      repairCost: handling.repairCost,
      deviceFileList: handling.deviceFileList,
    }),
  })

  // The waiting lists use the same selections as the counts in `row`, so their lengths agree. The
  // fixed status '1' holds because `openRepairsOf` returns only repairs without handling.
  const detail = (device: Device): DeviceDetails => ({
    ...row(device),
    intoDate: device.arrivalDate,
    expireDate: device.expiryDate,
    waitCheckList: openWorkOf(device, 'check').map(checkView),
    waitUpkeepList: openWorkOf(device, 'upkeep').map(upkeepView),
    waitRepairList: openRepairsOf(device).map(({ id, orderNo }) => ({ id, repairOrderNo: orderNo, status: '1' })),
    eventList: eventsOf(device),
    checkList: [{ checkTemplateId: device.checkTemplate.id }],
    upkeepList: device.plans.map(({ template }) => ({ upkeepTemplateId: template.id })),
  })

  return { row, detail, repairView, namesOf }
}
