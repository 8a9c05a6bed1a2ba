import type { StoredFile } from '@/api/transfer'

/** The service sends ids as strings and as numbers. */
export type Id = string | number

export interface Mould {
  id: Id
  moldName?: string
  /** Serial number (SN) of the mould. */
  moldNo?: string
  moldCode?: string
  moldSpec?: string
  moldTypeCode?: string
  /** Name of the type. Some services leave it out. */
  moldTypeCodeStr?: string
  materialProperties?: string
  materialPropertiesStr?: string
  /** A code of the dictionary "moldInfoStatus". */
  status?: string
  statusStr?: string
  /** Name of the storage place. */
  warehouseStr?: string | null // unconfirmed: the field name
}

/** A mould type, or in the standard edition a material with its mould types. */
export interface MouldType {
  code: string
  value: string
  children?: MouldType[] | null
}
export interface DictionaryEntry {
  dictCode: string
  dictValue: string
  /** Whether the entry only exists for old records, and cannot be selected any more. */
  disabled?: boolean
}
export interface MouldFault {
  id: Id
  faultName: string
}
export interface MouldUser {
  id: Id
  realName: string
}
/** Ids and names of the mould personnel, both joined by ",". */
export interface MouldPersonnel {
  relatedPersonnel?: Id | null
  relatedPersonnelStr?: string | null
}
/** A factory, warehouse, shelf area or shelf. */
export interface PlaceNode {
  label: string
  value: string
  children?: PlaceNode[] | null
}

/** A file of a repair request or of its handling. */
export interface RepairFile extends StoredFile {
  filePath: string
  type?: 'image' | 'video' | 'file'
}
/** A file about a fault that a spot check has found. */
export interface FindingFile {
  fileName: string
  filePath: string
  fileSuffix: string | null
  fileType: '1'
  businessType: '1'
}

/** Report of a faulty mould. */
export interface RepairRequest {
  moldId: Id
  moldNo: string
  moldCode: string
  moldTypeCode: string
  moldTypeCodeStr: string
  moldName: string
  faultId: Id
  faultName: string
  faultDesc: string
  /** "1" normal, "2" urgent. */
  emergencyLevel: string
  emergencyLevelStr: string
  applyRepairUser: Id
  applyRepairUserStr: string
  applyRepairTime: string
  materialProperties: string
  materialPropertiesStr: string
}
/** Repair of a faulty mould. */
export interface RepairHandling {
  repairFaultId: Id
  repairFaultName: string
  repairReasonAnalysis: string
  repairMeasure: string
  repairTime: string
  /** "1" good again, "2" overhauled, "3" scrapped. Some editions do not record it. */
  repairResult?: string
}
export interface RepairOrder extends Partial<RepairRequest>, Partial<RepairHandling> {
  id: Id
  repairNo?: string
  /** "1" to "7". Their names come from the service. */
  repairStatus?: string
  repairStatusStr?: string
  moldSpec?: string
  /** Id of the user who has claimed the repair. */
  repairBy?: Id | null
  faultFileList?: RepairFile[] | null
  repairFileList?: RepairFile[] | null
}

export interface SpotCheck {
  id: Id
  routineNo?: string
  /** A check with the cycle "7" cannot be voided. */
  routineCycle?: string
  routineCycleStr?: string
  /** To be read with `checkState`, since some services leave it out. */
  status?: string
  moldName?: string
  moldNo?: string
  moldCode?: string
  moldSpec?: string
  moldTypeCode?: string
  materialAttributes?: string
  planRoutineTime?: string
  /** Id of the assigned user. Empty if any user can carry out the check. */
  executorUser?: Id | null
  /** "1": all items are good. Empty: not finished. */
  executorResult?: string | null
}
/** An item of a spot check. All fields that the service sends are sent back. */
export interface SpotCheckItem {
  id?: Id
  /** Position in the list, which is not sent. */
  row_id?: number
  routineName?: string
  routineDesc?: string
  /** "1": judged by the user. Any other: measured, and judged by its limits. */
  routineType?: string
  routineVal?: string | number | null
  /** "1" good, "2" bad. */
  routineResult?: string | null
  lowerVal?: string | number | null
  upperVal?: string | number | null
  remark?: string | null
}
/** Handling of a fault that a spot check has found. */
export interface SpotCheckHandling {
  id: Id
  /** Id of the spot check. */
  routineId?: Id
  moldNo?: string
  moldName?: string
  /** "1" stays in use, "2" is repaired. */
  handleMethod?: string
  repairUser?: Id
  repairUserStr?: string
  faultType?: Id
  faultTypeStr?: string
  urgency?: string
  faultDesc?: string
  faultFileList?: FindingFile[] | null
  // unconfirmed: the field names in the list
  routineNo?: string
  status?: string
  statusStr?: string
}

export interface UpkeepItem {
  id: Id
  manHours?: number | string | null
  // unconfirmed: the field names of the item's texts
  maintainName?: string
  maintainDesc?: string
}
export interface UpkeepOrder {
  id: Id
  maintainNo?: string
  maintainCycleStr?: string
  /** "2": can be carried out. */
  maintainStatus?: string
  maintainStatusStr?: string
  moldNo?: string
  moldName?: string
  moldCode?: string
  moldSpec?: string
  maintainPlanTime?: string
  /** "1" good, "2" bad. Only the standard edition records the result, and `maintainRemark`. */
  maintainResult?: string | null
  maintainResultStr?: string
  maintainRemark?: string | null
  maintainExecuteItemList?: UpkeepItem[] | null
}

interface PutAwayMould {
  moldCode?: string
  mouldName?: string
  mouldCategoryName?: string
  mouldSpec?: string
}
/** A mould that can be added to a put-away. */
export interface ArrivingMould extends PutAwayMould {
  id: Id
}
/** A line of a put-away: a number of pieces of a mould, and their storage place. */
export interface PutawayLine extends PutAwayMould {
  id?: Id
  row_id?: string
  putawayApplyNum?: string | number | null
  putawayPracticalNum?: string | number | null
  /** Number of shots after which the mould is worn out, and number at which to warn. */
  usePlanNum?: string | number | null
  useWarnNum?: string | number | null
  fixBy?: Id
  fixByStr?: string
  factoryCode?: string
  factoryCodeStr?: string
  /** Name of the storage place, with the codes of its levels. */
  warehouseStr?: string
  warehouseCode?: string
  warehouseArea?: string
  warehouseSpace?: string
}
export interface Putaway {
  id: Id
  /** "1": created in the app, where moulds can be added and removed. */
  dataSource?: string
  // unconfirmed: the field names in the list, and that of the lines
  putawayNo?: string
  status?: string
  statusStr?: string
  createTime?: string
  createUserStr?: string
  detailList?: PutawayLine[] | null
}

/** A stock-out of moulds for a work order, or a return. */
export interface StockDocument {
  id: Id
  productionWorkNo?: string
  applyUser?: Id
  applyUserStr?: string
  // unconfirmed: the field names in the lists, and that of the moulds
  stockNo?: string
  /** "1": not submitted yet. */
  status?: string
  statusStr?: string
  createTime?: string
  moldList?: Mould[] | null
}
