import { cutDecimal, decimal, storedNumber } from '@/utils/decimal'
import type { Quantity, SalesOrderLine } from '../../records'

/**
 * The fields by which the user enters how much is sold: a quantity in one of the units,
 * the priced unit (`isDefault`), or packages.
 */
export type CountedField = Extract<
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

/** A line whose quantities are entered in a `QuantityRow`. */
export interface CountedLine {
  line: object
  /** Names of the quantity fields, if they differ from those of an order. */
  names?: Partial<Record<CountedField, string>>
  /** `noteEnteredQuantity` is called while the user types a quantity, which from then on replaces a proposed or calculated one. */
  unit?: { noteEnteredQuantity: (countedField: CountedField) => void }
  /** Recalculates the line after an entry. Returns a message if the user has to check the result. */
  count: (countedField: CountedField) => string | void
}

/** For each field that can be entered: the other fields that follow from its new value. */
export type FollowRules = Partial<Record<CountedField, (line: SalesOrderLine, round: Round) => Partial<SalesOrderLine>>>
export type Round = (value: number, places: number) => number

export const number = (value: unknown) => storedNumber(value) ?? 0

/** Decimal places of a unit. Defaults to 6, so that hardly a digit is lost. */
export const placesOf = (places?: Quantity | null) => storedNumber(places) ?? 6

/** Whether the coefficient between the two units differs from sale to sale, as with goods that are both counted and weighed. */
export const hasVariableCoefficient = ({ fzFixedUnit }: SalesOrderLine) => String(fzFixedUnit) === '0'

/** The number of full packages, and the quantity left over. */
export function inPackages(quantity: unknown, size: unknown) {
  const count = cutDecimal(decimal(quantity).div(decimal(size)), 0)
  return { omPackageNum: count.toNumber(), omRemainder: decimal(quantity).minus(decimal(size).times(count)).toNumber() }
}
