import type { StoredFile } from '@/api/transfer'
import type { BatchProperty } from '@/components/batches/properties'
import type { LinkedFigures } from '@/utils/linkedFigures'

/** Services send quantities and amounts as numbers or as strings. */
export type Quantity = number | string

/**
 * A currency with its decimal places for unit prices and for amounts. An empty `…Str` field means that they are not configured.
 */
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
  /** "Y": the customer has a credit limit, so documents have to use the customer's currency. */
  enableCreditLimit?: string
  contactUser?: string
  contact?: string
  detailaddress?: string
  logisticsContact?: string
  logisticsWay?: string
  logisticsAdd?: string
}

/** A customer's own name for a product, as an option of a pick list. */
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

/** A file attached to an order or a delivery. `omEnclosuretext` is its name on the file server. */
export interface OrderFile extends StoredFile {
  omEnclosurename?: string
  omEnclosuretext?: string
}

/** The head of a sales order. */
export interface SalesOrder {
  id?: string
  /** Order number. */
  omOrder: string
  /** "0" draft, "2" submitted (in approval if there is an `approvalInstanceId`), "1" approved, "3" rejected. */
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
  /** Id of the user who is responsible for the order. */
  omMerchandiser: string
  omMerchandisercn: string
  /** Id of the user who wrote the order. */
  follower?: string
  followerName?: string
  omOrderdate: string
  /** Delivery date that the customer asked for. */
  omContracttime: string
  /** Planned delivery date. */
  omExpectedtime: string
  omSettlcurrency: string
  omSettlcurrencycn: string
  omExchangerate: Quantity
  /** Tax rate in percent. */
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
  /** True once the user has accepted the warning about incomplete bills of materials. */
  examineFlag: true | ''
  requiredApproval?: string | boolean
  approvalInstanceId?: string
  approvalInitUserName?: string
  approvalInitTime?: string
  /** "false": only the author may return the order to draft. */
  crossUserPermission?: string | boolean
  createdBy?: string
  /** Decimal places of unit prices and of amounts. */
  unitDecimal?: Quantity | null
  moneyDecimal?: Quantity | null
  // unconfirmed: the field name
  omTaxSaleAmount?: Quantity
  contractEnclosurelist?: OrderFile[] | null
  enclosureCrformlist?: OrderFile[] | null
}

/** An order as the service returns it. */
export interface StoredOrder extends SalesOrder {
  id: string
  omProductInfoList?: SalesOrderLine[] | null
}

/** A customer's own name, number and price for a product. */
export interface CustomerPrice {
  aliasName?: string
  custProPrice?: Quantity | null
  bidPrice?: Quantity | null
  itemNum?: string
}

/** A type of container, such as a box, or a pallet that holds boxes. */
export interface Container {
  omContainerName?: string
  /** Capacity in containers of the previous type; for the first type in main units. */
  omContainerCapacity?: Quantity | null
}

/** Fields of fireworks, which can be priced per shot. */
export interface ShotFacts {
  /** "ZHYH": fireworks with a price per shot. */
  productCategory?: string
  content?: Quantity | null
  numShots?: Quantity | null
}

/** Stock and delivered quantities of a product, in main units. */
export interface StockFigures {
  availableQuantity?: Quantity | null
  reserveQuantity?: Quantity | null
  inventoryQuantity?: Quantity | null
  haveDeliveredNumber?: Quantity | null
  omStockout?: Quantity | null
}

/** Fields that an order line copies from its product. */
export interface ProductFacts extends ShotFacts {
  /** The customer's names for the product, separated by commas. */
  aliasName?: string
  unitName?: string
  unitMeasure?: Quantity | null
  /** Auxiliary unit. One main unit equals `fzCoefficient` auxiliary units. */
  fzUnitCode?: string | null
  fzUnitName?: string | null
  fzUnitMeasure?: Quantity | null
  fzCoefficient?: Quantity | null
  /** "0": the coefficient differs from delivery to delivery, as with goods that are both counted and weighed. */
  fzFixedUnit?: Quantity | null
  itemAuxiliaryUnitList?: object[] | null
  /** "Y": the product is resold as purchased, so it has no bill of materials. */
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
  /** Image URLs, separated by commas. */
  imgUrl?: string
  thumbnailUrl?: string
  proPackageContainerList?: Container[] | null
}

/** A product that can be ordered. An order line copies most of its fields, some of them under other names. */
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
  /** The customer's number for the product. */
  itemNum?: string
  /** Version of the bill of materials. */
  verNo?: string
  productPropertyList?: BatchProperty[] | null
  omPropertyValues?: string | null
  properties?: string
  propertiesStr?: string
}

/** A line of a sales order. Editions store quantities and prices in different fields, as defined in `lines/counting`. */
export interface SalesOrderLine extends ProductFacts, StockFigures, Pick<LinkedFigures, 'calculatedFields'> {
  /** Key of the line within a form. Not sent to the service. */
  row_id?: string
  /** Position of the line in the request body. */
  index?: number
  omProductinfoid?: string
  omProductindex?: Quantity
  omProductmodel: string
  omProductname: string
  omProductspecification?: string
  omCustmaterialno?: string
  /** The customer's own order number and line number. */
  custOmOrder?: string
  custOmProductindex?: Quantity
  omCustProductName?: string
  omCustProductNameList?: CustomerName[] | null
  /** Special requirements of the customer. */
  omCustDemand?: string
  omBomversion?: string
  omBomtype?: string
  omBomConfig?: string
  omBomconfigName?: string
  omExpectedtime?: string
  omProductExpectedTime?: string
  /** Whether the line is a gift, which is free of charge. */
  omGiftTag?: boolean | string
  productPropertyList?: BatchProperty[] | null
  omPropertyValues?: string
  omProductProperties?: string
  omProductPropertiesStr?: string
  remark?: string

  /** Tax rate in percent. */
  omTaxrate?: Quantity
  /** List price without and with tax. */
  omPrice?: Quantity
  omTaxPrice?: Quantity
  bidPrice?: Quantity
  /** Factor on the list price: 0.9 for a discount of 10 %, 1 for none. */
  omDiscountrate?: Quantity
  omProAmount?: Quantity
  omTaxProAmount?: Quantity
  omSaleAmount?: Quantity
  omTaxSaleAmount?: Quantity
  omTaxAmount?: Quantity
  /** Price per shot. */
  eachIssuePrice?: Quantity | null
  /** The factory's own cost per unit, and for the whole line. */
  unitCost?: Quantity | null
  totalCost?: Quantity | null

  /** Quantity and prices in the main unit. */
  omQuantity?: Quantity | null
  omUnit?: string
  omUnitprice?: Quantity
  omTaxUnitPrice?: Quantity

  /** Quantity in the auxiliary unit. */
  fzQuantity?: Quantity | null
  /** "1": prices are per auxiliary unit. */
  isDefault?: Quantity

  /** Quantity and prices in the sales unit, such as boxes. One sales unit equals `meteringCoefficient` main units. */
  salesUnitQuantity?: Quantity | null
  salesUnit?: string
  salesUnitName?: string
  salesUnitMeasure?: Quantity | null
  meteringCoefficient?: Quantity | null
  hasCoefficient?: boolean
  /** Auxiliary units per main unit for the chosen sales unit. Falls back to `fzCoefficient`. */
  coefficient?: Quantity | null
  salesUnitprice?: Quantity
  salesTaxUnitPrice?: Quantity
  oldSalesUnitPrice?: Quantity | null
  maxCost?: Quantity | null
  minCost?: Quantity | null
  priceType?: string
  priceTypeName?: string

  /** Package size: `omPackagesize` in sales units, `omPackageSize` in main units. */
  omPackagesize?: Quantity | null
  omPackageSize?: Quantity | null
  /** Number of full packages, the quantity left over, and the number of packages including a partial one. */
  omPackageNum?: Quantity | null
  omRemainder?: Quantity | null
  omAllPackageNum?: Quantity | null
}

/** Names of the fields of a record that hold quantities or amounts. */
export type FigureField<Row> = {
  [Field in keyof Row]-?: Quantity extends NonNullable<Row[Field]> ? Field : never
}[keyof Row] &
  string

/** An ordered product that has not been delivered in full. */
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
  // unconfirmed: the field name
  createdBy?: string
  // unconfirmed: the field name
  omMerchandiser?: string
}
