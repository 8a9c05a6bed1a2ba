import type { DictionaryEntry } from '@/api/account'
import { inEitherUnit, inMainUnits, inSalesUnits, type LineFields } from './lines/figures'
import type { SalesOrder } from './records'
import { createSalesService, createUnitService, type SalesService, type UnitService } from './service'

/** What an edition does in its own way with sales orders. */
export interface SalesEdition {
  service: SalesService
  /** In which fields its lines keep their figures. */
  fields: LineFields
  /** In which units the user counts what is sold: any unit, the main or the auxiliary one, or the main one in packages. */
  counts: 'salesUnits' | 'eitherUnit' | 'packages'
  /** Where things are sold in any unit: what is known of units and of the prices in them. */
  units?: UnitService
  /** The price type of a line has to be chosen. */
  hasPriceTypes?: true
  /** How many of a product a new line has. */
  firstQuantity: number | null | ''
  /** The tax rate that a new order begins with. */
  firstTaxRate: (rates: DictionaryEntry[]) => string | undefined
  /** A new order begins with the first factory, and with the question for its customer. */
  beginsAtOnce?: true
  /** What lines take over when it changes in the head. */
  passedOn: ('omOrdertaxrate' | 'omContracttime' | 'omExpectedtime' | 'omFaccode')[]
  /** Who has written the order goes along with it. */
  namesFollower?: true
  /** Where files go: along with what is saved, to a stored order at once, or both. */
  filesGoAlong?: true
  filesGoAtOnce?: true
  /** The stages of approval: the way is asked from the flows of lumbrisk, and a remark goes along. */
  hasRemark?: true
  /** Stored orders can be handed back. */
  handsBack?: true
  /** Where products are chosen, if not on a page of its own. */
  productPage?: string
}

const rateOf = (code: string) => (rates: DictionaryEntry[]) => rates.find(({ enCode }) => String(enCode) === code)?.enCode

const inAnyUnit = {
  fields: inSalesUnits,
  counts: 'salesUnits',
  passedOn: ['omOrdertaxrate', 'omContracttime', 'omExpectedtime', 'omFaccode'],
  filesGoAlong: true,
  handsBack: true,
} satisfies Partial<SalesEdition>

export const vantrelSales: SalesEdition = {
  ...inAnyUnit,
  service: createSalesService('/icrm/iom/web'),
  units: createUnitService('/icrm/iom/web'),
  firstQuantity: 1,
  firstTaxRate: rateOf('13'),
  namesFollower: true,
  filesGoAtOnce: true,
}

export const lumbriskSales: SalesEdition = {
  ...inAnyUnit,
  service: createSalesService('/ycrm/iom/web'),
  units: createUnitService('/ycrm/iom/web'),
  hasPriceTypes: true,
  firstQuantity: '',
  firstTaxRate: rateOf('0'),
  beginsAtOnce: true,
  hasRemark: true,
}

/** Quondel and bremoth. */
export const classicSales: SalesEdition = {
  service: createSalesService('/om'),
  fields: inEitherUnit,
  counts: 'eitherUnit',
  firstQuantity: null,
  firstTaxRate: ([first]) => first?.enCode,
  passedOn: ['omOrdertaxrate'],
  filesGoAtOnce: true,
  handsBack: true,
}

export const kelvarnSales: SalesEdition = {
  ...classicSales,
  handsBack: undefined,
  productPage: '/pages/_bremoth/kzrmom/productSelect/index',
}

export const arvelinSales: SalesEdition = {
  ...classicSales,
  fields: inMainUnits,
  counts: 'packages',
  firstQuantity: 1,
  firstTaxRate: () => undefined,
  hasRemark: true,
}

/** The currency of an order that is written, for the pages of products. */
export const currencyKey = 'mom-currencyItem'

/** What lines have to know of their order. */
export type LineOrder = Pick<
  SalesOrder,
  'custCode' | 'omFaccode' | 'omSettlcurrency' | 'omOrdertaxrate' | 'omExpectedtime' | 'omContracttime'
>
