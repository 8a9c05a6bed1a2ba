import type { DictionaryEntry } from '@/api/account'
import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { Fields } from '@/components/cards/fields'
import type { FileStore } from '@/components/files/fileStore'
import type { Counting } from './lines/counting/counting'
import type { OrderFile, SalesOrder, SalesOrderLine } from './records'
import type { SalesService, UnitService } from './service'

/** How sales orders differ between editions. The folder `editions` has one record for each. */
export interface SalesEdition {
  service: SalesService
  /** The units in which quantities are entered, and the calculations that depend on them. */
  counting: Counting
  /** Client for units and their prices. Only for editions that sell in any unit. */
  units?: UnitService
  /** The service has a price for each sales unit. Elsewhere the price is calculated from that of the main unit. */
  hasUnitPrices?: true
  /** Lines have a package size in sales units. */
  hasPackages?: true
  /** Each line needs a price type. */
  hasPriceTypes?: true
  /** Further fields on the card of a line, below product, quantity and amount. */
  cardFields: (withMoney?: boolean) => Fields<SalesOrderLine>
  /** Tag beside the quantity on the card of a line. */
  cardTag?: (line: SalesOrderLine) => string | undefined
  /** `omGiftTag` stays "true" or "false", as the service sends it. Elsewhere it is a boolean. */
  hasTextGiftTag?: true
  /** Stored lines lack the customer's product names, which are then loaded separately. */
  loadsCustomerNames?: true
  /** Lines are validated again when the order is sent, not only when each line is entered. */
  checksLinesOnSend?: true
  /** Quantity of a new line. */
  initialQuantity: number | null | ''
  /** Tax rate of a new order. */
  initialTaxRate: (rates: DictionaryEntry[]) => string | undefined
  /** A new order preselects the first factory and opens the customer picker. */
  startsWithCustomer?: true
  /** Fields of the head whose changes are applied to the lines. */
  fieldsPassedToLines: ('omSettlcurrency' | 'omOrdertaxrate' | 'omContracttime' | 'omExpectedtime' | 'omFaccode')[]
  /** A line with a planned date of its own keeps it when the date in the head changes. */
  keepsLineDates?: true
  /** Exchange rate for a customer without one. Elsewhere it is the rate of the currency. */
  defaultExchangeRate?: '0'
  /** Labels of the customer channels by their codes, if all tenants have the same. */
  channelNames?: Record<string, string | undefined>
  /** Orders are sent with their author, in `follower`. */
  sendsFollower?: true
  /** Storage for attached files. Undefined if orders have none. */
  files?: FileStore<OrderFile>
  /** The request body of an order includes its files. */
  sendsFilesWithOrder?: true
  /** Changes to the files of a stored order are saved at once. */
  savesFilesAtOnce?: true
  /** A remark can be added when an order is sent for approval. */
  hasRemark?: true
  /** Source of the approval templates. Defaults to the sales service. */
  templates?: FlowTemplates
  /** While an order is edited, its currency is stored under `currencyKey` for the product pages. */
  storesCurrency?: true
  /** All users see prices and amounts. Elsewhere the service decides who does. */
  showsMoney?: true
  /** Stored orders have decimal places of their own, which stay when those of the currency change. */
  storesDecimalPlaces?: true
  /** Decimal places of the order totals. By default these are not rounded. */
  totalPlaces?: number
  /** Submitted orders can be returned to draft. */
  handsBack?: true
  /** Address of the product page, if the edition has none of its own. */
  productPage?: string
}

/** Storage key for the currency of the order that is being edited. */
export const currencyKey = 'mom-currencyItem'

/** The fields of an order that its lines depend on. */
export type LineOrder = Pick<
  SalesOrder,
  'custCode' | 'omFaccode' | 'omSettlcurrency' | 'omOrdertaxrate' | 'omExpectedtime' | 'omContracttime'
>
