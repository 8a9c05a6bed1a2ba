/** The service sends ids, quantities and prices as strings or as numbers. */
export type Id = string | number
export type Figure = string | number

/** Production step that a supplier can do. All other fields of the service are copied to the order. */
export interface OutsourcingTask {
  id: Id
  operationNo?: string
  operationName?: string
  productCode?: string
  // unconfirmed: the name of the field
  productName?: string
  /** Quantity that can still be outsourced. Empty if there is no limit. */
  canOutsourceNum?: Figure | null
  /** Decimal places of the quantities. */
  unitMeasure?: Figure | null
  /** Price of one set. */
  outsourceUnitPrice?: Figure | null
  outsourceSupplierCode?: string | null
  outsourceSupplierName?: string | null
}

/** Task in an order. `id` stays empty, since `workTaskId` identifies the task. */
export interface OrderLine extends Omit<OutsourcingTask, 'id'> {
  id: ''
  /** Identifies the line in the form: the id of its task. */
  row_id?: string
  workTaskId: Id
  /** Number and name of the step. */
  productBrand: string
  /** Number of sets, delivery date, and the output that the supplier returns. */
  outsourceNum: Figure
  outsourceDeliveryDate: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
  /** Outputs that the user could select from. The service stores them with the line. */
  outsourceProcessList?: NamedCode[]
}

/** Order to a supplier. */
export interface OutsourcingOrder {
  /** Undefined until the order is stored. */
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
  // unconfirmed: both fields, which are those of the other outsourcing service. "1": saved, but not submitted.
  receiptStatus?: Figure | null
  receiptStatusStr?: string
}

/** Supplier or output, as listed by the service. */
export interface NamedCode {
  value: string
  label: string
  /** Code and name in one text. */
  labelJoin?: string
}

/** Rejection of a part of a delivery. All fields of the service are sent back. */
export interface Rejection {
  id: Id
  rejectionStatus?: Figure | null
  receiptDate?: string
  preparedByUserId?: string
  remark?: string
  // unconfirmed: the names of the fields below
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
