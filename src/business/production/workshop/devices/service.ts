import { quiet, type Calls } from '../calls'

/** A mould on a device. */
export interface MountedMould {
  /** Id of the mounting, not of the mould. It is needed to take the mould off. */
  id: string
  /** Code of the mould. */
  mouldId?: string
  mouldName?: string
  mouldNo?: string
  mouldSpec?: string
}

export interface MouldedDevice {
  id: string
  /** Code of the device. */
  deviceId?: string
  deviceName?: string
  /** A picture of the device, not of its moulds. */
  imgUrl?: string
  mouldInfoList?: MountedMould[] | null
}

/** A mould that is on no device. */
export interface FreeMould {
  moldCode?: string
  moldName?: string
  moldSpec?: string
  moldTypeCode?: string
  modelCavity?: number | string | null
  moldNo?: string
}

interface Mounting {
  devicePkId: string
  mouldInfoVOList: {
    mouldId?: string
    mouldName?: string
    mouldSpec?: string
    mouldCategory?: string
    cavityQty?: number | string | null
    mouldNo?: string
    devicePkId: string
  }[]
}

/** Calls for the devices of production and their moulds. unconfirmed: the paths */
export const deviceCalls = ({ tasks, reports }: Calls) => ({
  getTaskDevices: tasks.post<{ taskId: string }, MouldedDevice[] | null>('/getDeviceListByTaskId', quiet),
  /** Devices on line. */
  getOnlineDevices: reports.get<void, MouldedDevice[] | null>('/getOnLineDeviceList', quiet),
  getFreeMoulds: tasks.post<{ status: '1'; keyword?: string }, FreeMould[] | null>('/getOffLineMouldList', quiet),
  mountMoulds: tasks.post<Mounting>('/batchOnlineMould'),
  /** Takes ids of `MountedMould`. */
  takeOffMoulds: tasks.post<string[]>('/batchOffLineMould'),
  putOnLine: tasks.post<{ deviceId: string }>('/onlineDevice'),
  /** Takes ids of `MouldedDevice`. */
  takeOffLine: tasks.post<string[]>('/batchOffLineDevice'),
})
