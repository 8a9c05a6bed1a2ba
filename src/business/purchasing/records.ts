import type { BatchProperty } from '@/components/batches/properties'

/** Quantities come as numbers, and are texts once somebody has typed them. */
export type Quantity = number | string

/** An arrival: goods that came, or are announced, for purchase orders. For a supplier it is his delivery note. */
export interface PurchaseArrival {
  id: string
  arrivalNo: string
  /** "arrivalHand": made of materials, without an order. */
  arrivalType?: string
  status: string
  statusStr?: string
  isEdit?: boolean
  /** 1: all of it was sent to inspection. */
  wholeCensorship?: number | string
  /** "Y": what was delivered has to be counted before it counts as arrived. */
  arrivalConfirm?: 'Y' | 'N'
  /** "Y": more may be delivered than was ordered. */
  overCharge?: string
  vendorCode?: string
  vendorName?: string
  shipDate?: string
  /** The purchase type; suppliers know it as `segment3`. */
  purchaseType?: string
  segment3?: string
  storageCode?: string
  storageName?: string
  purchaseArrivalDetailInfoVOS?: ArrivalLine[]
}

export interface ArrivalLine {
  id: string
  /** Tells a line apart that is not stored yet. */
  row_id?: string
  /** How suppliers know its id. */
  primaryCode?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  unitName?: string
  /** Decimal places of a quantity. */
  unitMeasure?: number | string | null
  orderNo?: string
  orderRowIndex?: number | string
  /** What is still open of the order line. */
  syQty?: Quantity
  /** What is delivered, and what was counted on arrival. */
  shipQuantity?: Quantity
  arrivalQuantity?: Quantity
  /** The same in the unit of the order, where an edition counts in it. */
  convertShipQuantity?: Quantity
  convertArrivalQuantity?: Quantity
  convertArrivalUnitCode?: string
  convertArrivalUnitName?: string
  /** Main units in one unit of the order. */
  convertCoefficient?: Quantity
  /** How much more than ordered may come: in percent, and as a quantity in the unit of the order. */
  overChargeRate?: Quantity
  overChargeQty?: Quantity
  /** 1: the material is kept by batches. */
  batchControl?: number | string
  /** The numbers of its batches, joined by ",". */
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

/** An order line as it is put on an arrival or a delivery note. */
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
  /** "Y": the supplier has agreed to it. */
  confirm?: string
  confirmName?: string
  urgent?: string
  segment3?: string
  orderQuantity?: Quantity
  /** As offered for an arrival: how much was ordered, and how much of it has arrived. */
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
  /** What was refused or went back, and so is still to come. */
  rejectQuantity?: Quantity
  returnQuantity?: Quantity
  /** "Y": more may come than was ordered, by that many percent, which is that much. */
  overCharge?: string
  overChargeRate?: Quantity
  overChargeQty?: Quantity
  auxiliaryUnitCode?: string
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: Quantity | null
  /** What a unit costs, and what is delivered. */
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
  /** Of the goods, and of the furnace that they come from. */
  batchNo?: string
  stoveBatchNo?: string
  /** Where the goods are to be delivered. */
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
  // unconfirmed
  purchaseAmount?: Quantity
}

/** A purchase order with its lines, as somebody reads it who has to decide about it. */
export interface WholeOrder extends Partial<PurchaseOrder> {
  vendorCode?: string
  planArrivalDate?: string
  remark?: string
  purchaseOrderDetailInfoVOS?: (AgreedLine & { id?: string })[] | null
}

/** What was agreed about a line of an order: how much of what, at which price. */
export interface AgreedLine {
  itemCode?: string
  itemName?: string
  itemSpec?: string
  /** In the unit in which it is bought, in the main unit, and in the auxiliary one. */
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
  /** What is missing for the line, in the main unit. */
  orderGapQuantity?: Quantity
  /** What the price list says, what is left of it after the discount, and what that comes to, with tax. */
  purchasePrice?: Quantity
  /** In percent, like the tax. */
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

/** A line of an arrival that waits to be inspected. */
export interface InspectionLine {
  id: string
  arrivalNo: string
  arrivalQuantity: Quantity
  /** How much of that is sent there now. */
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

/** How many documents are in a state, the `prop`. */
export interface StatusCount {
  prop: string
  label?: string
  count?: number | string
}

/** What the tenant lets its buyers do. */
export interface PurchasePower {
  /** "Y": more may come than was ordered. */
  overCharge?: string
  /** 1: batches get their numbers from the service. */
  // unconfirmed
  autoBatchNo?: number | string
}

/** A material as it is chosen for an arrival without an order. */
export interface Material {
  id?: string
  itemCode: string
  itemName?: string
  itemSpec?: string
  unitCode?: string
  unitName?: string
  unitMeasure?: number | string | null
  moneyDecimal?: number | string | null
  /** Where it is kept. */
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

/** What a supplier asks for on a day: by his price list, else as it was paid last. */
export interface PriceLists {
  purchasePriceDetailForms?: ItemPrice[]
  newestPriceItemList?: ItemPrice[]
}
