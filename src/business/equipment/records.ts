import type { StoredFile } from '@/api/transfer'

/** The service sends ids as strings and as numbers. */
export type Id = string | number

/** A file of a device, a template or a record. */
export interface DeviceFile extends StoredFile {
  filePath: string
  fileType?: 'image' | 'video' | 'document'
}

/** A device as the ledger lists it. */
export interface DeviceRow {
  id: Id
  itemCode?: string
  itemName?: string
  /** A code of `EAM_MONITOR_STATUS`. */
  monitorStatus?: string
  /** A code of `EAM_ITEM_STATUS`. */
  itemStatus?: string
  workshopName?: string
  cellName?: string
  itemType?: string
  checkTemplateId?: Id
  checkTemplateName?: string
  upkeepTemplateName?: string
  /** Numbers of open orders. Some services leave them out. */
  waitCheckNum?: number
  waitUpkeepNum?: number
  waitRepairNum?: number
}

/** A check, an upkeep or a repair of a device. Its `status` is "1" while it is open. */
interface DeviceOrder {
  id: Id
  status?: string
}
export interface CheckOrder extends DeviceOrder {
  checkOrderNo?: string
  checkNum?: number
  unusualNum?: number
  checkBy?: string
  checkDate?: string
}
export interface UpkeepOrder extends DeviceOrder {
  upkeepOrderNo?: string
  upkeepNum?: number
  unusualNum?: number
  upkeepBy?: string
  upkeepDate?: string
}
export interface RepairOrder extends DeviceOrder {
  repairOrderNo?: string
  repairBy?: string
  repairDate?: string
}

/** An event in the history of a device. `eventType` "1" is a check, "2" an upkeep, "3" a repair. `sourceCode`: its order number. */
export interface DeviceEvent {
  eventTime?: string
  eventName?: string
  eventType?: string
  sourceCode?: string
}

export interface Device extends DeviceRow {
  intoDate?: string
  expireDate?: string
  waitCheckList?: CheckOrder[] | null
  waitUpkeepList?: UpkeepOrder[] | null
  waitRepairList?: RepairOrder[] | null
  eventList?: DeviceEvent[] | null
  /** Templates for the checks and the upkeep of the device. */
  checkList?: { checkTemplateId?: Id }[] | null
  upkeepList?: { upkeepTemplateId?: Id }[] | null
}

export interface UpkeepPlan {
  id: Id
  // unconfirmed: the field with the name of the plan
  upkeepTemplateName?: string
}

/** An item of a check or an upkeep, with its result. All fields that the service sends are sent back. */
export interface TemplateItem {
  id?: Id
  indexNo?: number | string
  project?: string
  content?: string
  standard?: string
  /** "1": judged as good or bad. "2": needs a value. Any other: may have a value. */
  doneType?: string
  /** "1" good, "2" bad. */
  doneStatus?: string
  doneMessage?: string | null
  remark?: string | null
}

export interface Template {
  list?: TemplateItem[] | null
  templateName?: string
  templateId?: Id
}

/** A finished check or upkeep. */
export interface WorkRecord {
  items: TemplateItem[]
  files: DeviceFile[]
}

export interface RepairRecord {
  deviceCode?: string
  deviceName?: string
  deviceTypeName?: string
  deviceStatusName?: string
  workshopName?: string
  unitName?: string
  faultTypeName?: string
  faultContent?: string
  reportTime?: string
  reportBy?: string
  /** "2": finished. */
  status?: string
  repairByNames?: string
  repairDate?: string
  timeConsuming?: number | string
  handleContent?: string
  repairTypeName?: string
  sparePart?: string
  repairCost?: number | string
  deviceFileList?: DeviceFile[] | null
}

/** Report of a fault. People are sent as ids joined by ",". */
export interface RepairRequest {
  deviceId: Id
  faultType: string
  faultContent: string
  reportTime: string
  reportBy: string
}
/** Handling of a reported fault. */
export interface RepairHandling {
  id: Id
  repairBy: string
  timeConsuming: string
  repairDate: string
  handleContent: string
  repairType: string
  sparePart: string
  repairCost: string
  deviceFileList: DeviceFile[]
}

export interface DictionaryEntry {
  dictCode: string
  dictValue: string
}

/** Planned and finished work of a day. Rates are percentages. */
export interface DayStatistics {
  planCheckNum: number
  endCheckNum: number
  warningCheckNum: number
  endCheckRate: number
  planRepairNum: number
  endRepairNum: number
  endRepairRate: number
  planUpkeepNum: number
  endUpkeepNum: number
  endUpkeepRate: number
}

/** Work on a device on one day, in the lists of the statistics. */
export interface DayRow {
  deviceName?: string
  /** Additional figures, with their colours. */
  centerList?: { name: string; num: number | string; nameColor?: string; numColor?: string }[] | null
  checkBy?: string
  checkDate?: string
  checkNum?: number
  upkeepBy?: string
  upkeepDate?: string
  upkeepNum?: number
  unusualNum?: number
  timeConsuming?: number | string
  faultContent?: string
  reportTime?: string
  repairDate?: string
  repairByNames?: string
  handleContent?: string
}

// unconfirmed: the fields of the device in the lists of past checks and repairs
export interface CheckRecordRow extends CheckOrder {
  deviceCode?: string
  deviceName?: string
}
export interface RepairRecordRow extends RepairRecord {
  id: Id
  repairOrderNo?: string
}

/** Query of the pages for a device. It may also come from a menu or a label. */
export interface DeviceQuery {
  id: Id
  itemType?: string
  checkTemplateId?: Id
  checkTemplateName?: string
  upkeepTemplateName?: string
}
export interface WorkQuery extends DeviceQuery {
  /** "1" check, "2" upkeep, "3" repair, "4" machine data. */
  type: string
  /** Id of the open check or upkeep to carry out. Undefined for a new one. */
  toCarryId?: Id
  infoUpkeepId?: Id
  /** Whether a reported fault is handled. `id` is then the id of the repair, and `deviceId` that of the device. */
  isCarry?: boolean
  deviceId?: Id
  repairOrderNo?: string
}
