/** A quantity, rate or price as it is sent or typed. */
export type Figure = number | string

/** What decides how an order is counted. */
export interface OrderTraits {
  /** 1: in small packets. */
  byPacket?: number | string | null
  /** "0": one process; "2": the output may go straight on to the next one. */
  processType?: string | null
}

export interface OutsourcingOrderRow extends OrderTraits {
  workOrderId: string
  outsourceWorkNo?: string
  productCode: string
  productName?: string
  outsourceNum?: Figure | null
  operationNo?: string
  operationName?: string
  /** The output of the process: what the vendor returns. */
  outsourceMaterialName?: string | null
  outsourceSupplier?: string
  preparedByUserName?: string
  receiptStatus?: Figure
  receiptStatusStr?: string
}

export interface OutsourcingOrder extends OutsourcingOrderRow {
  outsourceMaterialCode?: string | null
  outsourceSupplierNo?: string
  receiptDate?: string
  outsourceDeliveryDate?: string
  preparedByUserId?: string
  remark?: string
  /** "byLargePackage": the sales-order line is sold by large packages. */
  saleMethod?: string
  saleOrderCode?: string
  saleOrderLineCode?: string
}

export interface IssueLine {
  outsourceMaterialCode?: string
  outsourceMaterialName?: string
  submitTime?: string
  /** 1: from stock; 2: by raw material; any other: by vendor. */
  sendType?: number
  sendNumApply?: Figure
  unitNum?: Figure
  grammage?: Figure
  lossRatio?: Figure
  expectReceiveNum?: Figure
  remark?: string
}

export interface ReceiptLine {
  outsourceMaterialName?: string
  submitTime?: string
  batchNo?: string
  grammage?: Figure
  receiveNumApply?: Figure
  unitNum?: Figure
  receivePrice?: Figure
  factoryName?: string
  warehouseName?: string
  warehouseAreaName?: string
  warehouseSpaceName?: string
  /** 0: not inspected when it enters the stock. */
  needCheckout?: number
  remark?: string
}

export interface OutsourcingOrderDetail extends OutsourcingOrder {
  sendDetailByStockList?: IssueLine[] | null
  sendDetailByOutSourceSupplierList?: IssueLine[] | null
  sendDetailBySourceSupplierList?: IssueLine[] | null
  receiveDetailList?: ReceiptLine[] | null
}

/** The issue of an order as it is loaded and sent back, with whatever else the service keeps in it. */
export interface OutsourcingIssue {
  workOrderId: string
  productDetailId?: string
  sendType?: number | string | null
  byPacket?: number | string | null
  sendDetails?: IssueLine[] | null
  saveType?: '2'
  [more: string]: unknown
}

export interface ReceiptProduct {
  id: string
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  outsourceNum?: Figure | null
  /** Received so far. */
  receiveNum?: Figure | null
  unitNumCount?: Figure | null
  receivePrice?: Figure | null
  remark?: string | null
  [more: string]: unknown
}

export interface OutsourcingReceipt extends OrderTraits {
  id: string
  outsourceWorkNo?: string
  receiveOrderNo?: string
  productCode?: string
  productName?: string
  outsourceMaterialCode?: string | null
  saleOrderLineCode?: string
  operationNo?: string
  routeCode?: string
  receiptDate?: string
  receiveNum?: Figure | null
  preparedByUserId?: string
  preparedByUserName?: string
  remark?: string
  productDetailList?: ReceiptProduct[] | null
}

export interface BatchStockRow {
  batchNo: string
  /** Grams in one small packet. */
  grammage?: Figure | null
  availableQuantity?: Figure | null
  /** Available small packets. */
  unitNum?: Figure | null
  shelfModelId?: string
}

export interface VendorOption {
  label: string
  value: string
}

export interface BomEntry {
  value: string
  label: string
  labelJoin?: string
  itemSpec?: string
  vendorCode?: string
  vendorName?: string
  /** In percent. */
  lossRatePercent?: number | null
}

export interface ItemInfoRow {
  itemCode: string
  itemName: string
  itemSpec?: string
  unitCode?: string
  vendorCode?: string
  vendorName?: string
  /** In percent. */
  lossRate?: number | null
}

export interface WorkOrderProductRow {
  omOrder: string
  omProductindex: string
  omProductname: string
  omProductmodel: string
  omQuantity?: Figure
  /** What one large package holds. */
  packageAmount?: Figure | null
  saleMethod?: string
}

export interface ProcessOption {
  processName: string
  processCode: string
}
