import type {
  NamedPicture,
  Quantity,
  ReportingUser,
  ReportOfSeveral,
  Switch,
  WorkOrderProcess,
} from '@/business/workOrders/records'

// Without a work order, somebody reports on a product or on the line of a sales order.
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
  // unconfirmed: both, for this list
  itemTypeName?: string
  filelist?: NamedPicture[] | null
}

/** What somebody reports on without a work order: a product, or the line of a sales order. */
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

/** A unit in which a product is counted beside that of the report, such as rolls beside metres. */
export interface SecondUnit {
  unitName: string
  unitCode: string
  /** How many of it are in one of the product's main unit. */
  coefficient?: Quantity | null
  /** "1": chosen at first. */
  defaultUnit?: Switch | number
  /** "1": its coefficient stays as it is. */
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
  /** The only places where it is made, if they are fixed. */
  workShopCode?: string | null
  workShopName?: string | null
  productLineCode?: string | null
  productLineName?: string | null
  /** In the order of the work. The steps of a product belong to no order, and have no `orderCode`. */
  processList?: WorkOrderProcess[] | null
}

export interface ProductLine {
  productLineCode: string
  productLineName: string
}

/** A step to whose worker a report can give something too. */
export interface RelatedProcess {
  opCode: string
  opDesc: string
}
export interface RelatedWorker extends ReportingUser {
  id: number | string
}

/** What is asked for of each batch of a product. */
export interface ProductProperty {
  projectCode: string
  projectName: string
  /** "1" a text, "2" a number. */
  projectType?: number | string | null
  /** 0: it has to be filled in. */
  emptyMark?: number | string | null
  /** 1: one of `enumStr`, which are joined by ",". */
  enumMark?: number | string | null
  enumStr?: string | null
}

export interface Device {
  label: string
  value: string
}

/** Somebody who can be given the good pieces of a step. Whatever else the service says of him goes back to it. */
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
/** A step with the one who gets its good pieces, if anybody does. */
export type AllocatedProcess = AllocationProcessRecord & { userList: AllocationWorker[] }

/** What a report says here beyond that of the other editions. */
export interface ReportExtras {
  /** In the second unit. */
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

/** With a report on an order, its good pieces can be allocated. */
export type OrderExtras = ReportExtras & { allocationData: AllocatedProcess[] }

/** Its `orderCode` is that of the step, if that has any. */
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
    /** With four decimals, or empty. */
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
    /** One entry for all steps to whose workers the good pieces go. */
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

/** Which reports without a work order are looked up: those on one step. */
export interface NoOrderReportsAsked {
  workOrderType: number
  itemCode: string
  omProductindex?: number | string
  processCode: string
}
