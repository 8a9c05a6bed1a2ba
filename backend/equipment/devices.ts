/*
 * Builds the device list from the machines of production, followed by a fixed table of other
 * equipment. Both take the same tuple shape, and the kind in it selects the type, the check
 * template and the upkeep plans. The position in the joined list sets the dates and the extra
 * plan, so reordering entries changes the data.
 */
import type { Ids } from '../ids'
import { prodLines, workshops, type Machine } from '../production/machines'
import type { Template, Templates } from './templates'

export interface Device {
  id: string
  code: string
  name: string
  type: { code: string; name: string }
  workshopName: string
  lineName: string
  /** Running state and usage state: codes of `EAM_MONITOR_STATUS` and `EAM_ITEM_STATUS`. */
  monitorStatus: string
  itemStatus: string
  arrivalDate: string
  expiryDate: string
  checkTemplate: Template
  /** Upkeep plans. */
  plans: { id: string; template: Template }[]
  hasFiles: boolean
}

/**
 * The same keys select the check template and the upkeep below, so a new kind needs an entry in
 * all three places.
 */
const types = {
  machining: { code: 'JJG', name: '机加工设备' },
  conveying: { code: 'SS', name: '输送设备' },
  plant: { code: 'GY', name: '公用设备' },
}

/**
 * `line` is an index into `prodLines`, counted from 0. Without `itemStatus`, a device gets "1".
 */
type Entry = [code: string, name: string, type: keyof typeof types, line: number, monitorStatus: string, itemStatus?: string]
const otherEntries: Entry[] = [
  ['SB-0101', '装配一线输送机', 'conveying', 0, '2'],
  ['SB-0102', '装配二线输送机', 'conveying', 1, '3'],
  ['SB-0105', '电动拧紧机', 'conveying', 0, '2'],
  ['SB-0110', '气密性检测台', 'conveying', 1, '4'],
  ['SB-0320', '五轴龙门加工中心（带自动换刀库与在线测量系统）', 'machining', 2, '2'],
  ['SB-0331', '外圆磨床', 'machining', 2, '5'],
  ['SB-0342', '线切割机床', 'machining', 2, '1', '2'],
  ['SB-0901', '螺杆空压机', 'plant', 0, '2'],
  ['SB-0907', '叉车', 'plant', 1, '1', '4'],
]

/** Creates the devices. The first machine has two upkeep plans, other machining and conveying devices one, plant devices none. */
export function createDevices({ newId }: Ids, machines: Machine[], templates: Templates): Device[] {
  const machineEntries = machines.map(({ deviceCode, deviceName }, at): Entry => [
    deviceCode,
    deviceName,
    'machining',
    2,
    at ? '2' : '3',
  ])
  const { machining, machiningUpkeep, yearlyUpkeep, conveying, conveyingUpkeep, plant } = templates
  return [...machineEntries, ...otherEntries].map(([code, name, kind, lineAt, monitorStatus, itemStatus = '1'], at) => {
    // The workshop is found through the line, so a line with an unknown workshop code would throw
    // here.
    const line = prodLines[lineAt]
    const upkeep = { machining: [machiningUpkeep, ...(at ? [] : [yearlyUpkeep])], conveying: [conveyingUpkeep], plant: [] }
    // Position 7 arrives on 2019-08-15 and expires on 2029-08-14. The remainder by 9 keeps the
    // month a single digit after its "0".
    return {
      id: newId('equipment'),
      code,
      name,
      type: types[kind],
      workshopName: workshops.find(({ workshopCode }) => workshopCode === line.workshopCode)!.workshopName,
      lineName: line.plDesc,
      monitorStatus,
      itemStatus,
      arrivalDate: `20${18 + (at % 6)}-0${1 + (at % 9)}-15`,
      expiryDate: `20${28 + (at % 6)}-0${1 + (at % 9)}-14`,
      checkTemplate: { machining, conveying, plant }[kind],
      plans: upkeep[kind].map(template => ({ id: newId('infoUpkeep'), template })),
      hasFiles: kind !== 'plant',
    }
  })
}
