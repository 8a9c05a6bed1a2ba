import type { LineOrigin, DeliveryContact, DocumentLine } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'

/** Head of a sales return. */
export interface SalesReturn extends DeliveryContact {
  id?: string
  /** Number of the return. */
  omReturnNo: string
  /** "draft", "waitAudit" (in approval), "warehousing" (waits for the goods), or another state of the service. */
  omState: string
  omStatename?: string
  /** "order" returns lines of orders, "customer" returns products without an order. */
  omReturndiMension: LineOrigin
  custCode: string
  custName: string
  custAbbr?: string
  omSettlcurrency?: string
  remark: string
  approvalInstanceId?: string
}

/** Return as the service sends it. */
export interface StoredReturn extends Omit<SalesReturn, 'omReturndiMension'> {
  id: string
  omReturndiMension?: LineOrigin | null
  returnProductList?: ReturnLine[] | null
  omReturnDate?: string
}

/** Line of a return. */
export interface ReturnLine extends DocumentLine {
  omORderDate?: string
  omSettlcurrency?: string
  omSettlcurrencycn?: string
  omCustDemand?: string
  itemDesc?: string
  /** Warehouse that takes the goods back. */
  omReturnStock?: string
  /** Default return warehouse of the order line or product. */
  omReturnstock?: string
  omReturnstockName?: string
  /** Delivered and returned quantity of the order line, in the sales unit. */
  salesStockOut?: Quantity | null
  sumReturnQuantity?: Quantity | null
  /** Of the order line: quantity in the sales unit, delivered and undelivered quantity, and amounts without and with tax. */
  salesUnitQuantity?: Quantity | null
  omStockout?: Quantity | null
  unStockout?: Quantity | null
  omSaleAmount?: Quantity | null
  omTaxSaleAmount?: Quantity | null

  /** Quantity that is returned now: in the return unit, in main units, and in auxiliary units. */
  returnUnitQuantity?: Quantity | null
  returnUnit?: string
  returnUnitName?: string
  returnUnitMeasure?: Quantity | null
  omReturnQuantity?: Quantity | null
  fzQuantity?: Quantity | null
  returnUnitPrice?: Quantity | null
  returnTaxUnitPrice?: Quantity | null
  omReturnPrice?: Quantity | null
  omTaxReturnPrice?: Quantity | null
  omProductAmount?: Quantity | null
  omReturnAmount?: Quantity | null
  omTaxReturnAmount?: Quantity | null
}
