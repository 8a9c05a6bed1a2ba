import type { Material, Quantity } from '@/business/purchasing/records'

/** Head of a purchase order. Further fields of a stored order are sent back unchanged. */
export interface OrderHead {
  id?: string
  orderNo?: string
  status?: string
  statusStr?: string
  vendorCode: string
  vendorName: string
  /** Code of the purchase type. */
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

/** Further data of a material, which is sent along with the order. */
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

/** Material selected for an order. */
export interface OrderedMaterial extends Material, MaterialFacts {
  auxiliaryQuantity?: Quantity
  convertOrderQuantity?: Quantity
  planArrivalDate?: string
}

export interface OrderFormLine extends Omit<Material, 'auxiliaryFixedUnit'>, MaterialFacts {
  /** Local key, which lines have even before they are stored. */
  row_id: string
  /** Purchase unit, and the number of main units in it. */
  convertOrderUnitCode?: string
  convertOrderUnitName?: string
  convertCoefficient: Quantity
  /** 1: the user has typed the coefficient. */
  cusCoefficientFlag: number
  /** Quantities in the purchase unit, the main unit and the auxiliary unit. */
  convertOrderQuantity: Quantity
  orderQuantity: Quantity
  auxiliaryOrderQuantity?: Quantity
  /** "1": the relation to the main unit is fixed; "0": the auxiliary quantity can be typed independently. */
  auxiliaryFixedUnit?: string | number | null
  /** List price per purchase unit, the percentage of it that remains after the discount, and the resulting price. */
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
  /** The supplier's specification and name of the material. Undefined until they are loaded. */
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
  // unconfirmed: the field name
  groupName?: string
}
