import { $industryItem } from '@/api/industryItem'
import { documentTemplates } from '@/components/approval/documentTemplates'
import type { FlowTemplates } from '@/components/approval/useFlowTemplate'
import { arvelinSales, classicSales, lumbriskSales, vantrelSales, type SalesEdition } from '../edition'
import { lineWords, type LineWords } from '../lines/words'
import type { DeliveredFrom, DeliveryLine } from './records'
import { createDeliveryService, type DeliveryService } from './service'

/** What an edition does in its own way with deliveries. */
export interface DeliveryEdition {
  /** Its orders: whose customers, currencies, units and files these are too. */
  sales: SalesEdition
  service: DeliveryService
  /** In which fields its lines keep their figures. */
  words: LineWords<DeliveryLine>
  /** From what the lines may come. Where there are two ways, the head says which one is taken. */
  from: DeliveredFrom[]
  /** A delivery can be kept as a draft. */
  keepsDrafts?: true
  /** The ways of approval, where deliveries may need one. */
  templates?: FlowTemplates
  /** Where the service draws its documents, as seen from the tenant's own gateway. */
  printer: () => string
}

const inDeliveryUnits = lineWords<DeliveryLine>(
  {
    salesUnitQuantity: 'deliverUnitQuantity',
    salesUnit: 'deliverUnit',
    salesUnitName: 'deliverUnitName',
    salesUnitMeasure: 'deliverUnitMeasure',
    omQuantity: 'omDeliverquantity',
    fzQuantity: 'omFzDeliverQuantity',
    omPackagesize: 'omPackageSize',
    omPackageNum: 'omPackageNum',
    omRemainder: 'omRemainder',
    omTaxrate: 'omTaxrate',
    salesUnitprice: 'deliverUnitPrice',
    salesTaxUnitPrice: 'deliverTaxUnitPrice',
    omSaleAmount: 'omDeliverAmount',
    omTaxSaleAmount: 'omTaxDeliverAmount',
  },
  vantrelSales,
)

/** The main and the auxiliary unit, and packages of several main ones. */
const inMainUnits = (ways: SalesEdition) =>
  lineWords<DeliveryLine>(
    {
      omQuantity: 'omDeliverquantity',
      fzQuantity: 'omFzDeliverQuantity',
      omPackageSize: 'omPackageSize',
      omPackageNum: 'omPackageNum',
      omRemainder: 'omRemainder',
      omAllPackageNum: 'omAllPackageNum',
      omTaxrate: 'omTaxrate',
      omUnitprice: 'omUnitprice',
      omTaxUnitPrice: 'omTaxUnitPrice',
      omSaleAmount: 'omDeliverAmount',
      omTaxSaleAmount: 'omTaxDeliverAmount',
    },
    { counts: 'packages', fields: { ...ways.fields, quantity: 'omQuantity' } },
  )

export const vantrelDeliveries: DeliveryEdition = {
  sales: vantrelSales,
  service: createDeliveryService('/icrm/iom/web'),
  words: inDeliveryUnits,
  from: ['order', 'customer'],
  keepsDrafts: true,
  printer: () => `${$industryItem.getPrefix()}icrm/iom/web`,
}

/** Lumbrisk delivers products to a customer, or, on a page of its own, what he has ordered. */
export const lumbriskDeliveries: DeliveryEdition = {
  sales: lumbriskSales,
  service: createDeliveryService('/ycrm/iom/web'),
  words: inDeliveryUnits,
  from: ['customer'],
  keepsDrafts: true,
  templates: documentTemplates('om', 'SendList'),
  printer: () => 'ycrm/iom/web',
}
export const lumbriskOrderDeliveries: DeliveryEdition = { ...lumbriskDeliveries, from: ['order'], keepsDrafts: undefined }

/** Quondel and bremoth. */
export const classicDeliveries: DeliveryEdition = {
  sales: classicSales,
  service: createDeliveryService('/om'),
  words: inMainUnits(classicSales),
  from: ['order'],
  printer: () => `${$industryItem.getPrefix()}om/v2/web`,
}

export const arvelinDeliveries: DeliveryEdition = {
  ...classicDeliveries,
  sales: arvelinSales,
  words: inMainUnits(arvelinSales),
  from: ['customer'],
}
