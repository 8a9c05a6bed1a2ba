import type { PlacedRule, Rule } from '@/utils/rules'
import type { LineOrder, SalesEdition } from '../../edition'
import type { Product, SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import type { LineFields, Priced } from '../figures'
import type { Following } from './counted'

type Line = SalesOrderLine
/** Where it is said in the form of a line what is wrong with it. */
export type EntryPlace = 'salesUnit' | 'salesUnitQuantity' | 'meteringCoefficient' | 'omExpectedtime' | 'priceType'

/** In which units the user counts what is sold, and all that follows from that for a line. */
export interface Counting {
  /** Which rows `LineForm` has for it. */
  rows: 'salesUnits' | 'eitherUnit' | 'packages'
  /** In which fields its figures stand. */
  fields: LineFields
  /** The quantity that says how much is sold. */
  counted: 'salesUnitQuantity' | 'omQuantity'
  /** What follows from each quantity, and from all of them together. */
  follow: Following
  sums?: (line: Line, fields: LineFields, places: Places) => Partial<Line>
  /** The name of the unit in which it is paid for. */
  pricedUnit: (line: Line) => string | null | undefined

  /** What a line begins with beside what all have. */
  begin: (product: Product, order: LineOrder) => Partial<Line>
  /** How its product is packed. The first piece is only proposed: once packages are typed, it must not lie beside them. */
  packed?: (product: Product) => Partial<Line>
  /** The customer has a number and a price for each of his names of a product. Elsewhere these are only names. */
  namesHavePrices?: true

  /** Which of its prices and amounts are typed. The others follow. */
  typed: Priced[]
  /** Prices are agreed by the dozen, or from a sum. */
  calculates?: true
  /** What a price says of other units, once it was agreed. */
  agreed?: (line: Line) => Partial<Line>
  /** What is only worked out when the line is sent. */
  sent?: (line: Line) => Partial<Line>

  /** What is wrong with a line that was entered, and the same as it stands at the fields. */
  entryRules: (edition: SalesEdition, needsPrice: boolean) => Rule<Line>[]
  fieldRules: (edition: SalesEdition) => PlacedRule<Line, EntryPlace>[]
  /** What is wrong with a line of an order that is sent, and what has to be filled in. */
  orderRules: (needsPrice: boolean) => Rule<Line>[]
  filledIn?: (keyof Line)[]
}

/** What the customer may say of his own order. */
export const ofCustomer: Partial<Line> = { omCustDemand: '', custOmProductindex: '', custOmOrder: '' }
