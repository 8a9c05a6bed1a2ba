import type { FeedingLine } from '@/api/production'
import type { BatchProperty } from '@/components/batches/properties'

/** Quantities come as numbers, and are texts once somebody has typed them. */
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

/** How a task may be fed. */
export type FeedingMode = 'recordInputMaterial' | 'processInputMaterial' | 'bomInputMaterial'
/** What may be reported of a task. */
export type ReportMode = 'materialStockIn' | 'processStockIn' | 'workOrderStockIn'
export type TrialMode = 'trialWorkOrderStockIn' | 'trialProcessStockIn'

/** How a process is worked with: "1" is on, and a switch that is missing is off. */
export interface ProcessSystem extends Partial<Record<FeedingMode | ReportMode | TrialMode, string>> {
  /** "0": a task has to be fed before it is reported. */
  noFeeding?: string
  /** "1": what was made is inspected in full before it goes into stock. */
  isCheck?: string
  /** "1": a report names its device. */
  selectDevice?: string
  operatingMode?: string
  /** What moulds count: "0" nothing, "1" the main quantity, "2" the auxiliary one. */
  repMode?: string
  /** What pallets count, likewise. */
  repPallets?: string
  /** "1": moulds are read off a counter. */
  hasReportModule?: string
  // What follows is unconfirmed.
  /** "1": scanned batches are collected, and fed together. */
  confirmFeeding?: string
  /** "1": a batch that is scanned with a report is used up by it. */
  feedReportControl?: string
  /** "3": another auxiliary unit brings its own coefficient; "2": only for what was fed. */
  reportCoefficient?: string
}

export interface ProcessSetting {
  /** "0": nothing is fed beyond the plan. */
  overPlan?: string
  /** Which batches a report may name: "0" any, "1" a numbered one, "2" those of a type. */
  batchNoSourceType?: string
}

/** What a task is fed with: by the plan of its process, by that of its order, or as it comes. */
export interface FeedingDetail {
  /** "1": the task only records what it is fed. */
  orderFlag?: string
  readyFlag?: string
  /** "1": `inputMaterialType` says how it is fed. */
  inputMaterialControl?: string
  inputMaterialType?: string
  /** The name of that. The service does not send it, and wants it back. */
  inputMaterialTypeName?: string
  /** How it was fed already, and so goes on. */
  inputType?: FeedingMode | ''
  workShopCode?: string
  productionOrderCode?: string
  recordDetailList?: FeedingLine[] | null
  detailList?: FeedingLine[] | null
  bomDetailList?: FeedingLine[] | null
}

/** A product that a task makes, and how many are still to be reported. */
export interface TaskProduct {
  matCode: string
  matName?: string
  matSpec?: string
  unitCode?: string
  unitName?: string
  unitUsage?: Quantity
  /** Its production batch. */
  batchNo?: string
  /** Where it goes. */
  sgCode?: string
  sgName?: string
  totalNum?: Quantity
  /** The line of the sales order for which it is made. */
  orderLine?: string
  coefficient?: Quantity
}

export type TaskProducts = Partial<Record<ReportMode, TaskProduct[] | null>> & {
  /** Quondel: what each step of the work makes. */
  workStepInfo?: (TaskProduct & { workStepId: string; workStepType?: string; workStepName?: string })[] | null
}

/** A warehouse for what was made. */
export interface Storage {
  sgCode: string
  sgName?: string
  /** "sample", or "unqualified" for rejects. */
  sgType?: string
}

export interface MaterialUnit {
  unitCode?: string
  unitName?: string
  /** How many of it are in one main unit. */
  coefficient?: Quantity
  /** "1": its quantity decides about the main one. */
  fixedUnit?: string
}

/** Somebody who reports, as the task's workshop knows him. */
export interface Worker {
  employeeNo: string
  name: string
}

/** What was made of a product in one class of quality. */
export interface ReportedLine {
  batchNo: string
  productCode: string
  productName: string
  productSpec: string
  /** "良品", "不良", "降级" or a class of the process; nothing before it is inspected. */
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

/** What a report has put into stock, or sent to inspection. Its label says so. */
export interface ReportedBatch {
  id: string
  recordId?: string
  /** Its class of quality. */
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
  /** Its full inspection. */
  allTaskId?: string
}

/** What a report was about, product by product. */
export interface ReportedMaterial {
  productCode: string
  productName: string
  productSpec?: string
  /** How many were reported, and how many were left then. */
  num1: number
  num2: number
  orderLine?: string
  proBatchNo?: string
}
