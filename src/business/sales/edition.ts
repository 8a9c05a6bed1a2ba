import type { DictionaryEntry } from '@/api/account'
import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { Fields } from '@/components/cards/fields'
import type { FileStore } from '@/components/files/fileStore'
import type { Counting } from './lines/counting/counting'
import type { OrderFile, SalesOrder, SalesOrderLine } from './records'
import type { SalesService, UnitService } from './service'

/** What an edition does in its own way with sales orders: `editions` has them all. */
export interface SalesEdition {
  service: SalesService
  /** In which units the user counts what is sold, such as any unit or packages, with all that follows from that. */
  counting: Counting
  /** Where things are sold in any unit: what is known of units and of the prices in them. */
  units?: UnitService
  /** The service knows what a product costs in each unit. Otherwise it costs as much as its main units. */
  hasUnitPrices?: true
  /** What is sold in any unit may come in packages of several. */
  hasPackages?: true
  /** The price type of a line has to be chosen. */
  hasPriceTypes?: true
  /** What the card of a line shows beside its product, its quantity and its amount. */
  card: (withMoney?: boolean) => Fields<SalesOrderLine>
  /** A mark beside its quantity. */
  mark?: (line: SalesOrderLine) => string | undefined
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
  /** A line that is planned for a day of its own keeps it. */
  keepsOwnDays?: true
  /** The exchange rate of a customer who has none. Elsewhere it is that of his currency. */
  withoutRate?: '0'
  /** What the channels of customers are called, where that is the same for all tenants. */
  channelNames?: Record<string, string | undefined>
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

/** The currency of an order that is written, for the pages of products. */
export const currencyKey = 'mom-currencyItem'

/** What lines have to know of their order. */
export type LineOrder = Pick<
  SalesOrder,
  'custCode' | 'omFaccode' | 'omSettlcurrency' | 'omOrdertaxrate' | 'omExpectedtime' | 'omContracttime'
>
