import type { LinkedFigures } from '@/utils/linkedFigures'
import type { CustomerName, OrderFile, Quantity, SalesOrderLine, ShotFacts } from '../records'

/** Lines of orders are delivered, or products that a customer gets without having ordered them. */
export type DeliveredFrom = 'order' | 'customer'

/** Whom to talk to about what is delivered or returned, and who receives it. */
export interface DeliveryContact {
  omCustContract: string
  omCustContractInfo: string
  omCustContractAddr: string
}

/** What a delivery costs beside its goods. */
export interface CostLine {
  omCostDate: string
  omCostItem: string
  omCostAmount: Quantity
  remark: string
}

/** The head of a delivery. */
export interface Delivery extends DeliveryContact {
  id?: string
  /** Its number. */
  omDeliverorder: string
  /** "draft", "forout" waits to be issued, "outing", "haveout", "cancel", "waitAudit" in approval. */
  omState: string
  omStatename?: string
  dimensionType: DeliveredFrom
  custCode: string
  custName: string
  custAbbr?: string
  // unconfirmed
  omSettlcurrency?: string
  /** The same in arvelin. */
  omSettlecurrency?: string
  /** "Y": what the customer may owe is limited, so his currency stays. */
  enableCreditLimit?: string
  /** When the customer wants it. */
  omDeliverdate: string
  /** "true": the goods are inspected before they leave. */
  omIsinspection: string
  /** What the carrier has to know. */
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
  /** "false": only who has written it may cancel it. */
  crossUserPermission?: string | boolean
  /** "Y": made of an order, which says in which way the goods are sold. */
  orderSourceFlag?: string
  approvalInstanceId?: string
  processId?: string
}

/** A delivery as the service gives it. */
export interface StoredDelivery extends Omit<Delivery, 'dimensionType'> {
  id: string
  deliverOrderType?: DeliveredFrom
  deliverProductList?: DeliveryLine[] | null
  omDeliverCostsList?: CostLine[] | null
  omDeliverEnclosureList?: OrderFile[] | null
}

/** A warehouse from which a factory delivers, or which takes back. */
export interface Warehouse {
  facCode?: string
  sgCode: string
  sgName: string
}

/** What is delivered or returned of a product, as far as both call it the same. */
export interface DocumentLine extends ShotFacts, Pick<LinkedFigures, 'workedOut'> {
  /** Only a stored line has one. */
  id?: string
  /** Tells the lines of a form apart; it is not sent. */
  row_id?: string
  /** The order: in what is delivered, and in what is returned. */
  omOrder?: string
  omOrderno?: string
  /** Its line. */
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
  /** Given away: it costs nothing. */
  omGiftTag?: boolean | string
  remark?: string

  /** Main units of the unit in which it is delivered or returned. */
  meteringCoefficient?: Quantity | null
  hasCoefficient?: boolean
  omUnit?: string
  omUnitName?: string
  unitMeasure?: Quantity | null
  /** The auxiliary unit. A stored line names it under the longer names. */
  fzUnitCode?: string | null
  omFzUnitCode?: string | null
  fzUnitName?: string | null
  omFzUnitName?: string | null
  fzUnitMeasure?: Quantity | null
  fzCoefficient?: Quantity | null
  fzFixedUnit?: Quantity | null
  /** "1": the order has its price for the auxiliary unit. */
  isDefault?: Quantity | null
  coefficient?: Quantity | null
  omPackageSize?: Quantity | null
  omPackageNum?: Quantity | null
  omRemainder?: Quantity | null
  omAllPackageNum?: Quantity | null
  /** In percent. */
  omTaxrate?: Quantity
  omUnitprice?: Quantity | null
  /** What a shot costs. */
  eachIssuePrice?: Quantity | null
  /** The decimal places of its amounts. */
  moneyDecimal?: Quantity | null
  /** How large and how heavy a piece is, and all of them. */
  volumePerPiece?: Quantity | null
  volumeTotal?: Quantity | null
  everyWeight?: Quantity | null
  sumEveryWeight?: Quantity | null
  /** Nobody has ordered it. */
  isCustomer?: boolean
}

/** What is delivered of a product. Editions keep their figures in different fields: `counting` of its edition says in which. */
export interface DeliveryLine extends DocumentLine {
  /** The warehouse it leaves, and what is available there in main units. */
  omDeliverstock?: string
  omDeliverstockName?: string
  /** The same in arvelin. */
  omDeliverstockcn?: string
  /** Those that were offered. Some services store them along. */
  omDeliverstockOption?: Warehouse[] | null
  stockNum?: Quantity | null
  /** The same in the unit of the delivery. */
  deliverStockNum?: Quantity | null
  /** What was ordered, what has left already, and what still waits, all in the unit of the delivery. */
  salesUnitQuantity?: Quantity | null
  hasDeliverQuantity?: Quantity | null
  waitDeliverQuantity?: Quantity | null
  /** The currency of its order. */
  omSettlcurrency?: string

  /** What leaves now: in the unit of the delivery, in main and in auxiliary units. */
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
  /** The names that the customer has for the product, as lumbrisk stores them. */
  custProductNameList?: string[] | null
}

/** What the service knows of lines of orders that are to be delivered. */
export interface DeliverableLines extends Partial<DeliveryContact> {
  /** "true": no more than is in stock; every line needs a warehouse. */
  checkAvailable?: string
  requiredStock?: string
  custCode?: string
  omTransType?: string
  /** What was noted in the orders. */
  omOrderRemarks?: string
  omDeliverProductInfoList?: DeliveryLine[] | null
  omDeliverCostsList?: CostLine[] | null
}

/** What has to be kept to by the lines of a delivery. */
export interface DeliveryLimits {
  checkAvailable: boolean
  requiredStock: boolean
}

/** The line of an order, as it is offered to be delivered or returned. */
// unconfirmed: `custOmOrder`, `custOmProductindex` and `omExpectedtime`
export interface OrderedLine extends Omit<SalesOrderLine, 'omProductinfoid' | 'row_id'> {
  /** Elsewhere it is called `omProductinfoid`. */
  id: string
  omOrderno?: string
  omOrderDate?: string
  omFaccode?: string
  omFacname?: string
  omSettlcurrency?: string
  omSettlcurrencycn?: string
  /** What has left the factory, what has not, and what has come back. */
  salesStockOut?: Quantity | null
  notStockout?: Quantity | null
  salesStockReturnNum?: Quantity | null
  /** What was to come back, and the warehouse that usually takes it. */
  omReturnQuantity?: Quantity | null
  omReturnstock?: string
  omReturnstockName?: string
}

/** A product as it is offered to be delivered or returned without an order. */
export interface CustomerProduct extends ShotFacts {
  /** The line of an order, where it was ordered. */
  omProductinfoid?: string
  itemCode: string
  itemName: string
  itemSpec?: string
  /** How the customer numbers it, and what he calls it: names with "," between them. */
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
  /** Deliveries of vantrel begin with the first price, its returns with the second one, and lumbrisk and arvelin with the third. */
  omUnitPrice?: Quantity | null
  omUnitprice?: Quantity | null
  bidPrice?: Quantity | null
  omTaxrate?: Quantity | null
  /** Lumbrisk keeps the weight of a piece here. */
  materialTexture?: Quantity | null
  /** Its usual warehouse. */
  sgCode?: string
  sgName?: string
  availableQuantity?: Quantity | null
  packageSize?: Quantity | null
  omPackageSize?: Quantity | null
}
