import { $industryItem } from '@/api/industryItem'
import { documentTemplates } from '@/components/approval/documentTemplates'
import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import { arvelinSales, classicSales, lumbriskSales, vantrelSales, type SalesEdition } from '../edition'
import type { LineWords } from '../lines/words'
import type { WarningWords } from '../warning'
import { isSentByCustomer, type Sending } from './bodies'
import { cancelsAll, cancelsOwn, cancelsWaiting, type Cancelling } from './cancelling'
import { addressGiven, costsComplete, linesRight, type Check } from './checks'
import type { deliveryTotals } from './lines/totals'
import { lumbriskProduct, vantrelProduct } from './lines/products'
import { allFaults, withinOrder, withinStock, withoutLimit, type FindFault } from './lines/rules'
import { inDeliveryUnits, inEitherUnit, inPackages } from './lines/words'
import type { CustomerProduct, DeliveredFrom, DeliveryLine } from './records'
import { createDeliveryService, type DeliveryService } from './service'

/** What an edition does in its own way with deliveries. */
export interface DeliveryEdition {
  /** Its orders: whose customers, currencies, units and files these are too. */
  sales: SalesEdition
  service: DeliveryService
  /** In which fields its lines keep their figures. */
  words: LineWords<DeliveryLine>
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
  sentAlong?: (totals: ReturnType<typeof deliveryTotals>, sending: Sending) => object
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

export const vantrelDeliveries: DeliveryEdition = {
  sales: vantrelSales,
  service: createDeliveryService('/icrm/iom/web'),
  words: inDeliveryUnits,
  from: ['order', 'customer'],
  proposesQuantity: true,
  ofProduct: vantrelProduct,
  lineFaults: { order: withinOrder, customer: withoutLimit },
  checks: [linesRight, addressGiven('请填写客户联系方式')],
  sentAlong: ({ omTaxDeliverAmount }, sending) => ({
    operationCode: sending.saves ? 'draft' : undefined,
    ...(isSentByCustomer(sending) && { omTaxDeliverAmount }),
  }),
  keepsDrafts: true,
  reopens: true,
  cancelling: cancelsAll,
  printer: () => `${$industryItem.getPrefix()}icrm/iom/web`,
}

/** Lumbrisk delivers what a customer has ordered on one page, and on another one what he has not. */
export const lumbriskOrderDeliveries: DeliveryEdition = {
  sales: lumbriskSales,
  service: createDeliveryService('/ycrm/iom/web'),
  words: inDeliveryUnits,
  from: ['order'],
  isMeasured: true,
  lineFaults: { order: withinOrder },
  checks: [addressGiven('请填写客户联系方式'), linesRight],
  sentAlong: (totals, { saves }) => ({ ...totals, operationCode: saves ? 'draft' : undefined }),
  editTitle: '发货单编辑',
  cancelling: cancelsWaiting,
  templates: documentTemplates('om', 'SendList'),
  printer: () => 'ycrm/iom/web',
}
export const lumbriskDeliveries: DeliveryEdition = {
  ...lumbriskOrderDeliveries,
  from: ['customer'],
  ofProduct: lumbriskProduct,
  lineFaults: { customer: allFaults },
  checks: [addressGiven('请输入客户地址'), linesRight, costsComplete],
  sentAlong: (totals, { saves }) => ({ ...totals, operationCode: saves ? 'draft' : 'confirm' }),
  keepsDrafts: true,
  // What an approver has refused is a draft again.
  ordered: { ...lumbriskOrderDeliveries, keepsDrafts: true },
}

/** Quondel and bremoth. */
export const classicDeliveries: DeliveryEdition = {
  sales: classicSales,
  service: createDeliveryService('/om'),
  words: inEitherUnit,
  from: ['order'],
  proposesQuantity: true,
  lineFaults: { order: withinStock },
  checks: [linesRight, addressGiven('请填写客户联系方式')],
  cancelling: cancelsAll,
  printer: () => `${$industryItem.getPrefix()}om/v2/web`,
}

export const arvelinDeliveries: DeliveryEdition = {
  ...classicDeliveries,
  sales: arvelinSales,
  words: inPackages,
  warehouseName: 'omDeliverstockcn',
  from: ['customer'],
  cancelling: cancelsOwn,
  warning: { title: '温馨提示', question: '是否继续？' },
}
