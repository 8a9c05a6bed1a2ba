import { documentTemplates } from '@/components/approval/documentTemplates'
import { cancelsWaiting } from '../deliveries/cancelling'
import { checkAddress, checkCosts, checkLines } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { lumbriskProduct } from '../deliveries/lines/products'
import { allFaults, withinOrder } from '../deliveries/lines/rules'
import { inDeliveryUnits } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { createSalesService, createUnitService } from '../service'
import { inAnyUnit, rateOf } from './inAnyUnit'

export const lumbriskSales: SalesEdition = {
  ...inAnyUnit,
  service: createSalesService('/ycrm/iom/web'),
  files: orderFiles('/ycrm'),
  units: createUnitService('/ycrm/iom/web'),
  hasUnitPrices: true,
  hasPackages: true,
  hasPriceTypes: true,
  card: withMoney => [['单价类别：', ({ priceTypeName }) => priceTypeName || '--'], ...inAnyUnit.card(withMoney)],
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
  counting: inDeliveryUnits,
  from: ['order'],
  isMeasured: true,
  lineFaults: { order: withinOrder },
  checks: [checkAddress('请填写客户联系方式'), checkLines],
  extraFields: (totals, { saves }) => ({ ...totals, operationCode: saves ? 'draft' : undefined }),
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
  checks: [checkAddress('请输入客户地址'), checkLines, checkCosts],
  extraFields: (totals, { saves }) => ({ ...totals, operationCode: saves ? 'draft' : 'confirm' }),
  keepsDrafts: true,
  // A rejected delivery becomes a draft again.
  ordered: { ...lumbriskOrderDeliveries, keepsDrafts: true },
}
