import type { StoredFile } from '@/api/transfer'
import type { LevelCounts } from './kinds'

/** A file of a result. `fileType`: "1" picture, "2" video, "3" document. */
export type ApproveFile = StoredFile & { filePath: string; fileType?: string }

/** A drawing or an instruction. `fileType`: "1" picture, "2" video, "3" document. */
export interface SipFile {
  fileName?: string
  /** Its whole address. */
  filePath: string
  fileType?: string
}

/** What a check found, in samples or as totals. */
export interface ResultFigures extends LevelCounts {
  batchNum?: number | string | null
  sampleNum?: number | string | null
  sampleNonconformityNum?: number | string | null
  /** Items that are not inspected yet. */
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
  /** "1" under way, "2" to inspect, "3" to claim, "4" done, "5" handed in. */
  status?: string
  approvalStatus?: string
  checkoutResult?: string
  dataSourceStr?: string
  isUrgent?: boolean | string
  /** Addresses with commas between them. */
  imgUrl?: string
}

/** A defect that was counted without samples. */
export interface CountedDefect {
  defectCode: string
  defectName: string
  /** "1" severe, "2" general, "3" slight. */
  defectLevel: string
  defectLevelStr?: string
  checkoutTypeStr?: string
  defectNum?: number | string
  /** Of the defect in the catalogue; there it is called `id`. */
  qualityDefectId?: string
  id?: string
}

export interface TimeSlot extends ResultFigures {
  taskSubId: string
  /** "08:00" */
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
  /** "2": entered as totals. */
  recordType?: string
  approveFileList?: ApproveFile[] | null
  taskSimpleResultVOList?: CountedDefect[] | null
}

/** The groups in which the items of a task come, by the code of what is checked. */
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
  /** "1": handed in without approval. */
  isAudit?: string
  checkoutCode?: string
  checkoutTime?: string
  checkoutUser?: string
  checkoutUserStr?: string
  /** The task's inspectors. */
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
  /** The time slot that is due. */
  taskCheckoutSubVO?: TimeSlot | null
  /** The remark that was sent along for the approval. */
  submitRemark?: string
  /** Decimal places of its quantities. */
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
  /** The code of the equipment that made the goods. */
  productionEquip?: string
  productionEquipName?: string
}

/** One thing that is checked, with its figures. */
export interface CheckItem {
  id: string
  taskCheckoutId?: string
  checkDetail?: string
  checkType?: string
  /** "1": judged by eye, without a value. */
  checkNature?: string
  sampleCount?: number
  sampleSucceedNum?: number
  sampleFailedNum?: number
  checkoutResult?: string
  /** The most decimal places of a value; none or 0: any. */
  unitMeasure?: number | string | null
  unitName?: string
  standardValueStart?: number | string | null
  standardValueEnd?: number | string | null
  /** What is asked for, in words. */
  standard?: string
  /** The value that is aimed at. */
  standardValue?: number | string | null
  /** On which sides of it the limits lie: "+-", "++", "--"; "≤" or "≥" where there is only one. */
  standardValueSymbol?: string | null
  /** How far the limits are from it, with a comma between them. */
  standardValueSybol?: string // unconfirmed
  checkNatureStr?: string | null
  /** "1" severe, "2" general, "3" slight. */
  defectLevel?: string | null
  checkTool?: string | null
  sampleTypeStr?: string | null
  /** "1": its values can be analysed. */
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

/** An item as the services of item entry give it: some of them under other names. */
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

/** A task with its items in the order in which they are worked through. */
export interface EnteredTask extends InspectionTask {
  checkoutItemList?: EnteredItem[] | null
  /** "1": the user does not want to see the result form any more today. */
  dayNoShow?: string | null
  sipList?: SipFile[] | null
}
