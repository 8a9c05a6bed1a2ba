export type Id = number | string
/** As the service writes quantities. */
export type Quantity = number | string | null

/** A work order of the report service. */
export interface WorkOrder {
  id: Id
  orderCode: string
  productCode?: string | null
  productName?: string | null
  productSpec?: string | null
  produceNumber?: Quantity
  /** 1 and 15 not released, 3 finished, 11 offline; with any other one people can report on it. */
  status?: number | string | null
}

/** What somebody can report on a step of an order, at one station. */
export interface ReportRow {
  /** The user's last report on it. */
  fid?: Id | null
  seq?: number | null
  processName: string
  /** The step of this order, not the process in general. */
  processId: Id
  stationName?: string | null
  stationId?: Id | null
  stationCode?: string | null
  workOrderSn?: string | null
  /** 2: a report waits for the group leader. */
  status?: number | string | null
  /** How many reports there were, with the one that waits. */
  operateTimes?: number | string | null
  operateNumberConfirmSum?: Quantity
  lastOperateNumber?: Quantity
  operateMaxNumber?: Quantity
  unqualifiedNumber?: Quantity
  operateUnqualifiedConfirmNumber?: Quantity
  /** What can still be reported. */
  availableConfirmNum?: Quantity
  remark?: string | null
}

/** An order in production at a scanned station. */
export interface StationOrder {
  id: Id
  orderCode: string
  productName?: string | null
  productCode?: string | null
  productSpec?: string | null
  planProduceNumber?: Quantity
  /** The production line. */
  omName?: string | null
  /** "0": nobody has reported on the step before. */
  seqControlFlag?: string | null
  /** Where the work on the next step should be done. */
  assignList?: { processName: string; count: Quantity; stationName: string }[] | null
  list?: ReportRow[] | null
}

export interface Station {
  id: Id
  stationName: string
  stationCode: string
}

/** A step of an order. */
export interface OrderProcess {
  id: Id
  code: string
  name: string
  /** The process in general, as to-dos name it. */
  processId?: Id | null
  confirmNumber?: Quantity
  /** What can still be confirmed. */
  availableConfirmNum?: Quantity
  unqualifiedNumber?: Quantity
  operateTimes?: number | null
  workOrderProcessStations?: Station[] | null
}

/** What somebody has reported on a step, for the group leader to confirm. */
export interface StaffReport {
  /** None yet for whoever the group leader has added. */
  id?: Id | null
  operatorAccount: string
  operatorAccountName?: string | null
  operateNumber?: Quantity
  unqualifiedNumber?: Quantity
  remark?: string | null
  stationCode?: string | null
  stationId?: Id | null
  stationName?: string | null
}

/** A station with what its people have reported. */
export interface StationReports {
  id?: Id | null
  stationCode: string
  stationId?: Id | null
  stationName?: string | null
  operateRecords?: StaffReport[] | null
}

/** A station of the next step, to which the work can be assigned. */
export interface NextStation {
  id: Id
  stationId: Id
  stationCode: string
  stationName: string
  stationPrice?: Quantity
  workOrderProcessId?: Id
  operateRecords?: StaffReport[] | null
}

/** A step on which people wait for the group leader. */
export interface PendingConfirmation {
  orderCode: string
  processId: Id
  productName?: string | null
  processName?: string | null
  /** How many have reported. */
  operateCount?: number | null
  lastmodifytime?: string | null
}

export interface Staff {
  account: string
  realName: string
  department?: string | null
}

/** A confirmed report of the user, with pieces that may have to be repaired. */
export interface ConfirmedReport {
  operateConfirmId: Id
  workOrderProcessId: Id
  orderCode: string
  productName?: string | null
  processName?: string | null
  needNumber?: Quantity
  confirmNumber?: Quantity
  unqualifiedNumber?: Quantity
}

/** What became of bad pieces. 1: repaired on the line, which is paid. 2: by maintenance, which is not. */
export interface Repair {
  operateType: number | string
  operateCount: Quantity
  operateComment?: string | null
}

/** How long somebody worked. */
export interface Hours {
  id?: Id | null
  userAccount: string
  userName?: string | null
  timeDuration?: Quantity
}

/** A workshop with its lines. */
export interface WorkshopLines {
  workshopCode: string
  workshopDesc: string
  factoryId: Id
  lineList?: { plCode: string; plDesc: string; primaryCode: Id }[] | null
}

/** People of one line who share the wages of a day. */
export interface WageGroup {
  id: Id
  groupName: string
  productLineName?: string | null
  /** How many they are: one list says it in this way, another one in that. */
  userCount?: number | null
  staffCount?: number | null
  creatortime?: string | null
  timeDay?: string | null
}

/** How much somebody gets of what the group has earned. */
export interface WageCoefficient {
  id: Id
  userName?: string | null
  wageCoefficient?: Quantity
  /** 2: his wage is computed first. */
  type?: number | string | null
}

export interface WageGroupForm {
  id?: Id
  groupName: string
  timeDay: string
  productLineId?: Id | null
  productLineName?: string | null
  /** 2: it is settled, and nothing of it can be changed. */
  isUpdate?: number | string | null
  wageDurationRecordListVOS?: Hours[] | null
}

/** What a wage group has put into stock. */
export interface GroupReceipt {
  id?: Id | null
  productCode: string
  productName?: string | null
  receiptQuantity?: Quantity
}

export interface Product {
  itemCode: string
  itemName?: string | null
  itemSpec?: string | null
}

/** How far a step has come, and who has done it. */
export type ProgressStep = OrderProcess & { stationRecords?: StationReports[] | null }

/** What somebody has done on a day. */
export interface DayWork {
  processName: string
  stationName?: string | null
  operateNumberConfirm?: Quantity
}

/** A worker's figures of some days, or the figures of one day. */
export interface WorkFigures {
  operatorName?: string | null
  date?: string | null
  numCounting?: Quantity
  salary?: Quantity
}
