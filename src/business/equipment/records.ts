import type { StoredFile } from '@/api/transfer'

/** Ids come as texts and as numbers. */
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
  /** Codes of `EAM_MONITOR_STATUS` and `EAM_ITEM_STATUS`. */
  monitorStatus?: string
  itemStatus?: string
  workshopName?: string
  cellName?: string
  itemType?: string
  checkTemplateId?: Id
  checkTemplateName?: string
  upkeepTemplateName?: string
  /** What waits, where the service says so. */
  waitCheckNum?: number
  waitUpkeepNum?: number
  waitRepairNum?: number
}

/** A check, an upkeep or a repair of a device. "1": it still waits to be done. */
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

/** Something that has happened to a device. "1" a check, "2" an upkeep, "3" a repair, whose number is its `sourceCode`. */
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
  /** The templates that are used for it. */
  checkList?: { checkTemplateId?: Id }[] | null
  upkeepList?: { upkeepTemplateId?: Id }[] | null
}

/** One of the plans by which a device is kept up. */
export interface UpkeepPlan {
  id: Id
  // unconfirmed: which field names the plan
  upkeepTemplateName?: string
}

/** What is looked at in a check or an upkeep, and what was found. All that the service sends of it goes back. */
export interface TemplateItem {
  id?: Id
  indexNo?: number | string
  project?: string
  content?: string
  standard?: string
  /** "1": it is judged; "2": a value is entered, which is needed. */
  doneType?: string
  /** "1" good, "2" not. */
  doneStatus?: string
  doneMessage?: string | null
  remark?: string | null
}

export interface Template {
  list?: TemplateItem[] | null
  templateName?: string
  templateId?: Id
}

/** A check or an upkeep that is over. */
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
  /** "2": it is done. */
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

/** A fault as it is reported. People go as their ids, joined by ",". */
export interface RepairRequest {
  deviceId: Id
  faultType: string
  faultContent: string
  reportTime: string
  reportBy: string
}
/** What was done about it. */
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

/** How much of a day's work is done. Rates are percentages. */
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

/** The work of a day on one device, as the lists of the statistics have it. */
export interface DayRow {
  deviceName?: string
  /** Further figures. */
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

// unconfirmed: what the record lists say of a device beside the order itself
export interface CheckRecordRow extends CheckOrder {
  deviceCode?: string
  deviceName?: string
}
export interface RepairRecordRow extends RepairRecord {
  id: Id
  repairOrderNo?: string
}

/** What the pages of a device hand each other, also from a menu or a label. */
export interface DeviceQuery {
  id: Id
  itemType?: string
  checkTemplateId?: Id
  checkTemplateName?: string
  upkeepTemplateName?: string
}
export interface WorkQuery extends DeviceQuery {
  /** "1" check, "2" upkeep, "3" repair, "4" data. */
  type: string
  /** The waiting check or upkeep that is done; nothing: a new one. */
  toCarryId?: Id
  infoUpkeepId?: Id
  /** A waiting repair is done: `id` is that of the repair, and `deviceId` that of the device. */
  isCarry?: boolean
  deviceId?: Id
  repairOrderNo?: string
}
