import type { Material, Quantity } from '@/business/purchasing/records'

/** The head of a purchase order. What a stored one has beside these fields goes back as it came. */
export interface OrderHead {
  id?: string
  orderNo?: string
  status?: string
  statusStr?: string
  vendorCode: string
  vendorName: string
  /** The purchase type. */
  segment3: string
  purchaseTypeName: string
  orderDate: string
  planArrivalDate: string
  purchugGroupCode: string
  purchugGroupName: string
  purchaser: string
  purchaserName: string
  taxRate: Quantity
  contactUser: string
  contact: string
  remark: string
}

export interface StoredOrder extends OrderHead {
  purchaseOrderDetailInfoVOS?: OrderFormLine[] | null
}

/** What is known of a material beside its units, and goes along with the order. */
interface MaterialFacts {
  itemDesc?: string
  auxiliaryUnitName?: string
  purchasePriceHigh?: Quantity
  purchasePriceLow?: Quantity
  purchasePriceNew?: Quantity
  stockQuantity?: Quantity
  availableQuantity?: Quantity
  batchProjectJson?: unknown
  projectJson?: unknown
  imgUrl?: string
}

/** A material as it is chosen for an order. */
export interface OrderedMaterial extends Material, MaterialFacts {
  auxiliaryQuantity?: Quantity
  convertOrderQuantity?: Quantity
  planArrivalDate?: string
}

export interface OrderFormLine extends Omit<Material, 'auxiliaryFixedUnit'>, MaterialFacts {
  /** Tells the lines apart, also those that are not stored yet. */
  row_id: string
  /** The unit in which it is bought, and how many main units it has. */
  convertOrderUnitCode?: string
  convertOrderUnitName?: string
  convertCoefficient: Quantity
  /** 1: that was typed. */
  cusCoefficientFlag: number
  /** In the purchase unit, in the main unit and in the auxiliary one. */
  convertOrderQuantity: Quantity
  orderQuantity: Quantity
  auxiliaryOrderQuantity?: Quantity
  /** "1": a main unit always has as many of them; "0": they may also be counted apart. */
  auxiliaryFixedUnit?: string | number | null
  /** What the supplier asks for a purchase unit, and what is left of it after the discount, in percent. */
  purchasePrice: Quantity
  discountRate: Quantity
  discountPrice: Quantity
  purchaseAmount: Quantity
  taxRate: Quantity
  planArrivalDate?: string
  purchugGroupCode?: string
  purchugGroupName?: string
  initStockQuantity?: Quantity
  initAvailableQuantity?: Quantity
  /** How the supplier names it. Nothing: that is not known yet. */
  vendorMaterialSpec?: string
  vendorProductName?: string
  printContentList?: PrintContent[]
  printContentValueStr?: string
  unitDecimal?: number
  remark?: string
}

export interface PrintContent {
  printValue?: string
}

export interface PurchaseGroup {
  groupCode: string
  // unconfirmed
  groupName?: string
}
