import type { PlacedRule, Rule } from '@/utils/rules'
import type { LineOrder, SalesEdition } from '../../edition'
import type { Product, SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import type { LineFields, PriceFigure } from '../figures'
import type { FollowRules } from './countedFields'

type Line = SalesOrderLine
/** Fields of the line form that show their own error message. */
export type EntryPlace = 'salesUnit' | 'salesUnitQuantity' | 'meteringCoefficient' | 'omExpectedtime' | 'priceType'

/** The units in which quantities are entered, with the calculations and checks that depend on them. */
export interface Counting {
  /** The quantity rows that `LineForm` shows. */
  rows: 'salesUnits' | 'eitherUnit' | 'packages'
  /** The fields that hold quantities, prices and amounts. */
  fields: LineFields
  /** The quantity field that every line has to have filled in. */
  countedField: 'salesUnitQuantity' | 'omQuantity'
  /** Recalculates the quantities after an entry. */
  fieldsFromEntry: FollowRules
  /** Recalculates further fields after any entry. */
  totalFields?: (line: Line, fields: LineFields, places: Places) => Partial<Line>
  /** Name of the unit that the price refers to. */
  pricedUnit: (line: Line) => string | null | undefined

  /** Initial values of a new line, besides those that all editions share. */
  initialFields: (product: Product, order: LineOrder) => Partial<Line>
  /**
   * Package size of a new line. It is set last, so that the proposed quantity of 1 does not
   * become a remainder beside entered packages.
   */
  packageFields?: (product: Product) => Partial<Line>
  /** Each of the customer's names for a product has its own number and price. */
  namesHavePrices?: true

  /** The prices and amounts that can be entered. The others are calculated. */
  editableFigures: PriceFigure[]
  /** Price fields accept calculations, such as "12*3". */
  canCalculate?: true
  /** Further fields that follow from an entered price, such as the price per main unit. */
  fieldsFromPrice?: (line: Line) => Partial<Line>
  /** Fields that are only calculated for the request body. */
  fieldsForRequest?: (line: Line) => Partial<Line>

  /** Checks when a line is confirmed. */
  entryRules: (edition: SalesEdition, needsPrice: boolean) => Rule<Line>[]
  /** Checks when a line is confirmed, with messages that are shown at the fields. */
  fieldRules: (edition: SalesEdition) => PlacedRule<Line, EntryPlace>[]
  /** Checks of each line when the order is sent. */
  orderRules: (needsPrice: boolean) => Rule<Line>[]
  /** Fields that must not be empty when the order is sent. */
  requiredFields?: (keyof Line)[]
}

/** Empty values for the customer's requirements, order number and line number. */
export const emptyCustomerFields: Partial<Line> = { omCustDemand: '', custOmProductindex: '', custOmOrder: '' }
