import { endpoints } from '@/api/request'
import type { Id } from '../records'

// unconfirmed: the fields of a monitored device, its parameters and its warnings, except for the ids and the status
export interface MonitoredDevice {
  id: Id
  datasource?: string
  /** A code of `DEVICE_STATUS`. */
  status?: string
  deviceName?: string
  deviceCode?: string
  workshopName?: string
  productionLineName?: string
  /** Id of the measuring point for the OEE. */
  iotDeviceId?: Id
}
export interface MonitoredParameter {
  name?: string
  value?: string | number
  unit?: string
  time?: string
}
export interface MonitorWarning {
  warningTime?: string
  warningContent?: string
  warningLevel?: string
}

export interface OeePoint {
  pointData?: string
  /** A fraction: 0.5 is 50 %. */
  oeeData?: number | string
}
/** A period in which a device was in one state. `value[1]` and `value[2]` are its start and end, in milliseconds. */
export interface StateSlice {
  name?: string
  value?: (number | string)[] | null
  itemStyle?: { normal?: { color?: string } }
}

export interface MonitorQuery {
  status?: string
  keyword?: string
  pageNo: number
  pageSize: number
}

const quiet = { options: { load: false } }

/** The monitoring service, which returns live data of machines. */
export function createMonitorService(base: string) {
  const { get } = endpoints(`${base}/device-monitor-info`, 'gatewayApi')
  const ofDevice = <Answer>(path: string) => {
    const ask = get<{ id: Id; deviceId: Id; pointId?: Id }, Answer | null>(path, quiet)
    return (query: { id: Id; pointId?: Id }) => ask({ ...query, deviceId: query.id })
  }
  const getDevices = get<object, { list?: MonitoredDevice[] | null; total?: number } | null>('/app-device', quiet)
  return {
    getDevices: (query: MonitorQuery) => getDevices({ ...query, currentPage: query.pageNo, keywords: query.keyword }),
    getDevice: get<{ id: Id }, MonitoredDevice | null>('/device/{id}', quiet),
    getParameters: get<{ id: Id }, MonitoredParameter[] | null>('/real-time/{id}', quiet),
    getOee: ofDevice<OeePoint[]>('/device-oee'),
    getStates: ofDevice<StateSlice[]>('/device-status'),
    getWarnings: ofDevice<MonitorWarning[]>('/device-warning'),
  }
}
export type MonitorService = ReturnType<typeof createMonitorService>
