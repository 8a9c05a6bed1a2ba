import { cutDecimal, decimal, storedNumber } from '@/utils/decimal'
import type { Quantity, SalesOrderLine } from '../../records'

/** How the user says how much is sold: a quantity in one of the units, the unit itself, or packages. */
export type Counted = Extract<
  keyof SalesOrderLine,
  | 'salesUnitQuantity'
  | 'omQuantity'
  | 'fzQuantity'
  | 'isDefault'
  | 'omPackagesize'
  | 'omPackageSize'
  | 'omPackageNum'
  | 'omRemainder'
>

/** A line whose quantities are typed. */
export interface CountedLine {
  line: object
  /** Under which fields they stand, where not under those of an order. */
  names?: Partial<Record<Counted, string>>
  /** A quantity was typed, and what was proposed before no longer counts. */
  unit?: { counts: (counted: Counted) => void }
  /** Something was counted, and the rest follows. Gives what the user has to see of that, such as why it is not as he typed it. */
  count: (counted: Counted) => string | void
}

/** What follows from each of them, once the line has it. */
export type Following = Partial<Record<Counted, (line: SalesOrderLine, round: Round) => Partial<SalesOrderLine>>>
export type Round = (value: number, places: number) => number

export const number = (value: unknown) => storedNumber(value) ?? 0

/** Where nobody knows the places of a unit, hardly a digit is lost. */
export const placesOf = (places?: Quantity | null) => storedNumber(places) ?? 6

/** Every sale may have another relation between the two units, as with goods that are counted and weighed. */
export const isFree = ({ fzFixedUnit }: SalesOrderLine) => String(fzFixedUnit) === '0'

/** How many packages are full, and what is left over. */
export function inPackages(quantity: unknown, size: unknown) {
  const count = cutDecimal(decimal(quantity).div(decimal(size)), 0)
  return { omPackageNum: count.toNumber(), omRemainder: decimal(quantity).minus(decimal(size).times(count)).toNumber() }
}
