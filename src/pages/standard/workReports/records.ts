export type Id = number | string
/** A quantity as the service writes it, such as "12.000000". */
export type Quantity = number | string | null

/** A work order of the report service. */
export interface WorkOrder {
  id: Id
  orderCode: string
  productCode?: string | null
  productName?: string | null
  productSpec?: string | null
  produceNumber?: Quantity
  /** 1 and 15: not released, 3: finished, 11: offline. Work can be reported in any other status. */
  status?: number | string | null
}

/** A step of an order at one station, on which the user can report work. */
export interface ReportRow {
  /** Id of the user's last report on the step. */
  fid?: Id | null
  seq?: number | null
  processName: string
  /** Id of the step of this order, not of the general process. */
  processId: Id
  stationName?: string | null
  stationId?: Id | null
  stationCode?: string | null
  workOrderSn?: string | null
  /** 2: a report waits for the group leader. */
  status?: number | string | null
  /** Number of reports, including a pending one. */
  operateTimes?: number | string | null
  operateNumberConfirmSum?: Quantity
  lastOperateNumber?: Quantity
  operateMaxNumber?: Quantity
  unqualifiedNumber?: Quantity
  operateUnqualifiedConfirmNumber?: Quantity
  /** Quantity that can still be reported. */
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
  /** Name of the production line. */
  omName?: string | null
  /** "0" if no work has been reported on the previous step. */
  seqControlFlag?: string | null
  /** Suggested stations for the next step, with the quantities. */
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
  /** Id of the general process, as in to-dos. */
  processId?: Id | null
  confirmNumber?: Quantity
  /** Quantity that can still be confirmed. */
  availableConfirmNum?: Quantity
  unqualifiedNumber?: Quantity
  operateTimes?: number | null
  workOrderProcessStations?: Station[] | null
}

/** Report of a worker on a step, to be confirmed by the group leader. */
export interface StaffReport {
  /** Missing if the group leader has added the worker. */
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

/** A station with the reports of its workers. */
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

/** A step with reports that wait for the group leader. */
export interface PendingConfirmation {
  orderCode: string
  processId: Id
  productName?: string | null
  processName?: string | null
  /** Number of people who have reported. */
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

/** Repair of bad pieces. `operateType` 1: on the line, which is paid; 2: by maintenance, which is not. */
export interface Repair {
  operateType: number | string
  operateCount: Quantity
  operateComment?: string | null
}

/** Working hours of a person. */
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
  /** Number of members. Some lists send it as `staffCount`. */
  userCount?: number | null
  staffCount?: number | null
  creatortime?: string | null
  timeDay?: string | null
}

/** Share of a member in the wages of the group. */
export interface WageCoefficient {
  id: Id
  userName?: string | null
  wageCoefficient?: Quantity
  /** 2 if the wage of this member is calculated first. */
  type?: number | string | null
}

export interface WageGroupForm {
  id?: Id
  groupName: string
  timeDay: string
  productLineId?: Id | null
  productLineName?: string | null
  /** 2 if the wages are settled, which makes the group read-only. */
  isUpdate?: number | string | null
  wageDurationRecordListVOS?: Hours[] | null
}

/** A product that a wage group has put into stock. */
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

/** A step with its progress, and with the reports at its stations. */
export type ProgressStep = OrderProcess & { stationRecords?: StationReports[] | null }

/** Output of the user on one day, by process and station. */
export interface DayWork {
  processName: string
  stationName?: string | null
  operateNumberConfirm?: Quantity
}

/** Output and wages of a worker in a period, or of one day. */
export interface WorkFigures {
  operatorName?: string | null
  date?: string | null
  numCounting?: Quantity
  salary?: Quantity
}
