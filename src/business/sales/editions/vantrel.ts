/*
 * Configures orders and deliveries for vantrel. Orders extend the shared any-unit settings, and
 * deliveries refer to that order edition. A single delivery edition covers both origins, ordered
 * products and a customer's products without an order, so its rules and request fields distinguish
 * between the two.
 */
import { $industryItem } from '@/api/industryItem'
import { isSentWithoutOrder } from '../deliveries/bodies'
import { commonCancelRules } from '../deliveries/cancelRules'
import { checkAddress, checkLines } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { vantrelProductLine } from '../deliveries/lines/products'
import { withinOrder, withoutLimit } from '../deliveries/lines/rules'
import { deliveryUnitCounting } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { createSalesService, createUnitService } from '../service'
import { anyUnitSales, rateOf } from './anyUnitSales'

/**
 * The initial tax rate is undefined if the loaded rates have no code 13.
 */
export const vantrelSales: SalesEdition = {
  ...anyUnitSales,
  service: createSalesService('/icrm/iom/web'),
  // unconfirmed: the upload path
  files: orderFiles('/icrm'),
  units: createUnitService('/icrm/iom/web'),
  checksLinesOnSend: true,
  initialQuantity: 1,
  initialTaxRate: rateOf('13'),
  sendsFollower: true,
  savesFilesAtOnce: true,
}

/**
 * `lineFaults` has one entry for each of the `origins`.
 */
export const vantrelDeliveries: DeliveryEdition = {
  sales: vantrelSales,
  service: createDeliveryService('/icrm/iom/web'),
  counting: deliveryUnitCounting,
  origins: ['order', 'customer'],
  proposesQuantity: true,
  lineOfProduct: vantrelProductLine,
  lineFaults: { order: withinOrder, customer: withoutLimit },
  checks: [checkLines, checkAddress('请填写客户联系方式')],
  // Takes just the taxed amount from the totals, and sends it only for a delivery without an
  // order. Otherwise the spread of `false` adds no field.
  extraFields: ({ omTaxDeliverAmount }, sending) => ({
    operationCode: sending.isDraft ? 'draft' : undefined,
    ...(isSentWithoutOrder(sending) && { omTaxDeliverAmount }),
  }),
  keepsDrafts: true,
  reopensCancelled: true,
  cancelRules: commonCancelRules,
  // The prefix is read on each call, not once when the module loads.
  printer: () => `${$industryItem.getPrefix()}icrm/iom/web`,
}
