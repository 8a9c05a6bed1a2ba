/** Ids come as texts and as numbers, quantities and prices too. */
export type Id = string | number
export type Figure = string | number

/** A step of work that a supplier may do. Whatever else the service says of it goes with it into an order. */
export interface OutsourcingTask {
  id: Id
  operationNo?: string
  operationName?: string
  productCode?: string
  // unconfirmed
  productName?: string
  /** How much of it is still open. Nothing: nobody has set a limit. */
  canOutsourceNum?: Figure | null
  /** Decimal places of its quantities. */
  unitMeasure?: Figure | null
  /** Of one set. */
  outsourceUnitPrice?: Figure | null
  outsourceSupplierCode?: string | null
  outsourceSupplierName?: string | null
}

/** A task as it stands in an order. Its own `id` stays empty. */
export interface OrderLine extends Omit<OutsourcingTask, 'id'> {
  id: ''
  /** Tells the lines apart in the form: that of its task. */
  row_id?: string
  workTaskId: Id
  /** The number and the name of the step. */
  productBrand: string
  /** How many sets the supplier gets to do, until when, and what comes of them. */
  outsourceNum: Figure
  outsourceDeliveryDate: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
  /** What there was to choose from. The service keeps it with the line. */
  outsourceProcessList?: NamedCode[]
}

/** What a supplier is told to do. */
export interface OutsourcingOrder {
  /** Once it is stored. */
  id?: Id
  outsourceWorkNo: string
  processType: string
  receiptDate: string
  businessType: string
  outsourceSupplierNo: string
  outsourceSupplier: string
  preparedByUserId?: string
  preparedByUserName?: string
  remark: string
  productDetailList: OrderLine[]
  // unconfirmed: both as the orders of the other outsourcing service have them. "1": it was only saved.
  receiptStatus?: Figure | null
  receiptStatusStr?: string
}

/** A supplier, or what comes of a step. */
export interface NamedCode {
  value: string
  label: string
  /** Both together. */
  labelJoin?: string
}

/** What was not taken of what a supplier has delivered. The service gets it back with all that it has sent. */
export interface Rejection {
  id: Id
  rejectionStatus?: Figure | null
  receiptDate?: string
  preparedByUserId?: string
  remark?: string
  // unconfirmed: what else it says
  rejectionStatusStr?: string
  rejectionNo?: string
  outsourceWorkNo?: string
  outsourceSupplier?: string
  preparedByUserName?: string | null
}
export interface RejectionLine {
  id?: Id
  outsourceMaterialName?: string
  rejectionNum?: Figure
}
export interface RejectionDocument {
  outsourceRejection: Rejection
  rejectionDetailList: RejectionLine[]
}
