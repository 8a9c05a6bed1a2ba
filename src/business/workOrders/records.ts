/** A quantity: a number from the service, or a string once the user has typed it. */
export type Quantity = number | string

/** A setting of the tenant. "1": on. */
export type Switch = string | null

/** A work order of a small factory. */
export interface WorkOrder {
  orderCode: string
  /** See `workOrderStatuses`. */
  orderStatus?: number | string
  orderStatusCn?: string
  planStartTime?: string
  planEndTime?: string
  productCode?: string
  productName?: string
  productSpec?: string
  /** Number of good pieces reported so far, and number of pieces to produce. */
  confirmNumber?: Quantity
  productionNumber?: Quantity
  /** A fraction: 0.5 is 50 %. */
  completePercent?: number | string | null
  /** "正常" if the order is on time, else the delay. */
  delayContent?: string
  workOrderRemark?: string
  orderRemark?: string
  /** Pictures. Services send either several files of the portal, a single file of the portal, or an address. */
  filelist?: NamedPicture[] | null
  thumbnailUrl?: string
  thumbnailUrlForApp?: string
  imgUrl?: string
  // Additional fields of a single order.
  processList?: WorkOrderProcess[] | null
  salesOrder?: string | number
  workShopCode?: string
  workShopName?: string
  productionUnitName?: string
  productLineName?: string
  pickingStatusCn?: string
  inventoryStatusCn?: string
  stockInQuantity?: Quantity
  redundantNumber?: Quantity | null
  firstCheck?: boolean | string | null
  firstCheckTime?: string
  firstCheckResult?: boolean | null
  /** Packing method, in arvelin. */
  packingMethodVo?: PackingMethod | null
  // unconfirmed: the field with the units of the product, which the reports of arvelin need
  basicInfo?: object | null
}

// unconfirmed: all fields
export interface PackingMethod {
  packingMethodName?: string
  packingRemark?: string
  fileList?: NamedPicture[] | null
}

export interface NamedPicture {
  thumbnailUrlForApp?: string
}

export interface ProcessStation {
  stationId?: number | string
  stationCode: string
  stationName?: string
}

/** A step of a work order. */
export interface WorkOrderProcess {
  /** Id of the step, which services send as `processId` or as `id`. */
  processId?: number | string
  id?: number | string
  processCode: string
  processName: string
  orderCode: string
  productCode?: string
  workShopCode?: string
  stationList?: ProcessStation[] | null
  processPercent?: number | string | null
  completePercent?: number | string | null
  needNumber?: Quantity
  productNumber?: Quantity
  confirmNumber?: Quantity
  unqualifiedNumber?: Quantity
  toDoNumber?: Quantity | null
  availableNumber?: Quantity | null
  /** If this is set to anything but "1" and the number 0, the previous step has to be reported first. See `isBlocked`. */
  seqControlFlag?: number | string | null
  /** Approval of the reports on the step: "待审批" or "已审批". */
  accountStatus?: string
}

export interface Workshop {
  workshopCode: string
  workshopDesc: string
}

/** A workshop with its lines, or a line. */
export interface WorkCell extends Workshop {
  factoryId?: number | string
  lineList?: WorkCell[] | null
}

export interface OrderInspection {
  checkCode: string
  checkType?: number | string
  createdTime?: string
  result?: string | null
}

interface ReasonCount {
  reason: string
  number: Quantity
}

/** Share of a worker in the good pieces of a report. */
export interface ReportShare {
  repWorkName?: string
  processName?: string
  createTime?: string
  repNumShare?: Quantity
}

/** A report on a step. */
export interface ProcessReport {
  id: number | string
  processName?: string
  // unconfirmed: the field with the id of the step, which is needed if an order has two steps with the same name
  orderProcessId?: number | string
  operateTime?: string
  /** Name of the reporter. */
  repWorkContent?: string
  /** "已报工": waits for approval. */
  recordStatusName?: string
  recordStatus?: number | string
  userPermissionFlag?: boolean
  controlFlag?: boolean
  number?: Quantity
  repNum?: Quantity
  unqualifiedNum?: Quantity
  badContentMatchingNum?: ReasonCount[] | null
  workingHours?: Quantity
  shareList?: ReportShare[] | null
  // unconfirmed: the field with the wage
  pieceWage?: Quantity
}

/** Query for the reports on an order, or on one of its steps. */
export interface OrderReportQuery {
  orderCode: string
  orderProcessId?: number | string
  processCode?: string
}

/** A report in the lists of the user's own reports and approvals. */
export interface OwnReport {
  processName?: string
  /** Empty for work on a product without an order. */
  orderCode: string
  recordStatus?: number | string
  pieceWage?: Quantity
  totalNum?: Quantity
  repNum?: Quantity
  unqualifiedNum?: Quantity
  piecePrice?: Quantity
  badCauses?: string
  createdTime?: string
  repWorkName?: string
  repConfirmName?: string
}

export interface ReportTotals {
  repNumTotal?: Quantity
  repWageTotal?: Quantity
}

/** A request to the warehouse, for material or for storing finished goods. */
export interface StockRequest {
  stockInNo?: string
  stockOutNo?: string
  statusName?: string
  /** Progress in percent. */
  rate?: number | string
  assignedQuantity?: Quantity
  stockQuantity?: Quantity
  factoryName?: string
  warehouseName?: string
  shelfAreaName?: string
  shelfName?: string
  orderCode?: string
  materialNo?: string
  materialName?: string
  materialSpec?: string
  detailLst?: StockRequestLine[] | null
}

export interface StockRequestLine {
  materialNo?: string
  materialName?: string
  materialSpec?: string
  unitName?: string
  qrStatus?: string
  stockQuantity?: Quantity
  assignedQuantity?: Quantity
  batchNo?: string
  factoryName?: string
  warehouseName?: string
  shelfAreaName?: string
  shelfName?: string
  orderCode?: string
  orderLine?: number | string
}

// Data for the report form.

/** A unit of a product. */
export interface ReportUnit {
  unitName: string
  unitCode: string
  /** "1": main unit. */
  unitType: string | number
  /** How many of this unit are in one main unit. */
  coefficient?: Quantity | null
}

export interface ReportingUser {
  realName: string
  account: string
}

/** Prices for a piece and for an hour of work. */
export interface WageInfo {
  piece?: Quantity | null
  time?: Quantity | null
}

/** Request body of a report on a step. */
export interface WorkOrderReport {
  /** "1": paid by time. "2": paid by the piece. */
  repType: '1' | '2' | null
  orderProcessId?: number | string
  orderCode: string
  processCode: string
  processName: string
  orderStationId: number | string
  stationCode: string
  stationName: string
  piecePrice: number
  pieceWage: number
  /** Good and bad pieces, in the main unit. */
  repNum: Quantity
  unqualifiedNum: Quantity
  repStartTime: string
  repEndTime: string
  repWorkName: string
  repWorkAccount: string
  badRecordList: { badCauses: string; unqualifiedNum: Quantity; supUnqualifiedNum: Quantity }[]
  coefficient?: Quantity | null
  multiplayerReqUnit?: string
  /** Good and bad pieces in the auxiliary unit in which they were typed, else "0". */
  supRepNum: Quantity
  supUnqualifiedNum: Quantity
}

/** A worker who shares a report with others. */
export interface MultiplayerWorker {
  index: number
  multiplayerRepWorkAccount: string
  multiplayerRepWorkName: string
  /** Weight of the worker's pieces in the wage. */
  wageCoefficient: Quantity
  /** Good pieces of the worker, in the unit of the report. */
  workTime: Quantity
  supRepNum: Quantity
  supUnqualifiedNum: Quantity
  /** Good and bad pieces of the worker, in the main unit. */
  repNum: Quantity
  unqualifiedNum: Quantity
  coefficient?: Quantity | null
  multiplayerRepUnit?: string
  multiplayerRepUnitCode?: string
  salary: number
}

export interface ReportOfSeveral extends WorkOrderReport {
  multiplayerFlag: '0' | '1'
  /** "2": the shares of the workers were entered. */
  allocationType: '' | '2'
  multiplayerRepWorkDTOS: MultiplayerWorker[]
}

/** Wage of a worker. */
export interface StaffWage {
  repWorkName?: string
  repNum?: Quantity
  pieceWage?: Quantity
}

// Progress of sales orders.

export interface SalesOrder {
  omOrder: string
  omStateCn?: string
  productQuantity?: Quantity
  omStockoutAll?: Quantity
  omDeliverQuantity?: Quantity
  createdByName?: string
  omContracttime?: string
  /** "正常" or "逾期". */
  overDueSituationcn?: string
}

export interface SalesOrderLine {
  omProductindex: number | string
  omProductname?: string
  omProductmodel?: string
  omStateCn?: string
  orderDeliverStateName?: string
  imgUrlForApp?: string
  completePercent?: number | string | null
  // unconfirmed: the field with the quantity
  omQuantity?: Quantity
}
