import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { SalesEdition } from '../edition'
import type { WarningWords } from '../warning'
import type { Sending, SentAlong } from './bodies'
import type { Cancelling } from './cancelling'
import type { Check } from './checks'
import type { DocumentCounting } from './lines/counting'
import type { FindFault } from './lines/rules'
import type { deliveryTotals } from './lines/totals'
import type { CustomerProduct, DeliveredFrom, DeliveryLine } from './records'
import type { DeliveryService } from './service'

/** What an edition does in its own way with deliveries. `../editions` has them all. */
export interface DeliveryEdition {
  /** Its orders: whose customers, currencies, units and files these are too. */
  sales: SalesEdition
  service: DeliveryService
  /** In which units the user counts what leaves, and in which fields of a line that stands. */
  counting: DocumentCounting<DeliveryLine>
  /**
   * From what the lines may come. Where there are two ways, the head says which one is taken. Without "order", what was ordered is
   * delivered on a page of its own: `orderDelivery`.
   */
  from: DeliveredFrom[]
  /** The field in which a line names the warehouse that it leaves, if it is not `omDeliverstockName`. */
  warehouseName?: 'omDeliverstockcn'
  /** All that still waits of an order is proposed to leave. Elsewhere each quantity is typed. */
  proposesQuantity?: true
  /** The line of a product that nobody has ordered. */
  ofProduct?: (product: CustomerProduct) => DeliveryLine
  /** What leaves also has a volume and a weight. */
  isMeasured?: true
  /** What lines have to keep to, by what they are from. */
  lineFaults: Partial<Record<DeliveredFrom, FindFault>>
  /** What is checked before it is sent, in the order of the messages. */
  checks: Check[]
  /** What goes along with head and lines. */
  sentAlong?: (totals: ReturnType<typeof deliveryTotals>, sending: Sending) => SentAlong
  /** A delivery can be kept as a draft. */
  keepsDrafts?: true
  /** What was to be delivered without an order, and was cancelled, can be changed and sent again. */
  reopens?: true
  /** How stored ones are written that were made of orders, where these begin on a page of their own. */
  ordered?: DeliveryEdition
  /** What the page is called on which a stored one is changed. */
  editTitle?: string
  cancelling: Cancelling
  /** How the user is asked when the service warns of something, where it has words of its own. */
  warning?: WarningWords
  /** The ways of approval, where deliveries may need one. */
  templates?: FlowTemplates
  /** Where the service draws its documents, as seen from the tenant's own gateway. */
  printer: () => string
}
