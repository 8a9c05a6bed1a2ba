import type { Quantity } from '@/business/sales/records'

/** Approval data of a document. */
interface ApprovalFields {
  /** "waitAudit": the document waits for approval. */
  omState?: string
  approvalInstanceId?: string
  processId?: string
  approvalInitUserName?: string
  approvalInitTime?: string
}

/** Return of goods from a customer. */
export interface SalesReturnOrder extends ApprovalFields {
  /** Number of the return. */
  omReturnNo?: string
  omFacname?: string
  omReturnStockName?: string
  /** Number of the delivered order. */
  omOrder?: string
  custName?: string
  omSettlcurrencycn?: string
  /** Delivered quantity of the order. */
  salesStockOut?: Quantity | null
  /** Ordered quantity. */
  salesUnitQuantity?: Quantity | null
  omTaxSaleAmount?: Quantity | null
  returnTypeStr?: string
  remark?: string
  returnProductList?: SalesReturnLine[] | null
}

interface ProductLine {
  // unconfirmed: the field name
  id?: string
  omProductname?: string
  omProductmodel?: string
  omProductspecification?: string
}

export interface SalesReturnLine extends ProductLine {
  /** Number of the line in the order. */
  omProductindex?: Quantity | null
  /** Content of one piece, such as "36/2". */
  content?: string
  /** Returned quantities with their main and auxiliary unit. */
  omUnitName?: string
  returnUnitQuantity?: Quantity | null
  fzUnitName?: string
  fzQuantity?: Quantity | null
  returnTaxUnitPrice?: Quantity | null
  omTaxReturnAmount?: Quantity | null
  remark?: string
}

/** Release order, with which a loaded truck may leave the factory. */
export interface ReleaseOrder extends ApprovalFields {
  // unconfirmed: the names of all fields below
  /** Number of the release order. */
  releaseNo?: string
  omStatename?: string
  custName?: string
  omFacname?: string
  omTransCompany?: string
  carNo?: string
  driverName?: string
  driverPhone?: string
  omContainerInfo?: string
  /** Day on which the truck is loaded, with start and end time. */
  preloadDate?: string
  preloadStartTime?: string
  preloadEndTime?: string
  remark?: string
  releaseDetailDomainList?: ReleaseLine[] | null
}

/** Product on the truck. */
export interface ReleaseLine extends ProductLine {
  preloadQuantity?: Quantity | null
  preloadVolume?: Quantity | null
  releaseAmount?: Quantity | null
  // unconfirmed: the names of the fields below and of the inherited ones
  omDeliverorder?: string
  omOrder?: string
  omUnitName?: string
  remark?: string
}

/** Model and specification of a product. */
export const modelOf = ({ omProductmodel, omProductspecification }: ProductLine) =>
  `${omProductmodel || '--'}/${omProductspecification || '--'}`
