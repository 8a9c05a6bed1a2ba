import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import type { SalesEdition } from '../edition'
import type { WarningWords } from '../warning'
import type { Sending, ExtraFields } from './bodies'
import type { CancelRules } from './cancelRules'
import type { Check } from './checks'
import type { DocumentCounting } from './lines/counting'
import type { FindFault } from './lines/rules'
import type { deliveryTotals } from './lines/totals'
import type { CustomerProduct, LineOrigin, DeliveryLine } from './records'
import type { DeliveryService } from './service'

/** How deliveries differ between editions. The folder `../editions` has one record for each. */
export interface DeliveryEdition {
  /** The record for orders, whose customers, currencies, units and files are used for deliveries too. */
  sales: SalesEdition
  service: DeliveryService
  /** The units in which delivered quantities are entered, and the fields of a line that hold them. */
  counting: DocumentCounting<DeliveryLine>
  /**
   * Possible origins of the lines. With two, the user chooses one in the head. Without "order", there is a separate page for
   * deliveries of ordered products: `orderDelivery`.
   */
  origins: LineOrigin[]
  /** The field with the name of the warehouse, if it is not `omDeliverstockName`. */
  warehouseName?: 'omDeliverstockcn'
  /** New lines propose the remaining quantity of the order. Elsewhere the user enters it. */
  proposesQuantity?: true
  /** Creates the line of a product without an order. */
  lineOfProduct?: (product: CustomerProduct) => DeliveryLine
  /** Lines have a volume and a weight. */
  isMeasured?: true
  /** Checks of the lines by their origin. */
  lineFaults: Partial<Record<LineOrigin, FindFault>>
  /** Checks before the delivery is sent, in the order in which they run. */
  checks: Check[]
  /** Returns further request fields, besides head and lines. */
  extraFields?: (totals: ReturnType<typeof deliveryTotals>, sending: Sending) => ExtraFields
  /** Deliveries can be saved as drafts. */
  keepsDrafts?: true
  /** Cancelled deliveries without an order can be changed and sent again. */
  reopensCancelled?: true
  /** The record for stored deliveries of ordered products, if these are created on a separate page. */
  editionForOrders?: DeliveryEdition
  /** Title of the form for a stored delivery. */
  editTitle?: string
  cancelRules: CancelRules
  /** Texts of the dialog for warnings of the service, if they differ from the default. */
  warning?: WarningWords
  /** Source of the approval templates. Omitted if deliveries never need an approval. */
  templates?: FlowTemplates
  /** Path of the service that renders the printed documents, relative to the tenant's gateway. */
  printer: () => string
}
