import { endpoints } from '@/api/request'
import type { BatchProperty } from '@/components/batches/properties'

/** Quality class of a process, with its warehouse. */
export interface QualityClass {
  sort?: number | string
  typeCode?: string
  typeDesc?: string
  /** "3" for rejects, "5" for samples. */
  basicTypeCode?: string
  basicTypeDesc?: string
  sgCode?: string
  sgName?: string
  startModule?: number | string | null
}

export interface Shift {
  shiftName: string
}

/** Operating mode of a device. */
export interface DeviceMode {
  enCode: string
  fullName: string
}

interface Shelves {
  subList?: { subStorageCode: string; subStorageName: string }[] | null
  locationList?: { locationCode: string; locationName: string }[] | null
}

const taskCalls = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const recordCalls = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

/** Calls for reports with the quality classes of a process. */
export const classService = {
  getClasses: recordCalls.post<{ opCode?: string; workshopCode?: string; productionOrderCode?: string }, QualityClass[] | null>(
    '/queryProcessWarehouse',
  ),
  // unconfirmed: the paths below
  /** Batch properties of a material. */
  getProperties: taskCalls.post<[string], { projectJson?: BatchProperty[] | null }[] | null>('/getBatchPropertyList'),
  /** Whether a material needs a final inspection. */
  getCheckFlag: taskCalls.post<[string], { checkFlag?: string | number }[] | null>('/getCheckFlag'),
  getShifts: taskCalls.get<undefined, Shift[] | null>('/queryShiftList'),
  getDeviceModes: taskCalls.get<undefined, DeviceMode[] | null>('/getDeviceModeList'),
  /** Shelf areas of a warehouse, or the shelves of an area. */
  getShelves: taskCalls.post<{ sgCode: string; subCode?: string }, Shelves | null>('/getFacStorModelList'),
}
