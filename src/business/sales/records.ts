import type { StoredFile } from '@/api/transfer'
import type { BatchProperty } from '@/components/batches/properties'
import type { LinkedFigures } from '@/utils/linkedFigures'

/** Services give quantities and money as numbers or as texts. */
export type Quantity = number | string

/** The decimal places of a currency: those of prices, and those of amounts. Where the text is empty, nobody has set them. */
export interface Currency {
  currencyCode: string
  currencyName?: string
  exchangeRate?: Quantity | null
  unitDecimal?: Quantity | null
  unitDecimalStr?: Quantity | null
  moneyDecimal?: Quantity | null
  moneyDecimalStr?: Quantity | null
}

export interface Customer {
  customerCode: string
  customerName: string
  customerAbbr?: string
  channelType?: string
  channelTypeCn?: string
  businessLeader?: string
  businessLeaderName?: string
  settlementCurrency?: string
  settlementCurrencycn?: string
  exchangeRate?: Quantity | null
  /** "Y": what he may owe is limited, so his currency stays. */
  enableCreditLimit?: string
  contactUser?: string
  contact?: string
  detailaddress?: string
  logisticsContact?: string
  logisticsWay?: string
  logisticsAdd?: string
}

/** One of the names that a customer has for a product, as it is offered to be picked. */
export interface CustomerName extends CustomerPrice {
  label?: string
  value?: string
}

export interface Contact {
  contactUser?: string
  contactWay?: string
  contactAddress?: string
}

export interface Factory {
  facCode: string
  facDesc: string
}

/** A file of an order. The service keeps it under `omEnclosuretext`. */
export interface OrderFile extends StoredFile {
  omEnclosurename?: string
  omEnclosuretext?: string
}

/** The head of a sales order. */
export interface SalesOrder {
  id?: string
  /** Its number. */
  omOrder: string
  /** "0" a draft, "2" submitted, or in approval with `approvalInstanceId`, "1" passed. */
  omState: string
  omStateCn?: string
  omOrdertype: string
  omOrderTypeCn: string
  custCode: string
  custName: string
  custAbbr?: string
  omCustchannel?: string
  omCustchannelCn?: string
  omFaccode: string
  omFacname: string
  /** Who looks after the order. */
  omMerchandiser: string
  omMerchandisercn: string
  /** Who has written it. */
  follower?: string
  followerName?: string
  omOrderdate: string
  /** When the customer wants it. */
  omContracttime: string
  /** When it is planned to be delivered. */
  omExpectedtime: string
  omSettlcurrency: string
  omSettlcurrencycn: string
  omExchangerate: Quantity
  /** In percent. */
  omOrdertaxrate: Quantity
  omContractNo?: string
  omContractforcetime?: string
  omTradeterms?: string
  remark: string
  omNewcontact: string
  omNewcontactinfo: string
  omNewcustomeradd: string
  omLogcontact: string
  omLogcontactinfo: string
  omLogcustomeradd: string
  /** True once the user has accepted that bills of materials are incomplete. */
  examineFlag: true | ''
  requiredApproval?: string | boolean
  approvalInstanceId?: string
  approvalInitUserName?: string
  approvalInitTime?: string
  /** "false": only who has written it may hand it back. */
  crossUserPermission?: string | boolean
  createdBy?: string
  /** The decimal places of its prices, and those of its amounts. */
  unitDecimal?: Quantity | null
  moneyDecimal?: Quantity | null
  // unconfirmed
  omTaxSaleAmount?: Quantity
  contractEnclosurelist?: OrderFile[] | null
  enclosureCrformlist?: OrderFile[] | null
}

/** An order as the service gives it. */
export interface StoredOrder extends SalesOrder {
  id: string
  omProductInfoList?: SalesOrderLine[] | null
}

/** What a customer calls a product, and what he pays for it. */
export interface CustomerPrice {
  aliasName?: string
  custProPrice?: Quantity | null
  bidPrice?: Quantity | null
  itemNum?: string
}

/** A container in which packages are packed in turn. */
export interface Container {
  omContainerName?: string
  /** How many of the containers before fit in, of the first one how many main units. */
  omContainerCapacity?: Quantity | null
}

/** What fireworks say of their shots. */
export interface ShotFacts {
  /** "ZHYH": fireworks that may be priced by the shot. */
  productCategory?: string
  content?: Quantity | null
  numShots?: Quantity | null
}

/** What is in stock of a product, and what has left of it, in main units. */
export interface StockFigures {
  availableQuantity?: Quantity | null
  reserveQuantity?: Quantity | null
  inventoryQuantity?: Quantity | null
  haveDeliveredNumber?: Quantity | null
  omStockout?: Quantity | null
}

/** What the line of an order takes over from its product as it is. */
export interface ProductFacts extends ShotFacts {
  /** What the customer calls it: names with "," between them. */
  aliasName?: string
  unitName?: string
  unitMeasure?: Quantity | null
  /** Of the auxiliary unit a main one has `fzCoefficient`. */
  fzUnitCode?: string | null
  fzUnitName?: string | null
  fzUnitMeasure?: Quantity | null
  fzCoefficient?: Quantity | null
  /** "0": every delivery may have another coefficient. */
  fzFixedUnit?: Quantity | null
  itemAuxiliaryUnitList?: object[] | null
  /** "Y": sold as it is bought, so it has no bill of materials. */
  isDirectSelling?: string
  bomMaintain?: string
  drawNum?: string
  omRouteCode?: string
  omRouteName?: string
  itemCategorysCode?: string
  itemCategorysName?: string
  itemType?: string
  itemTypeName?: string
  productCategoryName?: string
  /** Addresses with "," between them. */
  imgUrl?: string
  thumbnailUrl?: string
  proPackageContainerList?: Container[] | null
}

/** A product as it is offered. Most of it goes on into the line of an order under the same or another name. */
export interface Product extends ProductFacts, StockFigures {
  itemCode: string
  itemName: string
  itemSpec?: string
  unitCode?: string
  packageSize?: Quantity | null
  bidPrice?: Quantity | null
  omUnitprice?: Quantity | null
  omDiscountrate?: Quantity | null
  productPriceInfoList?: CustomerPrice[] | null
  /** How the customer numbers it. */
  itemNum?: string
  /** The version of its bill of materials. */
  verNo?: string
  productPropertyList?: BatchProperty[] | null
  omPropertyValues?: string | null
  properties?: string
  propertiesStr?: string
}

/** The line of a sales order. Editions keep their figures in different fields of it: `lines/counting` says in which. */
export interface SalesOrderLine extends ProductFacts, StockFigures, Pick<LinkedFigures, 'workedOut'> {
  /** Tells the lines of a form apart; it is not sent. */
  row_id?: string
  /** Where it stands in an order that is sent. */
  index?: number
  omProductinfoid?: string
  omProductindex?: Quantity
  omProductmodel: string
  omProductname: string
  omProductspecification?: string
  omCustmaterialno?: string
  /** The order of the customer, and its line there. */
  custOmOrder?: string
  custOmProductindex?: Quantity
  omCustProductName?: string
  omCustProductNameList?: CustomerName[] | null
  /** What the customer wants of it. */
  omCustDemand?: string
  omBomversion?: string
  omBomtype?: string
  omBomConfig?: string
  omBomconfigName?: string
  omExpectedtime?: string
  omProductExpectedTime?: string
  /** Given away: it costs nothing. */
  omGiftTag?: boolean | string
  productPropertyList?: BatchProperty[] | null
  omPropertyValues?: string
  omProductProperties?: string
  omProductPropertiesStr?: string
  remark?: string

  /** In percent. */
  omTaxrate?: Quantity
  /** What the product costs without a discount, without and with tax. */
  omPrice?: Quantity
  omTaxPrice?: Quantity
  bidPrice?: Quantity
  /** 1 for no discount. */
  omDiscountrate?: Quantity
  omProAmount?: Quantity
  omTaxProAmount?: Quantity
  omSaleAmount?: Quantity
  omTaxSaleAmount?: Quantity
  omTaxAmount?: Quantity
  /** What a shot costs. */
  eachIssuePrice?: Quantity | null
  /** What it costs the factory: one unit, and all of them. */
  unitCost?: Quantity | null
  totalCost?: Quantity | null

  /** In the main unit. */
  omQuantity?: Quantity | null
  omUnit?: string
  omUnitprice?: Quantity
  omTaxUnitPrice?: Quantity

  /** In the auxiliary unit. */
  fzQuantity?: Quantity | null
  /** "1": prices and amounts are those of the auxiliary unit. */
  isDefault?: Quantity

  /** In the unit of the sale, which has `meteringCoefficient` main units. */
  salesUnitQuantity?: Quantity | null
  salesUnit?: string
  salesUnitName?: string
  salesUnitMeasure?: Quantity | null
  meteringCoefficient?: Quantity | null
  hasCoefficient?: boolean
  /** Auxiliary units of a main unit, where the sales unit has some of its own. */
  coefficient?: Quantity | null
  salesUnitprice?: Quantity
  salesTaxUnitPrice?: Quantity
  oldSalesUnitPrice?: Quantity | null
  maxCost?: Quantity | null
  minCost?: Quantity | null
  priceType?: string
  priceTypeName?: string

  /** How many are in a package: of the units of the sale, and of main units. */
  omPackagesize?: Quantity | null
  omPackageSize?: Quantity | null
  /** Full packages, what is left over, and how many packages that makes. */
  omPackageNum?: Quantity | null
  omRemainder?: Quantity | null
  omAllPackageNum?: Quantity | null
}

/** The fields of a record in which quantities or money stand. */
export type FigureField<Row> = {
  [Field in keyof Row]-?: Quantity extends NonNullable<Row[Field]> ? Field : never
}[keyof Row] &
  string

/** What is still missing of an ordered product. */
export interface ShortageRow {
  id?: string
  omOrder?: string
  omProductmodel?: string
  omProductname?: string
  custName?: string
  omOrderdate?: string
  omContracttime?: string
  omUnit?: string
  quantity?: Quantity | null
  omStockoutAll?: Quantity | null
  unShipStock?: Quantity | null
  stockQuantity?: Quantity | null
  // unconfirmed
  createdBy?: string
  // unconfirmed
  omMerchandiser?: string
}
