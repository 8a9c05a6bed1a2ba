import type { DeliveredFrom, DeliveryContact, DocumentLine } from '@/business/sales/deliveries/records'
import type { Quantity } from '@/business/sales/records'

/** The head of what a customer gives back. */
export interface SalesReturn extends DeliveryContact {
  id?: string
  /** Its number. */
  omReturnNo: string
  /** "draft", "waitAudit" in approval, "warehousing" waits for its goods, and further ones of the service. */
  omState: string
  omStatename?: string
  /** Lines of orders come back, or products without an order. */
  omReturndiMension: DeliveredFrom
  custCode: string
  custName: string
  custAbbr?: string
  omSettlcurrency?: string
  remark: string
  approvalInstanceId?: string
}

/** A return as the service gives it. */
export interface StoredReturn extends Omit<SalesReturn, 'omReturndiMension'> {
  id: string
  omReturndiMension?: DeliveredFrom | null
  returnProductList?: ReturnLine[] | null
  omReturnDate?: string
}

/** What comes back of a product. */
export interface ReturnLine extends DocumentLine {
  omORderDate?: string
  omSettlcurrency?: string
  omSettlcurrencycn?: string
  omCustDemand?: string
  itemDesc?: string
  /** The warehouse that takes it back. */
  omReturnStock?: string
  /** The one that is usual for the line of an order, or for a product. */
  omReturnstock?: string
  omReturnstockName?: string
  /** What has left the factory of an ordered line, and what has come back, both in the unit of the sale. */
  salesStockOut?: Quantity | null
  sumReturnQuantity?: Quantity | null
  /** What was ordered, in the unit of the sale, and what has left, in main units; what has not, and what the order came to. */
  salesUnitQuantity?: Quantity | null
  omStockout?: Quantity | null
  unStockout?: Quantity | null
  omSaleAmount?: Quantity | null
  omTaxSaleAmount?: Quantity | null

  /** What comes back now: in the unit of the return, in main and in auxiliary units. */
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
