import type { BatchProperty } from '@/components/batches/properties'

/** Services return quantities as numbers; input fields turn them into strings. */
export type Quantity = number | string

/** Arrival: announced or received goods of purchase orders. For suppliers, it is their delivery note. */
export interface PurchaseArrival {
  id: string
  arrivalNo: string
  /** "arrivalHand": created from materials, without an order. */
  arrivalType?: string
  status: string
  statusStr?: string
  isEdit?: boolean
  /** 1: all goods were submitted to inspection. */
  wholeCensorship?: number | string
  /** "Y": delivered goods have to be counted before they are confirmed as arrived. */
  arrivalConfirm?: 'Y' | 'N'
  /** "Y": more may be delivered than was ordered. */
  overCharge?: string
  vendorCode?: string
  vendorName?: string
  shipDate?: string
  /** Purchase type. Services for suppliers name the field `segment3`. */
  purchaseType?: string
  segment3?: string
  storageCode?: string
  storageName?: string
  purchaseArrivalDetailInfoVOS?: ArrivalLine[]
}

export interface ArrivalLine {
  id: string
  /** Key of the line in a form, also before the line is stored. */
  row_id?: string
  /** Id of the line in services for suppliers. */
  primaryCode?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  unitName?: string
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  orderNo?: string
  orderRowIndex?: number | string
  /** Remaining quantity of the order line. */
  syQty?: Quantity
  /** Delivered quantity, and quantity counted on arrival. */
  shipQuantity?: Quantity
  arrivalQuantity?: Quantity
  /** Delivered and counted quantity in the unit of the order, in editions that count in that unit. */
  convertShipQuantity?: Quantity
  convertArrivalQuantity?: Quantity
  convertArrivalUnitCode?: string
  convertArrivalUnitName?: string
  /** Main units in one unit of the order. */
  convertCoefficient?: Quantity
  /** Excess delivery that the order allows: in percent, and as a quantity in the unit of the order. */
  overChargeRate?: Quantity
  overChargeQty?: Quantity
  /** 1: the material is managed in batches. */
  batchControl?: number | string
  /** Batch numbers, joined by ",". */
  batchNo?: string
  batchNoInfoList?: ArrivalBatch[]
  stoveBatchNo?: string
  storageCode?: string
  storageName?: string
  planDate?: string
  planQty?: Quantity
  boxNum?: Quantity
  needInspect?: string
  inspectionNo?: string
  inspectOutcome?: string
  inspectOutcomeName?: string
  censorshipQuantity?: Quantity
  inspectQualifiedQuantity?: Quantity
  inspectUnqualifiedQuantity?: Quantity
}

/** Order line that is added to an arrival or a delivery note. */
export interface NewArrivalLine extends Partial<ArrivalLine> {
  remark?: string
  urgent?: string
  salesOrderNoList?: unknown
}

export interface ArrivalBatch {
  batchNo: string
  quantity: Quantity
  batchNoPropertyItemList: BatchProperty[]
}

/** A line of a purchase order. */
export interface OrderLine {
  id: string
  orderNo: string
  rowIndex: number | string
  vendorCode?: string
  vendorName?: string
  itemCode?: string
  itemName?: string
  itemSpec?: string
  unitName?: string
  unitMeasure?: number | string | null
  status?: string
  statusStr?: string
  /** "Y": the supplier has confirmed the line. */
  confirm?: string
  confirmName?: string
  urgent?: string
  segment3?: string
  orderQuantity?: Quantity
  /** Ordered and arrived quantity, in lines for a new arrival. */
  detailOrderQuantity?: Quantity
  detailArrivalQuantity?: Quantity
  detailRemark?: string
  shipQuantity?: Quantity
  processQty?: Quantity
  entryQuantity?: Quantity
  syQty?: Quantity
  storageCode?: string
  storageName?: string
  convertOrderQuantity?: Quantity
  convertOrderUnitCode?: string
  convertOrderUnitName?: string
  convertShipQuantity?: Quantity
  convertCoefficient?: Quantity
  /** Rejected and returned quantity, which the supplier delivers again. */
  rejectQuantity?: Quantity
  returnQuantity?: Quantity
  /** "Y": more may be delivered than ordered. The allowed excess is given in percent and as a quantity. */
  overCharge?: string
  overChargeRate?: Quantity
  overChargeQty?: Quantity
  auxiliaryUnitCode?: string
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: Quantity | null
  /** Price of one unit, and amount of the delivered quantity. */
  discountPrice?: Quantity
  arrivalAmount?: Quantity
  purchugGroupCode?: string
  purchugGroupName?: string
  purchaserName?: string
  planArrivalDate?: string
  orderDate?: string
  overdue?: string
  remark?: string
  salesOrderNoList?: unknown
  /** Batch number of the goods, and of the furnace that they come from. */
  batchNo?: string
  stoveBatchNo?: string
  /** Delivery address. */
  receiveAddr?: string
  mrpBillNo?: string
  vendorMaterialSpec?: string
}

export interface PurchaseOrder {
  id: string
  orderNo: string
  status: string
  statusStr?: string
  segment3?: string
  vendorName?: string
  orderDate?: string
  purchaserName?: string
  purchugGroupCode?: string
  purchugGroupName?: string
  // unconfirmed: the field name
  purchaseAmount?: Quantity
}

/** Purchase order with its lines, as shown to the manager who approves it. */
export interface WholeOrder extends Partial<PurchaseOrder> {
  vendorCode?: string
  planArrivalDate?: string
  remark?: string
  purchaseOrderDetailInfoVOS?: (AgreedLine & { id?: string })[] | null
}

/** Line of a purchase order with its quantities and prices. */
export interface AgreedLine {
  itemCode?: string
  itemName?: string
  itemSpec?: string
  /** Ordered quantity: in the purchase unit, in the main unit (`orderQuantity`) and in the auxiliary unit. */
  convertOrderQuantity?: Quantity
  convertOrderUnitCode?: string
  convertOrderUnitName?: string
  orderQuantity?: Quantity
  unitCode?: string
  unitName?: string
  auxiliaryOrderQuantity?: Quantity
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  availableQuantity?: Quantity
  /** Missing quantity in the main unit. */
  orderGapQuantity?: Quantity
  /** List price. `discountPrice` is the price after the discount and `purchaseAmount` the total, both including tax. */
  purchasePrice?: Quantity
  /** Discount in percent. */
  discountRate?: Quantity
  discountPrice?: Quantity
  taxRate?: Quantity
  purchaseAmount?: Quantity
  planArrivalDate?: string
  purchugGroupCode?: string
  purchugGroupName?: string
  sourceBillNo?: string
  salesOrderNoList?: unknown
  remark?: string
}

/** Arrival line that can be submitted to inspection. */
export interface InspectionLine {
  id: string
  arrivalNo: string
  arrivalQuantity: Quantity
  /** Quantity that is submitted now. */
  currentQuantity?: Quantity
  itemCode?: string
  itemName?: string
  itemSpec?: string
}

export interface Storage {
  storageCode: string
  storageName: string
}

export interface ReceiptPlace {
  receiptPlaceCode: string
  receiptPlaceName: string
}

/** Number of documents in the status `prop`. */
export interface StatusCount {
  prop: string
  label?: string
  count?: number | string
}

/** Purchasing settings of the tenant. */
export interface PurchasePower {
  /** "Y": more may be delivered than ordered. */
  overCharge?: string
  /** 1: the service assigns the batch numbers. */
  // unconfirmed: the field name
  autoBatchNo?: number | string
}

/** Material that can be selected for an arrival without an order. */
export interface Material {
  id?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  unitCode?: string
  unitName?: string
  unitMeasure?: number | string | null
  moneyDecimal?: number | string | null
  /** Warehouse of the material. */
  sgCode?: string
  sgName?: string
  auxiliaryUnitCode?: string
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: Quantity | null
  auxiliaryFixedUnit?: string | number
  auxiliaryInfo?: {
    unitCode: string
    unitMeasure?: number | string | null
    coefficient?: Quantity | null
    fixedUnit?: string | number
  }[]
}

export interface ItemPrice {
  itemCode: string
  purchasePrice?: Quantity
}

/** Prices of a supplier on a date: from the price list, and the last prices paid as a fallback. */
export interface PriceLists {
  purchasePriceDetailForms?: ItemPrice[]
  newestPriceItemList?: ItemPrice[]
}
