import type { LinkedFigures } from '@/utils/linkedFigures'
import type { CustomerName, OrderFile, Quantity, SalesOrderLine, ShotFacts } from '../records'

/** Origin of the delivered lines: "order" for ordered products, "customer" for products without an order. */
export type LineOrigin = 'order' | 'customer'

/** Contact person and address for a delivery or a return. */
export interface DeliveryContact {
  omCustContract: string
  omCustContractInfo: string
  omCustContractAddr: string
}

/** An additional cost of a delivery, such as freight. */
export interface CostLine {
  omCostDate: string
  omCostItem: string
  omCostAmount: Quantity
  remark: string
}

/** The head of a delivery. */
export interface Delivery extends DeliveryContact {
  id?: string
  /** Delivery number. */
  omDeliverorder: string
  /**
   * "draft", "waitAudit" (in approval), "forout" (waits for the warehouse), "outing" (partly
   * issued), "haveout" (issued) or "cancel".
   */
  omState: string
  omStatename?: string
  dimensionType: LineOrigin
  custCode: string
  custName: string
  custAbbr?: string
  // unconfirmed: the field name
  omSettlcurrency?: string
  /** Name of `omSettlcurrency` in arvelin. */
  omSettlecurrency?: string
  /** "Y": the customer has a credit limit, so the delivery has to use the customer's currency. */
  enableCreditLimit?: string
  /** Delivery date that the customer asked for. */
  omDeliverdate: string
  /** "true": the goods are inspected before they leave. */
  omIsinspection: string
  /** Remark for the carrier. */
  omDeliverremark: string
  remark: string
  omInputNo: string
  omTransCompany: string
  omNetWeight: string
  omRoughWeight: string
  omContainerInfo: string
  omTransType: string
  /** True once the user has accepted a warning. */
  examineFlag: true | ''
  omCancelReason?: string
  createdBy?: string
  /** "false": only the author may cancel the delivery. */
  crossUserPermission?: string | boolean
  /** "Y": created from an order, which determines how the goods are sold. */
  orderSourceFlag?: string
  approvalInstanceId?: string
  processId?: string
}

/** A delivery as the service returns it. */
export interface StoredDelivery extends Omit<Delivery, 'dimensionType'> {
  id: string
  deliverOrderType?: LineOrigin
  deliverProductList?: DeliveryLine[] | null
  omDeliverCostsList?: CostLine[] | null
  omDeliverEnclosureList?: OrderFile[] | null
}

/** A warehouse that issues deliveries, or receives returns. */
export interface Warehouse {
  facCode?: string
  sgCode: string
  sgName: string
}

/** The fields that lines of deliveries and of returns have in common. */
export interface DocumentLine extends ShotFacts, Pick<LinkedFigures, 'calculatedFields'> {
  /** Undefined if the line is not stored yet. */
  id?: string
  /** Key of the line within a form. Not sent to the service. */
  row_id?: string
  /** Order number: `omOrder` in deliveries, `omOrderno` in returns. */
  omOrder?: string
  omOrderno?: string
  /** Id of the order line. */
  omProductinfoid?: string
  omProductindex?: Quantity
  omFaccode?: string
  omFacname?: string
  omProductmodel: string
  omProductname: string
  omProductspecification?: string
  omPropertyValues?: string
  omCustmaterialno?: string
  omBomversion?: string
  aliasName?: string
  omCustProductName?: string
  omCustProductNameList?: CustomerName[] | null
  /** Whether the line is a gift, which is free of charge. */
  omGiftTag?: boolean | string
  remark?: string

  /** Main units in one delivered or returned unit. */
  meteringCoefficient?: Quantity | null
  hasCoefficient?: boolean
  omUnit?: string
  omUnitName?: string
  unitMeasure?: Quantity | null
  /** Auxiliary unit. Stored lines have it in the `omFz…` fields. */
  fzUnitCode?: string | null
  omFzUnitCode?: string | null
  fzUnitName?: string | null
  omFzUnitName?: string | null
  fzUnitMeasure?: Quantity | null
  fzCoefficient?: Quantity | null
  fzFixedUnit?: Quantity | null
  /** "1": the price of the order is per auxiliary unit. */
  isDefault?: Quantity | null
  coefficient?: Quantity | null
  omPackageSize?: Quantity | null
  omPackageNum?: Quantity | null
  omRemainder?: Quantity | null
  omAllPackageNum?: Quantity | null
  /** Tax rate in percent. */
  omTaxrate?: Quantity
  omUnitprice?: Quantity | null
  /** Price per shot, for fireworks. */
  eachIssuePrice?: Quantity | null
  /** Decimal places of amounts. */
  moneyDecimal?: Quantity | null
  /** Volume and weight, each per piece and for the whole line. */
  volumePerPiece?: Quantity | null
  volumeTotal?: Quantity | null
  everyWeight?: Quantity | null
  sumEveryWeight?: Quantity | null
  /** Whether the product is delivered without an order. */
  isCustomer?: boolean
}

/** A line of a delivery. Editions store quantities and prices in different fields, as defined by `counting` of the edition. */
export interface DeliveryLine extends DocumentLine {
  /** Code and name of the warehouse. */
  omDeliverstock?: string
  omDeliverstockName?: string
  /** Name of the warehouse in arvelin. */
  omDeliverstockcn?: string
  /** The warehouses that could be chosen. Some services store them with the line. */
  omDeliverstockOption?: Warehouse[] | null
  /** Available stock in main units. Null if it could not be loaded. */
  stockNum?: Quantity | null
  /** Available stock in the delivered unit. */
  deliverStockNum?: Quantity | null
  /** Ordered, already delivered and remaining quantity, in the delivered unit. */
  salesUnitQuantity?: Quantity | null
  hasDeliverQuantity?: Quantity | null
  waitDeliverQuantity?: Quantity | null
  /** Currency of the order. */
  omSettlcurrency?: string

  /** Quantity of this delivery: in the delivered unit, in main units (`omDeliverquantity`) and in auxiliary units. */
  deliverUnitQuantity?: Quantity | null
  deliverUnit?: string
  deliverUnitName?: string
  deliverUnitMeasure?: Quantity | null
  omDeliverquantity?: Quantity | null
  omFzDeliverQuantity?: Quantity | null
  /** Prices of the order. */
  salesUnitprice?: Quantity | null
  salesTaxUnitPrice?: Quantity | null
  deliverUnitPrice?: Quantity | null
  deliverTaxUnitPrice?: Quantity | null
  omTaxUnitPrice?: Quantity | null
  omDeliverAmount?: Quantity | null
  omTaxDeliverAmount?: Quantity | null
  priceType?: string
  priceTypeName?: string
  /** The customer's names for the product, as lumbrisk stores them. */
  custProductNameList?: string[] | null
}

/** Data of order lines that are to be delivered, with the limits, costs and contact that apply to them. */
export interface DeliverableLines extends Partial<DeliveryContact> {
  /** "true": quantities are limited by the stock. */
  checkAvailable?: string
  /** "true": every line needs a warehouse. */
  requiredStock?: string
  custCode?: string
  omTransType?: string
  /** Remarks of the orders. */
  omOrderRemarks?: string
  omDeliverProductInfoList?: DeliveryLine[] | null
  omDeliverCostsList?: CostLine[] | null
}

/** Limits for the lines of a delivery, as `DeliverableLines` describes them. */
export interface DeliveryLimits {
  checkAvailable: boolean
  requiredStock: boolean
}

/** An order line that can be selected for a delivery or a return. */
// unconfirmed: the field names `custOmOrder`, `custOmProductindex` and `omExpectedtime`
export interface OrderedLine extends Omit<SalesOrderLine, 'omProductinfoid' | 'row_id'> {
  /** Id of the order line, elsewhere called `omProductinfoid`. */
  id: string
  omOrderno?: string
  omOrderDate?: string
  omFaccode?: string
  omFacname?: string
  omSettlcurrency?: string
  omSettlcurrencycn?: string
  /** Delivered, undelivered and returned quantity. */
  salesStockOut?: Quantity | null
  notStockout?: Quantity | null
  salesStockReturnNum?: Quantity | null
  /** Quantity to be returned, and the default warehouse for returns. */
  omReturnQuantity?: Quantity | null
  omReturnstock?: string
  omReturnstockName?: string
}

/** A product that can be selected for a delivery or a return without an order. */
export interface CustomerProduct extends ShotFacts {
  /** Id of the order line, if the product was ordered. */
  omProductinfoid?: string
  itemCode: string
  itemName: string
  itemSpec?: string
  /** The customer's number and names for the product. Several names are separated by commas. */
  itemNum?: string
  aliasName?: string
  verNo?: string
  itemDesc?: string
  unitCode?: string
  unitName?: string
  unitMeasure?: Quantity | null
  fzUnitCode?: string | null
  fzUnitName?: string | null
  fzUnitMeasure?: Quantity | null
  fzCoefficient?: Quantity | null
  /** Initial price: `omUnitPrice` in deliveries of vantrel, `omUnitprice` in its returns, `bidPrice` in lumbrisk and arvelin. */
  omUnitPrice?: Quantity | null
  omUnitprice?: Quantity | null
  bidPrice?: Quantity | null
  omTaxrate?: Quantity | null
  /** Weight per piece in lumbrisk. */
  materialTexture?: Quantity | null
  /** Default warehouse. */
  sgCode?: string
  sgName?: string
  availableQuantity?: Quantity | null
  packageSize?: Quantity | null
  omPackageSize?: Quantity | null
}
