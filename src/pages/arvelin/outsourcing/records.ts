import type { Sparse } from '@/utils/sparse'

/** A quantity, rate or price as it is sent or typed. */
export type Figure = number | string

/** Fields that determine how an order is counted. */
export interface OrderTraits {
  /** 1: counted in small packets. */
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

/** A place in the warehouses, as this service calls its levels. */
export interface StoragePlace {
  factoryCode: string
  factoryName: string
  warehouseCode: string
  warehouseName: string
  warehouseAreaCode: string
  warehouseAreaName: string
  warehouseSpaceCode: string
  warehouseSpaceName: string
}

export interface ReceiptLine extends Sparse<StoragePlace> {
  outsourceMaterialName?: string
  submitTime?: string
  batchNo?: string
  grammage?: Figure
  receiveNumApply?: Figure
  unitNum?: Figure
  receivePrice?: Figure | null
  /** 0: not inspected when it enters the stock. */
  needCheckout?: number
  remark?: string | null
}

export interface OutsourcingOrderDetail extends OutsourcingOrder {
  sendDetailByStockList?: IssueLine[] | null
  sendDetailByOutSourceSupplierList?: IssueLine[] | null
  sendDetailBySourceSupplierList?: IssueLine[] | null
  receiveDetailList?: ReceiptLine[] | null
}

/** Fields of the form to issue material to a vendor. */
export interface IssueEntry {
  /** Code and name of the material, as they are shown. */
  outsourceMaterial: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
  /** Batch that the material is taken from, with its available quantity and number of small packets. */
  batchNo: string
  shelfModelId?: string
  availableQuantity: Figure
  availableUnitNum: Figure
  sendNumApply: Figure
  /** Number of small packets. */
  unitNum: Figure
  grammage: Figure
  lossRatio: Figure
  expectReceiveNum: Figure
  /** Price and supplier of raw material that is bought for the vendor. */
  price: Figure
  supplierName: string
  supplierNo: string
  remark: string
}

/** Issue of an order, as it is loaded and sent back. */
export interface OutsourcingIssue extends Sparse<IssueEntry & StoragePlace> {
  workOrderId: string
  productDetailId?: string
  sendType?: number | string | null
  byPacket?: number | string | null
  specification?: string | null
  unitNo?: string | null
  /** The place in two further formats: as a text, and as codes. */
  warehouseStr?: string | null
  warehouseOptions?: { factoryCode?: string; name?: string; value?: string[] } | null
  /** Available stock of the material at the place. */
  aviableStorage?: Figure | null
  sendDetails?: IssueLine[] | null
  saveType?: '2'
}

/** The product line of an order, with what is received of it now. */
export interface ReceiptProduct extends ReceiptLine {
  id: string
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  outsourceNum?: Figure | null
  /** Received so far: the quantity, and the number of small packets. */
  receiveNum?: Figure | null
  unitNumCount?: Figure | null
  /** Contains the `id` of the product line when a receipt is sent. */
  outsourceWorkProductDetailId?: string
  dataSource?: '1'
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
  // unconfirmed: that a receipt has the status of its order
  receiptStatus?: Figure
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
  /** Number of small packets in a large package. */
  packageAmount?: Figure | null
  saleMethod?: string
}

export interface ProcessOption extends Partial<VendorOption> {
  processName?: string | null
  processCode?: string | null
}
