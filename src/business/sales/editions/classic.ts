import { $industryItem } from '@/api/industryItem'
import { round } from '@/utils/round'
import { cancelsAll } from '../deliveries/cancelling'
import { addressGiven, linesRight } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { withinStock } from '../deliveries/lines/rules'
import { mainUnitNames } from '../deliveries/lines/units'
import { lineWords } from '../deliveries/lines/words'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { eitherUnit } from '../lines/counting/eitherUnit'
import { packages } from '../lines/counting/packages'
import { createSalesService } from '../service'

/** Quondel and bremoth, and most of kelvarn. */
export const classicSales: SalesEdition = {
  service: createSalesService('/om'),
  // unconfirmed
  files: orderFiles('/om'),
  counting: eitherUnit,
  checksLines: true,
  firstQuantity: null,
  firstTaxRate: ([first]) => first?.enCode,
  passedOn: ['omSettlcurrency', 'omOrdertaxrate'],
  asksNames: true,
  filesGoAtOnce: true,
  storesCurrency: true,
  handsBack: true,
}

export const classicDeliveries: DeliveryEdition = {
  sales: classicSales,
  service: createDeliveryService('/om'),
  // Whatever it was sold in, main units leave.
  words: lineWords({ ...mainUnitNames, fzCoefficient: 'fzCoefficient' }, { ...packages, fields: { ...packages.fields, round } }),
  from: ['order'],
  proposesQuantity: true,
  lineFaults: { order: withinStock },
  checks: [linesRight, addressGiven('请填写客户联系方式')],
  cancelling: cancelsAll,
  printer: () => `${$industryItem.getPrefix()}om/v2/web`,
}
