import { $industryItem } from '@/api/industryItem'
import { isSentByCustomer } from '../deliveries/bodies'
import { cancelsAll } from '../deliveries/cancelling'
import { addressGiven, linesRight } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { vantrelProduct } from '../deliveries/lines/products'
import { withinOrder, withoutLimit } from '../deliveries/lines/rules'
import { inDeliveryUnits } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { createSalesService, createUnitService } from '../service'
import { inAnyUnit, rateOf } from './inAnyUnit'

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

export const vantrelDeliveries: DeliveryEdition = {
  sales: vantrelSales,
  service: createDeliveryService('/icrm/iom/web'),
  counting: inDeliveryUnits,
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
