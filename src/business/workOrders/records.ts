/** Quantities come as numbers, and are texts once somebody has typed them. */
export type Quantity = number | string

/** "1": on. */
export type Switch = string | null

/** What a small factory is to make. */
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
  /** Good pieces reported so far, and how many are wanted. */
  confirmNumber?: Quantity
  productionNumber?: Quantity
  /** 0.5: half of it. */
  completePercent?: number | string | null
  /** "正常", or how late it is. */
  delayContent?: string
  workOrderRemark?: string
  orderRemark?: string
  /** Services name the pictures in one of three ways: as files of the portal, as one such file, or by address. */
  filelist?: NamedPicture[] | null
  thumbnailUrl?: string
  thumbnailUrlForApp?: string
  imgUrl?: string
  // What a single order also says.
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
  /** How it is packed, in arvelin. */
  packingMethodVo?: PackingMethod | null
  // unconfirmed: how the product is counted, which arvelin's reports need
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

/** A step of an order, on which somebody reports. */
export interface WorkOrderProcess {
  /** The steps of an order are known by either. */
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
  /** Whatever is set but "1": the step before has to be reported first. The number 0 is nothing. */
  seqControlFlag?: number | string | null
  /** "待审批" or "已审批". */
  accountStatus?: string
}

export interface Workshop {
  workshopCode: string
  workshopDesc: string
}

/** A workshop with its lines, as the service calls them. */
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

/** What a worker got of a report's good pieces. */
export interface ReportShare {
  repWorkName?: string
  processName?: string
  createTime?: string
  repNumShare?: Quantity
}

/** One report on a step. */
export interface ProcessReport {
  id: number | string
  processName?: string
  // unconfirmed: the step, where two of an order have the same name
  orderProcessId?: number | string
  operateTime?: string
  /** Who reported, as text. */
  repWorkContent?: string
  /** "已报工": it waits to be approved. */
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
  // unconfirmed
  pieceWage?: Quantity
}

/** Which reports are looked up: all of an order, or those of one step. */
export interface ReportsAsked {
  orderCode: string
  orderProcessId?: number | string
  processCode?: string
}

/** A report as its writer and his manager look back at it. */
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

/** Material that is asked for an order, or finished goods that are to go into stock. */
export interface StockRequest {
  stockInNo?: string
  stockOutNo?: string
  statusName?: string
  /** In percent. */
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

// What a report is filled in with.

/** A unit in which a product is counted. */
export interface ReportUnit {
  unitName: string
  unitCode: string
  /** "1": the main one. */
  unitType: string | number
  /** How many of it are in a main one. */
  coefficient?: Quantity | null
}

export interface ReportingUser {
  realName: string
  account: string
}

/** What is paid for a piece, and for an hour. */
export interface WageInfo {
  piece?: Quantity | null
  time?: Quantity | null
}

/** What somebody reports of a step. */
export interface WorkOrderReport {
  /** "1" by time, "2" by the piece. */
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
  /** In the main unit. */
  repNum: Quantity
  unqualifiedNum: Quantity
  repStartTime: string
  repEndTime: string
  repWorkName: string
  repWorkAccount: string
  badRecordList: { badCauses: string; unqualifiedNum: Quantity; supUnqualifiedNum: Quantity }[]
  coefficient?: Quantity | null
  multiplayerReqUnit?: string
  /** As typed in an auxiliary unit, else "0". */
  supRepNum: Quantity
  supUnqualifiedNum: Quantity
}

/** One of several who share a report. */
export interface MultiplayerWorker {
  index: number
  multiplayerRepWorkAccount: string
  multiplayerRepWorkName: string
  /** What his piece counts for in the wage. */
  wageCoefficient: Quantity
  /** How many good pieces are his, in the unit of the report. */
  workTime: Quantity
  supRepNum: Quantity
  supUnqualifiedNum: Quantity
  /** The same in the main unit. */
  repNum: Quantity
  unqualifiedNum: Quantity
  coefficient?: Quantity | null
  multiplayerRepUnit?: string
  multiplayerRepUnitCode?: string
  salary: number
}

export interface ReportOfSeveral extends WorkOrderReport {
  multiplayerFlag: '0' | '1'
  /** "2": how much is whose was entered. */
  allocationType: '' | '2'
  multiplayerRepWorkDTOS: MultiplayerWorker[]
}

/** What people have earned. */
export interface StaffWage {
  repWorkName?: string
  repNum?: Quantity
  pieceWage?: Quantity
}

// How far a sales order has come.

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
  // unconfirmed
  omQuantity?: Quantity
}
