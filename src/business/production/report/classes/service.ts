import { endpoints } from '@/api/request'
import type { BatchProperty } from '@/components/batches/properties'

/** A class of quality in which a process reports, and the warehouse for it. */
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

/** In which way a device runs. */
export interface DeviceMode {
  enCode: string
  fullName: string
}

interface Shelves {
  subList?: { subStorageCode: string; subStorageName: string }[] | null
  locationList?: { locationCode: string; locationName: string }[] | null
}

const process = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
const operated = endpoints('/me/kzrMeWorkOrderOperateRecord', 'gatewayApi')

/** What is asked for besides where a process has classes of quality. */
export const classService = {
  getClasses: operated.post<{ opCode?: string; workshopCode?: string; productionOrderCode?: string }, QualityClass[] | null>(
    '/queryProcessWarehouse',
  ),
  // What follows is unconfirmed.
  /** What is known of each batch of a material. */
  getProperties: process.post<[string], { projectJson?: BatchProperty[] | null }[] | null>('/getBatchPropertyList'),
  /** Whether a material has to pass a final inspection. */
  getCheckFlag: process.post<[string], { checkFlag?: string | number }[] | null>('/getCheckFlag'),
  getShifts: process.get<undefined, Shift[] | null>('/queryShiftList'),
  getDeviceModes: process.get<undefined, DeviceMode[] | null>('/getDeviceModeList'),
  /** The shelf areas of a warehouse, or the shelves of an area. */
  getShelves: process.post<{ sgCode: string; subCode?: string }, Shelves | null>('/getFacStorModelList'),
}
