import type {
  NamedPicture,
  Quantity,
  ReportingUser,
  ReportOfSeveral,
  Switch,
  WorkOrderProcess,
} from '@/business/workOrders/records'

// Values of `workOrderType` for reports without a work order: on a product, or on the line of a sales order.
export const ofProduct = 2
export const ofSalesLine = 3

/** A product, as a list or a scan names it. */
export interface Item {
  itemCode: string
  itemName?: string
  itemSpec?: string
}

/** A product that can be chosen. */
export interface ListedItem extends Item {
  // unconfirmed: that this list contains `itemTypeName` and `filelist`
  itemTypeName?: string
  filelist?: NamedPicture[] | null
}

/** Subject of a report without a work order: a product, or the line of a sales order. */
export interface ReportedItem extends Item {
  omOrder?: string
  omProductindex?: number | string
}

export interface SalesLine {
  omOrder: string
  omProductindex: number | string
  omProductname?: string
  /** The code of the product. */
  omProductmodel: string
  omQuantity?: Quantity
}

/** A second unit of a product, such as rolls beside metres. */
export interface SecondUnit {
  unitName: string
  unitCode: string
  /** Number of these units in one main unit of the product. */
  coefficient?: Quantity | null
  /** "1": selected by default. */
  defaultUnit?: Switch | number
  /** "1": the coefficient cannot be changed. */
  fixedUnit?: Switch | number
}

export interface ProductUnits {
  auxiliaryUnitList?: SecondUnit[] | null
  /** "1": quantities are also given in a second unit. */
  enableFzUnit?: Switch | number
}

/** How a product is made, step by step, and how it is counted. */
export interface ProductRouting {
  routingCode: string
  basicInfo?: ProductUnits | null
  itemCategorysCode?: string
  itemCategorysName?: string
  /** Fixed workshop and production line of the product, if it has any. */
  workShopCode?: string | null
  workShopName?: string | null
  productLineCode?: string | null
  productLineName?: string | null
  /** Steps in the order of the work. They belong to no work order, so they have no `orderCode`. */
  processList?: WorkOrderProcess[] | null
}

export interface ProductLine {
  productLineCode: string
  productLineName: string
}

/** Another step of the product, whose worker is also paid for a report. */
export interface RelatedProcess {
  opCode: string
  opDesc: string
}
export interface RelatedWorker extends ReportingUser {
  id: number | string
}

/** A property that is entered for each batch of a product. */
export interface ProductProperty {
  projectCode: string
  projectName: string
  /** "1" a text, "2" a number. */
  projectType?: number | string | null
  /** 0: required. */
  emptyMark?: number | string | null
  /** 1: one of the values in `enumStr`, which are joined by ",". */
  enumMark?: number | string | null
  enumStr?: string | null
}

export interface Device {
  label: string
  value: string
}

/** A worker who can be credited with the good pieces of a step. Further fields of the service are sent back to it. */
export interface AllocationWorker {
  repWorkName: string
  repWorkAccount?: string
}
export interface AllocationProcessRecord {
  processName: string
  processCode?: string
  processId?: number | string
  id?: number | string
  userListToShow?: AllocationWorker[] | null
}
/** A step with the worker who is credited with its good pieces, if there is one. */
export type AllocatedProcess = AllocationProcessRecord & { userList: AllocationWorker[] }

/** Fields of a report that only this edition has. */
export interface ReportExtras {
  /** Good and rejected quantity in the second unit. */
  auxiliary_rep_num?: Quantity
  auxiliary_unqualified_num?: Quantity
  secUnitName?: string
  secUnitCode?: string
  /** Spelt as the service reads it. */
  cofficient?: Quantity | null
  /** Grams, with two decimals. */
  grammage?: string
  productPropertyList: { projectCode: string; projectName: string; projectValue: string }[]
}

/** Extra fields of a report on a work order, which can also allocate the good pieces. */
export type OrderExtras = ReportExtras & { allocationData: AllocatedProcess[] }

/** A report without a work order. `orderCode` is that of the step, if it has one. */
export type NoOrderReport = Omit<ReportOfSeveral, 'orderCode'> &
  ReportExtras & {
    orderCode?: string
    workOrderType: number
    itemCode: string
    omOrder?: string
    omProductindex?: number | string
    routingCode: string
    itemCategorysCode?: string
    itemCategorysName?: string
    /** Quantity of scrap with four decimals, or empty. */
    waste: string
    workShopCode: string
    workShopName: string
    productLineCode: string
    productLineName: string
    productDevice: string
    productDeviceCode: string
    relatedProcessCode: string
    relatedProcessName: string
    relatedAccount: string
    relatedAccountName: string
    relatedUserId: number | string
    relatedPiecePrice: Quantity
    createTime: string
    /** A single entry for all steps whose good pieces are allocated. Empty if there are none. */
    allocationData: { workOderProcessList: AllocatedQuantity[] }[]
  }

export interface AllocatedQuantity {
  processCode: string
  processName: string
  repWorkAccount: string
  repWorkName: string
  allocatedQty: Quantity
  allocationQuantity: Quantity
}

/** Query for the reports on one step without a work order. */
export interface NoOrderReportQuery {
  workOrderType: number
  itemCode: string
  omProductindex?: number | string
  processCode: string
}
