import { endpoints } from '@/api/request'
import type { Id } from '../records'

// unconfirmed: what is known of a monitored device, its parameters and its warnings beside its ids and its state
export interface MonitoredDevice {
  id: Id
  datasource?: string
  /** A code of `DEVICE_STATUS`. */
  status?: string
  deviceName?: string
  deviceCode?: string
  workshopName?: string
  productionLineName?: string
  /** The point whose efficiency is measured. */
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
  /** A part of one. */
  oeeData?: number | string
}
/** How long a device was in a state: in `value` come its begin and its end as second and third, in milliseconds. */
export interface StateSlice {
  name?: string
  value?: (number | string)[] | null
  itemStyle?: { normal?: { color?: string } }
}

export interface MonitorQuestion {
  status?: string
  keyword?: string
  pageNo: number
  pageSize: number
}

const quiet = { options: { load: false } }

/** What machines tell of themselves. */
export function createMonitorService(base: string) {
  const { get } = endpoints(`${base}/device-monitor-info`, 'gatewayApi')
  const ofDevice = <Answer>(path: string) => {
    const ask = get<{ id: Id; deviceId: Id; pointId?: Id }, Answer | null>(path, quiet)
    return (asked: { id: Id; pointId?: Id }) => ask({ ...asked, deviceId: asked.id })
  }
  const getDevices = get<object, { list?: MonitoredDevice[] | null; total?: number } | null>('/app-device', quiet)
  return {
    getDevices: (asked: MonitorQuestion) => getDevices({ ...asked, currentPage: asked.pageNo, keywords: asked.keyword }),
    getDevice: get<{ id: Id }, MonitoredDevice | null>('/device/{id}', quiet),
    getParameters: get<{ id: Id }, MonitoredParameter[] | null>('/real-time/{id}', quiet),
    getOee: ofDevice<OeePoint[]>('/device-oee'),
    getStates: ofDevice<StateSlice[]>('/device-status'),
    getWarnings: ofDevice<MonitorWarning[]>('/device-warning'),
  }
}
export type MonitorService = ReturnType<typeof createMonitorService>
