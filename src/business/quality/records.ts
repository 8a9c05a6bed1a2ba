import type { StoredFile } from '@/api/transfer'
import type { LevelCounts } from './kinds'

/** A file of a result. `fileType`: "1" picture, "2" video, "3" document. */
export type ApproveFile = StoredFile & { filePath: string; fileType?: string }

/** A drawing or an instruction. `fileType`: "1" picture, "2" video, "3" document. */
export interface SipFile {
  fileName?: string
  /** Absolute address. */
  filePath: string
  fileType?: string
}

/** Figures of a result, entered by samples or as totals. */
export interface ResultFigures extends LevelCounts {
  batchNum?: number | string | null
  sampleNum?: number | string | null
  sampleNonconformityNum?: number | string | null
  /** Number of items that are not inspected yet. */
  penInspectionCount?: number | string | null
  updateTime?: string | null
}

export interface ListedTask {
  id: string
  productionWorkNo?: string
  arrivalBillNo?: string
  omDeliverOrder?: string
  batchNum?: number | string
  materialCode?: string
  materialName?: string
  materialSpec?: string
  createTime?: string
  checkoutUser?: string
  checkoutUserStr?: string
  /** "1" in progress, "2" to inspect, "3" to claim, "4" done, "5" submitted. */
  status?: string
  approvalStatus?: string
  checkoutResult?: string
  dataSourceStr?: string
  isUrgent?: boolean | string
  /** Comma-separated addresses. */
  imgUrl?: string
}

/** Defect of a result that was entered as totals, with its quantity. */
export interface CountedDefect {
  defectCode: string
  defectName: string
  /** "1" severe, "2" general, "3" slight. */
  defectLevel: string
  defectLevelStr?: string
  checkoutTypeStr?: string
  defectNum?: number | string
  /** Id of the defect in the catalogue, where the field is called `id`. */
  qualityDefectId?: string
  id?: string
}

export interface TimeSlot extends ResultFigures {
  taskSubId: string
  /** Such as "08:00". */
  startTime?: string
  endTime?: string
  /** "1" open, "2" done. */
  subCheckStatus?: string
  subCheckStatusStr?: string
  subCheckoutResult?: string
  subCheckoutResultStr?: string
  subCheckoutTime?: string
  subCheckoutUser?: string
  subCheckoutUserStr?: string
  subProcessSchemeId?: string
  subProcessSchemeIdStr?: string
  fillRemark?: string
  /** "2" if the result was entered as totals. */
  recordType?: string
  approveFileList?: ApproveFile[] | null
  taskSimpleResultVOList?: CountedDefect[] | null
}

/** Fields of a task that hold its items, by the code of the check type. */
export const itemGroups = {
  1: 'exteriorList',
  2: 'materialList',
  3: 'perforList',
  4: 'otherList',
  5: 'sizeList',
} as const

export interface InspectionTask extends ResultFigures {
  id: string
  businessScenario?: number | string
  status?: string
  /** "1" if the result needs no approval. */
  isAudit?: string
  checkoutCode?: string
  checkoutTime?: string
  checkoutUser?: string
  checkoutUserStr?: string
  /** Inspectors assigned to the task. */
  checkoutUserArr?: { userId: string; userName: string }[] | null
  checkoutResult?: string
  processSchemeId?: string
  processSchemeIdStr?: string
  fillRemark?: string
  isSyncTemplate?: string | number | boolean | null
  approveFileList?: ApproveFile[] | null
  taskCheckoutItemJson?: Partial<Record<(typeof itemGroups)[keyof typeof itemGroups], MeasuredItem[] | null>> | null
  taskSimpleResultVOList?: CountedDefect[] | null
  taskCheckoutSubArr?: TimeSlot[] | null
  /** Time slot that is currently due. */
  taskCheckoutSubVO?: TimeSlot | null
  /** Remark of the approval request. */
  submitRemark?: string
  /** Decimal places of the quantities. */
  unitMeasure?: number | string | null
  createTime?: string
  materialCode?: string
  materialCodeStr?: string
  materialSpec?: string
  materialTypeCodeStr?: string
  arrivalBillNo?: string
  omDeliverOrder?: string
  productionWorkNo?: string
  supplierCodeStr?: string
  warehouseName?: string
  workshopCodeStr?: string
  productionLineCodeStr?: string
  processCode?: string
  processCodeStr?: string
  /** Code of the equipment that produced the goods. */
  productionEquip?: string
  productionEquipName?: string
}

/** Check item of a task, with the figures of its samples. */
export interface CheckItem {
  id: string
  taskCheckoutId?: string
  checkDetail?: string
  checkType?: string
  /** "1" if judged by eye, without a measured value. */
  checkNature?: string
  sampleCount?: number
  sampleSucceedNum?: number
  sampleFailedNum?: number
  checkoutResult?: string
  /** Maximum number of decimal places of a value. Unlimited if empty or 0. */
  unitMeasure?: number | string | null
  unitName?: string
  standardValueStart?: number | string | null
  standardValueEnd?: number | string | null
  /** Requirement as text. */
  standard?: string
  /** Target value. */
  standardValue?: number | string | null
  /** Sides of the target value on which the limits lie: "+-", "++" or "--". "≤" or "≥" if there is only one limit. */
  standardValueSymbol?: string | null
  /** Distances of the upper and the lower limit from the target value, comma-separated. */
  standardValueSybol?: string // unconfirmed: whether the service sends it
  checkNatureStr?: string | null
  /** "1" severe, "2" general, "3" slight. */
  defectLevel?: string | null
  checkTool?: string | null
  sampleTypeStr?: string | null
  /** "1" if the item has statistics. */
  isCpk?: string | number | null
  sampleParams?: string | null
  unitCode?: string | null
}

export interface Sample {
  id?: string
  checkoutValue?: number | string | null
  /** "0" not judged, "1" OK, "2" NG. */
  checkoutResult?: string
  checkoutResultStr?: string
  updateUser?: string
  qualityDefectId?: string
  qualityDefectIdStr?: string
}

export interface MeasuredItem extends CheckItem {
  taskItemResultList?: Sample[] | null
}

/** Item as the item entry endpoints send it: some of them use other field names. */
export interface EnteredItem extends MeasuredItem {
  taskItemResultVoList?: EnteredSample[] | null
  spcLsl?: CheckItem['standardValueStart']
  spcUsl?: CheckItem['standardValueEnd']
}
export interface EnteredSample extends Sample {
  measuredValue?: Sample['checkoutValue']
  defectCode?: string | null
  defectName?: string | null
}

/** Task with its items in working order. */
export interface EnteredTask extends InspectionTask {
  checkoutItemList?: EnteredItem[] | null
  /** "1" if the user has hidden the result form for today. */
  dayNoShow?: string | null
  sipList?: SipFile[] | null
}
