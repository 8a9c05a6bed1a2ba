import type { Quantity } from '@/business/sales/records'

/** A document that may have gone through approval. */
interface Approved {
  /** "waitAudit" in approval. */
  omState?: string
  approvalInstanceId?: string
  processId?: string
  approvalInitUserName?: string
  approvalInitTime?: string
}

/** What comes back from a customer. */
export interface SalesReturnOrder extends Approved {
  /** Its number. */
  omReturnNo?: string
  omFacname?: string
  omReturnStockName?: string
  /** The order that was delivered. */
  omOrder?: string
  custName?: string
  omSettlcurrencycn?: string
  /** What has been delivered and issued of the order. */
  salesStockOut?: Quantity | null
  /** What was ordered. */
  salesUnitQuantity?: Quantity | null
  omTaxSaleAmount?: Quantity | null
  returnTypeStr?: string
  remark?: string
  returnProductList?: SalesReturnLine[] | null
}

interface ProductLine {
  // unconfirmed
  id?: string
  omProductname?: string
  omProductmodel?: string
  omProductspecification?: string
}

export interface SalesReturnLine extends ProductLine {
  /** Its number within the order. */
  omProductindex?: Quantity | null
  /** What a piece has in it, such as "36/2". */
  content?: string
  /** What comes back, in main and in auxiliary units. */
  omUnitName?: string
  returnUnitQuantity?: Quantity | null
  fzUnitName?: string
  fzQuantity?: Quantity | null
  returnTaxUnitPrice?: Quantity | null
  omTaxReturnAmount?: Quantity | null
  remark?: string
}

/** With it a loaded truck may leave the factory. */
export interface ReleaseOrder extends Approved {
  // unconfirmed: all of them
  /** Its number. */
  releaseNo?: string
  omStatename?: string
  custName?: string
  omFacname?: string
  omTransCompany?: string
  carNo?: string
  driverName?: string
  driverPhone?: string
  omContainerInfo?: string
  /** The day on which the truck is loaded, and between which points in time. */
  preloadDate?: string
  preloadStartTime?: string
  preloadEndTime?: string
  remark?: string
  releaseDetailDomainList?: ReleaseLine[] | null
}

/** What is on the truck. */
export interface ReleaseLine extends ProductLine {
  preloadQuantity?: Quantity | null
  preloadVolume?: Quantity | null
  releaseAmount?: Quantity | null
  // unconfirmed: all of the others, those of its product too
  omDeliverorder?: string
  omOrder?: string
  omUnitName?: string
  remark?: string
}

/** The code of a product with its specification. */
export const modelOf = ({ omProductmodel, omProductspecification }: ProductLine) =>
  `${omProductmodel || '--'}/${omProductspecification || '--'}`
