import type { ArrivalLine, Material, PurchaseArrival, Quantity } from '@/business/purchasing/records'
import type { LinkedFigures } from '@/utils/linkedFigures'

/** An arrival with what only this edition enters. */
export interface StandardArrival extends PurchaseArrival {
  purchaser?: string
  purchaserId?: string
  /** The sales order for which the goods were bought, and its line. */
  salesOrderNoList?: string
  salesOrderLineNo?: string
}

/** A line with its packages, its price, and the same quantity in a second unit. */
export interface PricedLine extends ArrivalLine, Pick<LinkedFigures, 'workedOut'> {
  auxiliaryUnitCode?: string
  auxiliaryUnitName?: string
  /** Decimal places in that unit. */
  auxiliaryUnitMeasure?: number | string | null
  /** Auxiliary units in one main unit. */
  coefficient?: Quantity | null
  auxiliaryUnitQuantity?: Quantity
  /** The auxiliary units that the material has. */
  auxiliaryInfo?: Material['auxiliaryInfo']
  /** How much is in a package, and what is left beside the full ones (`boxNum`). */
  packageSize?: Quantity
  remainder?: Quantity
  arrivalPrice?: Quantity
  arrivalAmount?: Quantity
}
