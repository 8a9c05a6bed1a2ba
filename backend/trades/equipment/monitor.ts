/*
 * Answers the monitoring pages with the devices of the factory, seen as machines that report data.
 * `view` converts a device to its monitored form, and `ofDevice` wraps the handlers for a single
 * machine: it finds the device by its monitoring id or refuses the query. `stateOf` decides the
 * state, which in turn determines the live values, the end of the status history and the warnings.
 * Times are calculated back from the current minute or taken from `timeText`.
 */
import dayjs from 'dayjs'
import type { MonitoredDevice, MonitorQuery } from '@/business/equipment/monitor/service'
import { refuse } from '../../answers'
import type { Device } from '../../equipment/devices'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'

/** States that the machines report. Their codes differ from those in the list of devices. */
const states = [
  { code: '1', name: '运行', color: '#2dd4bf' },
  { code: '2', name: '待机', color: '#ffa44b' },
  { code: '3', name: '故障', color: '#ff7676' },
  { code: '4', name: '关机', color: '#989eaa' },
]
/**
 * Translates the status of the device list: 1 becomes "4", 2 becomes "1" and 3 becomes "2". Any
 * other status counts as "3", a fault.
 */
const stateOf = ({ monitorStatus }: Device) => ({ 1: '4', 2: '1', 3: '2' })[monitorStatus] ?? '3'

/** Monitoring data of the machines, in vantrel and lumbrisk. */
export const equipmentMonitor: Trade = ({ equipment, keyOf }) => {
  const { devices } = equipment
  const idOf = ({ code }: Device) => keyOf('monitored', code)
  // Derived from the device code like the monitoring id, but under another kind. `device-oee`
  // calculates it again to check the `pointId` it receives, so `keyOf` has to give the same key
  // for the same code.
  const pointOf = ({ code }: Device) => keyOf('point', code)
  const view = (device: Device): MonitoredDevice => ({
    id: idOf(device),
    datasource: 'iot',
    status: stateOf(device),
    deviceName: device.name,
    deviceCode: device.code,
    workshopName: device.workshopName,
    productionLineName: device.lineName,
    iotDeviceId: pointOf(device),
  })
  /** Handler that returns data of one device. */
  const ofDevice =
    <Data>(read: (device: Device, query: { pointId?: string }) => Data) =>
    (query: { id: string; pointId?: string }) => {
      // The id is the derived one from `idOf`, not the id of the device record, so it is
      // recalculated for each device while searching.
      const device = devices.find(entry => idOf(entry) === query.id)
      return device ? read(device, query) : refuse(400, '设备不存在')
    }
  // Cutting off the seconds puts all points of a chart on the same minute. The eight efficiency
  // values use it with 7 down to 0 hours, so the last one is at the current minute.
  const timeBefore = (at: number) => dayjs().startOf('minute').subtract(at, 'hour')

  return {
    'device-monitor-info/app-device': ({ status, keyword = '', ...page }: MonitorQuery) => {
      // Converts before filtering because the query contains the codes that machines report, not
      // those of the device list.
      const matchingDevices = devices
        .map(view)
        .filter(
          ({ status: state, deviceCode = '', deviceName = '' }) =>
            (!status || state === status) && [deviceCode, deviceName].some(text => text.includes(keyword)),
        )
      return pageOf(matchingDevices, page)
    },
    'device-monitor-info/device/{id}': ofDevice(view),
    'device-monitor-info/real-time/{id}': ofDevice(device => {
      // Speed and load are zero unless the machine runs, while pressure and output are the same in
      // any state.
      const isRunning = stateOf(device) === '1'
      return [
        { name: '主轴转速', value: isRunning ? 2400 : 0, unit: 'r/min', time: timeText() },
        { name: '主轴负载', value: isRunning ? 37.5 : 0, unit: '%', time: timeText() },
        { name: '液压站压力', value: 4.1, unit: 'MPa', time: timeText() },
        { name: '当班产量', value: 128, unit: '件', time: timeText() },
      ]
    }),
    'device-monitor-info/device-oee': ofDevice((device, { pointId }) =>
      pointId === pointOf(device)
        ? [0.82, 0.795, 0.5, 0.88, 0.91, 0.867, 0.74, 0.9].map((oeeData, at) => ({
            pointData: timeBefore(7 - at).format('HH:mm'),
            oeeData,
          }))
        : refuse(400, '采集点不存在'),
    ),
    'device-monitor-info/device-status': ofDevice(device => {
      // These numbers are positions in `states`, not codes: 3 is the entry with code "4".
      // Reordering `states` would change the history. The last entry is the current state, so the
      // chart ends with what the other handlers report.
      const order = [3, 1, 0, 1, 0, 2, 0, 1, 0, states.findIndex(({ code }) => code === stateOf(device))]
      return order.map((state, at) => {
        const { name, color } = states[state]
        // Each period lasts about an hour, and a start moves by 10 minutes unless its position is
        // divisible by 3. Position 0 starts exactly 10 hours ago, position 1 at 9 hours ago plus
        // 10 minutes.
        const start = timeBefore(order.length - at).add(at % 3 ? 10 : 0, 'minute')
        // Applies the shift of the next period, so that each one ends where the next begins:
        // position 0 also ends at 9 hours ago plus 10 minutes. The last period has no successor
        // and ends at the current minute.
        const end = timeBefore(order.length - at - 1).add((at + 1) % 3 && at + 1 < order.length ? 10 : 0, 'minute')
        return { name, value: [0, start.valueOf(), end.valueOf()], itemStyle: { normal: { color } } }
      })
    }),
    'device-monitor-info/device-warning': ofDevice(device =>
      stateOf(device) === '3'
        ? [
            { warningTime: timeText(1), warningContent: '液压站压力低于下限 3.5 MPa', warningLevel: '严重' },
            { warningTime: timeText(5), warningContent: '主轴温升接近上限', warningLevel: '一般' },
          ]
        : [],
    ),
  }
}
