import type { ArrivalLine, Material, PurchaseArrival, Quantity } from '@/business/purchasing/records'
import type { LinkedFigures } from '@/utils/linkedFigures'

/** An arrival with the fields that only the standard edition has. */
export interface StandardArrival extends PurchaseArrival {
  purchaser?: string
  purchaserId?: string
  /** Number of the sales order for which the goods were bought. `salesOrderLineNo` is its line. */
  salesOrderNoList?: string
  salesOrderLineNo?: string
}

/** An arrival line with packages, a price and an auxiliary unit. */
export interface PricedLine extends ArrivalLine, Pick<LinkedFigures, 'calculatedFields'> {
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  /** Decimal places of the auxiliary unit. */
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: Quantity | null
  auxiliaryUnitQuantity?: Quantity
  /** All auxiliary units of the material. */
  auxiliaryInfo?: Material['auxiliaryInfo']
  /** Quantity in a full package. `boxNum` counts the full packages, and `remainder` is the rest. */
  packageSize?: Quantity
  remainder?: Quantity
  arrivalPrice?: Quantity
  arrivalAmount?: Quantity
}
