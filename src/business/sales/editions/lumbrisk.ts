/*
 * Configures orders and two kinds of deliveries for lumbrisk, all on services under the same path
 * prefix. The deliveries without an order are derived from those of ordered products, and in turn
 * carry a variant of the latter in `editionForOrders`, which differs from its source only in
 * keeping drafts.
 */
import { documentTemplates } from '@/components/approval/documentTemplates'
import { lumbriskCancelRules } from '../deliveries/cancelRules'
import { checkAddress, checkCosts, checkLines } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { lumbriskProductLine } from '../deliveries/lines/products'
import { allFaults, withinOrder } from '../deliveries/lines/rules'
import { deliveryUnitCounting } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { createSalesService, createUnitService } from '../service'
import { anyUnitSales, rateOf } from './anyUnitSales'

export const lumbriskSales: SalesEdition = {
  ...anyUnitSales,
  service: createSalesService('/ycrm/iom/web'),
  files: orderFiles('/ycrm'),
  units: createUnitService('/ycrm/iom/web'),
  hasUnitPrices: true,
  hasPackages: true,
  hasPriceTypes: true,
  // Passes `withMoney` on to the shared fields, where it decides about the unit price. The price
  // type in front of them does not depend on it.
  cardFields: withMoney => [['单价类别：', ({ priceTypeName }) => priceTypeName || '--'], ...anyUnitSales.cardFields(withMoney)],
  initialQuantity: '',
  initialTaxRate: rateOf('0'),
  keepsLineDates: true,
  startsWithCustomer: true,
  hasRemark: true,
  templates: documentTemplates('om', 'OrderList'),
}

/** Deliveries of ordered products. Lumbrisk has another page for products without an order: `lumbriskDeliveries`. */
export const lumbriskOrderDeliveries: DeliveryEdition = {
  sales: lumbriskSales,
  service: createDeliveryService('/ycrm/iom/web'),
  counting: deliveryUnitCounting,
  origins: ['order'],
  isMeasured: true,
  lineFaults: { order: withinOrder },
  checks: [checkAddress('请填写客户联系方式'), checkLines],
  // `operationCode` stands after the totals, so it wins over a field of that name in them.
  extraFields: (totals, { isDraft }) => ({ ...totals, operationCode: isDraft ? 'draft' : undefined }),
  editTitle: '发货单编辑',
  cancelRules: lumbriskCancelRules,
  templates: documentTemplates('om', 'SendList'),
  // A constant path, without the industry prefix that the classic deliveries put in front.
  printer: () => 'ycrm/iom/web',
}
/**
 * `lineFaults` and `checks` replace the inherited values as a whole, so the `order` rule does not
 * apply here and `checkAddress` has to be listed again with its own message.
 */
export const lumbriskDeliveries: DeliveryEdition = {
  ...lumbriskOrderDeliveries,
  origins: ['customer'],
  lineOfProduct: lumbriskProductLine,
  lineFaults: { customer: allFaults },
  checks: [checkAddress('请输入客户地址'), checkLines, checkCosts],
  // Unlike for ordered products, a delivery that is not a draft carries an explicit code,
  // 'confirm'.
  extraFields: (totals, { isDraft }) => ({ ...totals, operationCode: isDraft ? 'draft' : 'confirm' }),
  keepsDrafts: true,
  // A rejected delivery becomes a draft again.
  editionForOrders: { ...lumbriskOrderDeliveries, keepsDrafts: true },
}
