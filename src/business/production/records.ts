import type { FeedingLine } from '@/api/production'
import type { BatchProperty } from '@/components/batches/properties'

/** A quantity: a number from the service, a string once the user has typed it. */
export type Quantity = number | string | null

export interface Device {
  id: string
  itemCode: string
  itemName?: string
  itemStatusName?: string
}

export interface Mould {
  id: string
  moldNo: string
  moldCode?: string
  moldName?: string
  statusStr?: string
}

/** Ways to feed material to a task. */
export type FeedingMode = 'recordInputMaterial' | 'processInputMaterial' | 'bomInputMaterial'
/** What a report is about: the fed material, the output of the process, or the product of the work order. */
export type ReportMode = 'materialStockIn' | 'processStockIn' | 'workOrderStockIn'
export type TrialMode = 'trialWorkOrderStockIn' | 'trialProcessStockIn'

/** Settings of a process. "1" is on; a missing switch is off. */
export interface ProcessSystem extends Partial<Record<FeedingMode | ReportMode | TrialMode, string>> {
  /** "0": a task must be fed before it can be reported. */
  noFeeding?: string
  /** "1": products pass a full inspection before they go into stock. */
  isCheck?: string
  /** "1": the device is selected in the report. */
  selectDevice?: string
  operatingMode?: string
  /** Quantity that the mould shots determine: "0" none, "1" the main one, "2" the auxiliary one. */
  repMode?: string
  /** Quantity that the pallets determine, with the same values as `repMode`. */
  repPallets?: string
  /** "1": the mould shots are read from a counter. */
  hasReportModule?: string
  // unconfirmed: the name of the field `confirmFeeding`.
  /** "1": scanned batches are collected and fed with one request. */
  confirmFeeding?: string
  /** "1": a report can consume a batch that is scanned in its form. */
  feedReportControl?: string
  /**
   * "3": selecting the first auxiliary unit takes its own coefficient, instead of that of the product. "2": only in reports about
   * fed material.
   */
  reportCoefficient?: string
}

export interface ProcessSetting {
  /** "0": no more can be fed than planned. */
  overPlan?: string
  /** Source of the batch numbers of products: "0" free, "1" the fed batch with a serial number, "2" the batch type. */
  batchNoSourceType?: string
}

/** Material fed to a task, with one list for each way of feeding. */
export interface FeedingDetail {
  /** "1": the task only records what is fed, without a plan. */
  orderFlag?: string
  readyFlag?: string
  /** "1": the task must be fed in the way of `inputMaterialType`. */
  inputMaterialControl?: string
  inputMaterialType?: string
  /** Name of `inputMaterialType`. The service does not send it, but expects it in requests. */
  inputMaterialTypeName?: string
  /** Way in which the task was fed so far; it cannot change any more. Empty if nothing was fed yet. */
  inputType?: FeedingMode | ''
  workShopCode?: string
  productionOrderCode?: string
  recordDetailList?: FeedingLine[] | null
  detailList?: FeedingLine[] | null
  bomDetailList?: FeedingLine[] | null
}

/** Product of a task. `totalNum`: quantity still to be reported. */
export interface TaskProduct {
  matCode: string
  matName?: string
  matSpec?: string
  unitCode?: string
  unitName?: string
  unitUsage?: Quantity
  /** Production batch. */
  batchNo?: string
  /** Warehouse for the product. */
  sgCode?: string
  sgName?: string
  totalNum?: Quantity
  /** Line of the sales order for which the product is made. */
  orderLine?: string
  coefficient?: Quantity
}

export type TaskProducts = Partial<Record<ReportMode, TaskProduct[] | null>> & {
  /** Only quondel: the product of each work step. */
  workStepInfo?: (TaskProduct & { workStepId: string; workStepType?: string; workStepName?: string })[] | null
}

/** Warehouse for reported products. */
export interface Storage {
  sgCode: string
  sgName?: string
  /** "sample" for samples, "unqualified" for rejects. */
  sgType?: string
}

export interface MaterialUnit {
  unitCode?: string
  unitName?: string
  /** Number of these units in one main unit. */
  coefficient?: Quantity
  /** "1": the coefficient is fixed, so that either quantity follows from the other. */
  fixedUnit?: string
}

/** Worker who can report a task. */
export interface Worker {
  employeeNo: string
  name: string
}

/** Reported quantity of a product in one quality class. */
export interface ReportedLine {
  batchNo: string
  productCode: string
  productName: string
  productSpec: string
  /** "良品", "不良", "降级" or a quality class of the process. Null before the inspection. */
  itemType: string | null
  mainQuantity: Quantity
  mainQuantityCode: string
  mainQuantityName: string
  secondQuantity: Quantity
  secondQuantityName: string
  coefficient: Quantity
  pushWarehouse: string
  pushWarehouseCode: string
  batchType: string
  proBatchNo: string
  unitUsage?: Quantity
  deviceCode: string
  deviceName: string
  fixedUnit?: string
  batchPropertyList?: BatchProperty[]
}

/** Batch that a report has put into stock or sent to a full inspection, as printed on its label. */
export interface ReportedBatch {
  id: string
  recordId?: string
  /** Quality class. */
  typeName?: string
  batchNo?: string
  productName?: string
  productCode?: string
  proBatchNo?: string
  mainCount?: Quantity
  mainUnitName?: string
  secondCount?: Quantity
  secondUnitName?: string
  processCode?: string
  /** Id of the full inspection. */
  allTaskId?: string
}

/** Summary of one product in a report. */
export interface ReportedMaterial {
  productCode: string
  productName: string
  productSpec?: string
  /** Reported quantity, and quantity left to report afterwards. */
  num1: number
  num2: number
  orderLine?: string
  proBatchNo?: string
}
