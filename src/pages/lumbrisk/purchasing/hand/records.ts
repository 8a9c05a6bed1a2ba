import type { ArrivalLine, PurchaseArrival, Quantity } from '@/business/purchasing/records'
import type { HandledBy } from '../service'
import type { Auxiliary } from '../units'

/** Additional cost of an arrival, such as freight. */
export interface Cost {
  costItem?: string
  costAmount?: Quantity
  remark?: string
}

/** Manual arrival, which was not created from purchase orders. */
export interface HandArrival extends PurchaseArrival, HandledBy {
  arrivalDate?: string
  arrivalCostsList?: Cost[]
}

/** Material in a manual arrival, with its delivery unit and its price. */
export interface HandLine extends ArrivalLine, Auxiliary {
  unitCode?: string
  auxiliaryFixedUnit?: string | number
  auxiliaryUnitQuantity?: Quantity
  /** 1: the user has typed the conversion coefficient. */
  cusCoefficientFlag?: number
  taxRate?: Quantity
  arrivalNo?: string
  arrivalPrice?: Quantity
  arrivalAmount?: Quantity
  packageSize?: Quantity
  remainder?: Quantity
}
