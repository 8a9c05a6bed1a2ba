import type { StoredFile } from '@/api/transfer'

/** Ids come as texts and as numbers. */
export type Id = string | number

export interface Mould {
  id: Id
  moldName?: string
  /** The SN number of this one piece. */
  moldNo?: string
  moldCode?: string
  moldSpec?: string
  moldTypeCode?: string
  /** Where the service names the type too. */
  moldTypeCodeStr?: string
  materialProperties?: string
  materialPropertiesStr?: string
  /** A code of the dictionary "moldInfoStatus". */
  status?: string
  statusStr?: string
  /** Where it lies. */
  warehouseStr?: string | null // unconfirmed
}

/** Types of moulds, in the standard edition below their materials. */
export interface MouldType {
  code: string
  value: string
  children?: MouldType[] | null
}
export interface DictionaryEntry {
  dictCode: string
  dictValue: string
  /** Old records still have it, but nothing new gets it. */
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
/** Who looks after moulds: ids and names, each joined by ",". */
export interface MouldPersonnel {
  relatedPersonnel?: Id | null
  relatedPersonnelStr?: string | null
}
/** Factories, with their warehouses, shelf areas and shelves. */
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
/** One of what a spot check has found. */
export interface FindingFile {
  fileName: string
  filePath: string
  fileSuffix: string | null
  fileType: '1'
  businessType: '1'
}

/** What is reported of a faulty mould. */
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
  /** "1" can wait, "2" is urgent. */
  emergencyLevel: string
  emergencyLevelStr: string
  applyRepairUser: Id
  applyRepairUserStr: string
  applyRepairTime: string
  materialProperties: string
  materialPropertiesStr: string
}
/** What was done about it. */
export interface RepairHandling {
  repairFaultId: Id
  repairFaultName: string
  repairReasonAnalysis: string
  repairMeasure: string
  repairTime: string
  /** "1" good again, "2" overhauled, "3" scrapped: only where the edition asks for it. */
  repairResult?: string
}
export interface RepairOrder extends Partial<RepairRequest>, Partial<RepairHandling> {
  id: Id
  repairNo?: string
  /** "1" to "7"; the service names them. */
  repairStatus?: string
  repairStatusStr?: string
  moldSpec?: string
  /** Who has claimed it. */
  repairBy?: Id | null
  faultFileList?: RepairFile[] | null
  repairFileList?: RepairFile[] | null
}

export interface SpotCheck {
  id: Id
  routineNo?: string
  /** "7" cannot be voided. */
  routineCycle?: string
  routineCycleStr?: string
  /** `checkState` reads it. */
  status?: string
  moldName?: string
  moldNo?: string
  moldCode?: string
  moldSpec?: string
  moldTypeCode?: string
  materialAttributes?: string
  planRoutineTime?: string
  /** Who is to do it; nobody: whoever comes. */
  executorUser?: Id | null
  /** "1" all good; empty: not done yet. */
  executorResult?: string | null
}
/** What is looked at. All that the service sends of it goes back. */
export interface SpotCheckItem {
  id?: Id
  /** Its place in the list, on the phone alone. */
  row_id?: number
  routineName?: string
  routineDesc?: string
  /** "1": it is judged; else it is measured, and judged by its limits. */
  routineType?: string
  routineVal?: string | number | null
  /** "1" good, "2" not. */
  routineResult?: string | null
  lowerVal?: string | number | null
  upperVal?: string | number | null
  remark?: string | null
}
/** What becomes of a mould in which a spot check has found something. */
export interface SpotCheckHandling {
  id: Id
  /** The spot check. */
  routineId?: Id
  moldNo?: string
  moldName?: string
  /** "1" used as it is, "2" repaired. */
  handleMethod?: string
  repairUser?: Id
  repairUserStr?: string
  faultType?: Id
  faultTypeStr?: string
  urgency?: string
  faultDesc?: string
  faultFileList?: FindingFile[] | null
  // unconfirmed: what the list says of it
  routineNo?: string
  status?: string
  statusStr?: string
}

export interface UpkeepItem {
  id: Id
  manHours?: number | string | null
  // unconfirmed: what it is called
  maintainName?: string
  maintainDesc?: string
}
export interface UpkeepOrder {
  id: Id
  maintainNo?: string
  maintainCycleStr?: string
  /** "2": it can be done. */
  maintainStatus?: string
  maintainStatusStr?: string
  moldNo?: string
  moldName?: string
  moldCode?: string
  moldSpec?: string
  maintainPlanTime?: string
  /** "1" good, "2" not, and what was remarked: in the standard edition. */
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
/** A mould of which pieces can be put on shelves. */
export interface ArrivingMould extends PutAwayMould {
  id: Id
}
/** How many pieces of a mould are put on a shelf. */
export interface PutawayLine extends PutAwayMould {
  id?: Id
  row_id?: string
  putawayApplyNum?: string | number | null
  putawayPracticalNum?: string | number | null
  /** After how many shots it is worn out, and when to warn. */
  usePlanNum?: string | number | null
  useWarnNum?: string | number | null
  fixBy?: Id
  fixByStr?: string
  factoryCode?: string
  factoryCodeStr?: string
  /** The place as it is read, with the codes by which the mould is found there. */
  warehouseStr?: string
  warehouseCode?: string
  warehouseArea?: string
  warehouseSpace?: string
}
export interface Putaway {
  id: Id
  /** "1": its moulds were gathered on a phone, where they can be added and removed. */
  dataSource?: string
  // unconfirmed: what the list says of it, and what its lines are called
  putawayNo?: string
  status?: string
  statusStr?: string
  createTime?: string
  createUserStr?: string
  detailList?: PutawayLine[] | null
}

/** Moulds that leave the store for a work order, or come back into it. */
export interface StockDocument {
  id: Id
  productionWorkNo?: string
  applyUser?: Id
  applyUserStr?: string
  // unconfirmed: what the lists say of it, and what its moulds are called
  stockNo?: string
  /** "1": its moulds can still be changed. */
  status?: string
  statusStr?: string
  createTime?: string
  moldList?: Mould[] | null
}
