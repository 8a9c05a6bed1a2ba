import type { DictionaryEntry } from '@/api/account'
import { documentTemplates } from '@/components/approval/documentTemplates'
import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { FileStore } from '@/components/files/fileStore'
import { searchingHere } from './customers/customer'
import { orderFiles } from './files'
import { inEitherUnit, inMainUnits, inSalesUnits, type LineFields } from './lines/figures'
import type { OrderFile, SalesOrder } from './records'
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
  /** The service knows what a product costs in each unit. Otherwise it costs as much as its main units. */
  hasUnitPrices?: true
  /** What is sold in any unit may come in packages of several. */
  hasPackages?: true
  /** The price type of a line has to be chosen. */
  hasPriceTypes?: true
  /** The mark of a gift stays a text, as the service has it. */
  marksGiftsByText?: true
  /** Stored lines come without the names that their customer has for the products. */
  asksNames?: true
  /** Lines are checked once more when their order is sent, not only as each of them is entered. */
  checksLines?: true
  /** How many of a product a new line has. */
  firstQuantity: number | null | ''
  /** The tax rate that a new order begins with. */
  firstTaxRate: (rates: DictionaryEntry[]) => string | undefined
  /** A new order begins with the first factory, and with the question for its customer. */
  beginsAtOnce?: true
  /** What lines take over when it changes in the head. */
  passedOn: ('omSettlcurrency' | 'omOrdertaxrate' | 'omContracttime' | 'omExpectedtime' | 'omFaccode')[]
  /** Who has written the order goes along with it. */
  namesFollower?: true
  /** Where the files of orders lie, if they have some. */
  files?: FileStore<OrderFile>
  /** Where files go: along with what is saved, to a stored order at once, or both. */
  filesGoAlong?: true
  filesGoAtOnce?: true
  /** Whoever sends an order for approval may add a remark. */
  hasRemark?: true
  /** The ways of approval, where the sales service does not know them. */
  templates?: FlowTemplates
  /** While an order is written, its currency lies in the store for the pages of products, under `currencyKey`. */
  storesCurrency?: true
  /** Everybody who sees orders also sees their prices and amounts. */
  showsMoney?: true
  /** A stored order says itself to how many decimal places it is reckoned, whatever has become of its currency. */
  keepsPlaces?: true
  /** To how many decimal places the amounts of a whole order are rounded, where that is not left to the currency. */
  totalPlaces?: number
  /** Stored orders can be handed back. */
  handsBack?: true
  /** Where products are chosen, if not on a page of its own. */
  productPage?: string
}

const rateOf = (code: string) => (rates: DictionaryEntry[]) => rates.find(({ enCode }) => String(enCode) === code)?.enCode

const inAnyUnit = {
  fields: inSalesUnits,
  counts: 'salesUnits',
  passedOn: ['omSettlcurrency', 'omOrdertaxrate', 'omContracttime', 'omExpectedtime', 'omFaccode'],
  filesGoAlong: true,
  handsBack: true,
} satisfies Partial<SalesEdition>

export const vantrelSales: SalesEdition = {
  ...inAnyUnit,
  service: createSalesService('/icrm/iom/web'),
  // unconfirmed
  files: orderFiles('/icrm'),
  units: createUnitService('/icrm/iom/web'),
  checksLines: true,
  firstQuantity: 1,
  firstTaxRate: rateOf('13'),
  namesFollower: true,
  filesGoAtOnce: true,
}

export const lumbriskSales: SalesEdition = {
  ...inAnyUnit,
  service: createSalesService('/ycrm/iom/web'),
  files: orderFiles('/ycrm'),
  units: createUnitService('/ycrm/iom/web'),
  hasUnitPrices: true,
  hasPackages: true,
  hasPriceTypes: true,
  firstQuantity: '',
  firstTaxRate: rateOf('0'),
  beginsAtOnce: true,
  hasRemark: true,
  templates: documentTemplates('om', 'OrderList'),
}

/** Quondel and bremoth. */
export const classicSales: SalesEdition = {
  service: createSalesService('/om'),
  // unconfirmed
  files: orderFiles('/om'),
  fields: inEitherUnit,
  counts: 'eitherUnit',
  checksLines: true,
  firstQuantity: null,
  firstTaxRate: ([first]) => first?.enCode,
  passedOn: ['omSettlcurrency', 'omOrdertaxrate'],
  asksNames: true,
  filesGoAtOnce: true,
  storesCurrency: true,
  handsBack: true,
}

export const kelvarnSales: SalesEdition = {
  ...classicSales,
  handsBack: undefined,
  productPage: '/pages/_bremoth/kzrmom/productSelect/index',
}

export const arvelinSales: SalesEdition = {
  ...classicSales,
  service: searchingHere(classicSales.service),
  files: undefined,
  showsMoney: true,
  keepsPlaces: true,
  totalPlaces: 2,
  fields: inMainUnits,
  counts: 'packages',
  marksGiftsByText: true,
  passedOn: ['omSettlcurrency', 'omOrdertaxrate', 'omFaccode'],
  firstQuantity: 1,
  firstTaxRate: () => '',
  hasRemark: true,
}

/** The currency of an order that is written, for the pages of products. */
export const currencyKey = 'mom-currencyItem'

/** What lines have to know of their order. */
export type LineOrder = Pick<
  SalesOrder,
  'custCode' | 'omFaccode' | 'omSettlcurrency' | 'omOrdertaxrate' | 'omExpectedtime' | 'omContracttime'
>
