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
  vendorCode?: string
  vendorName?: string
  shipDate?: string
  /** The purchase type; suppliers know it as `segment3`. */
  purchaseType?: string
  segment3?: string
  storageCode?: string
  purchaseArrivalDetailInfoVOS?: ArrivalLine[]
}

export interface ArrivalLine {
  id: string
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
  purchugGroupName?: string
  purchaserName?: string
  planArrivalDate?: string
  orderDate?: string
  overdue?: string
  remark?: string
  salesOrderNoList?: unknown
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
  purchugGroupName?: string
}

/** A line of an arrival that waits to be inspected. */
export interface InspectionLine {
  id: string
  arrivalNo: string
  arrivalQuantity: Quantity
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
