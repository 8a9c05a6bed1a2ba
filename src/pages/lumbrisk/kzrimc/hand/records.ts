import type { ArrivalLine, PurchaseArrival, Quantity } from '@/business/purchasing/records'
import type { Handled } from '../service'
import type { Auxiliary } from '../units'

/** What an arrival costs beside its goods. */
export interface Cost {
  costItem?: string
  costAmount?: Quantity
  remark?: string
}

/** An arrival that nobody has ordered. */
export interface HandArrival extends PurchaseArrival, Handled {
  arrivalDate?: string
  arrivalCostsList?: Cost[]
}

/** One of its materials, delivered in a unit of its own, with what it costs. */
export interface HandLine extends ArrivalLine, Auxiliary {
  unitCode?: string
  auxiliaryFixedUnit?: string | number
  auxiliaryUnitQuantity?: Quantity
  /** 1: the factor between the units was typed. */
  cusCoefficientFlag?: number
  taxRate?: Quantity
  arrivalNo?: string
  arrivalPrice?: Quantity
  arrivalAmount?: Quantity
  packageSize?: Quantity
  remainder?: Quantity
}
