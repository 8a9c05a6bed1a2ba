import { $industryItem } from '@/api/industryItem'
import { decimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { commonCancelRules } from '../deliveries/cancelRules'
import { checkAddress, checkLines } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { documentCounting } from '../deliveries/lines/counting'
import { withinStock } from '../deliveries/lines/rules'
import { mainUnitNames } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { number } from '../lines/counting/countedFields'
import { eitherUnit, isInAuxiliary } from '../lines/counting/eitherUnit'
import { packages } from '../lines/counting/packages'
import { rateText } from '../lines/lineTexts'
import type { SalesOrderLine } from '../records'
import { createSalesService } from '../service'

/** Quondel and bremoth. Kelvarn is based on this edition. */
export const classicSales: SalesEdition = {
  service: createSalesService('/om'),
  // unconfirmed: the upload path
  files: orderFiles('/om'),
  counting: eitherUnit,
  cardFields: () => [
    ['计划交期：', 'omExpectedtime'],
    ['备注：', 'remark'],
  ],
  cardTag: line => rateText(line) && `${rateText(line)}税`,
  checksLinesOnSend: true,
  initialQuantity: null,
  initialTaxRate: ([first]) => first?.enCode,
  fieldsPassedToLines: ['omSettlcurrency', 'omOrdertaxrate', 'omExpectedtime'],
  keepsLineDates: true,
  loadsCustomerNames: true,
  savesFilesAtOnce: true,
  storesCurrency: true,
  handsBack: true,
}

/**
 * The quantity by which the price is multiplied. The order may have its price per auxiliary unit. A weight counts as it is
 * stored. Boxes are stored as whole numbers, so a partial box counts with its exact share. Without a coefficient, the stored
 * auxiliary quantity counts or else the main quantity, so that the line is never free of charge.
 */
function pricedQuantity(line: SalesOrderLine) {
  if (!isInAuxiliary(line)) return line.omQuantity
  const [main, auxiliary] = [line.omQuantity, line.fzQuantity].map(number)
  const exact = decimal(line.omQuantity).times(decimal(line.fzCoefficient)).toNumber()
  // The coefficient itself is rounded to six places.
  const isUsedAsStored = number(line.fzUnitMeasure) > 0 || Math.abs(exact - auxiliary) <= main / 2e6
  return (isUsedAsStored && auxiliary) || exact || auxiliary || main
}

export const classicDeliveries: DeliveryEdition = {
  sales: classicSales,
  service: createDeliveryService('/om'),
  // Deliveries are counted in main units, even if the order is not.
  counting: documentCounting(
    { ...mainUnitNames, fzCoefficient: 'fzCoefficient' },
    { ...packages, fields: { ...packages.fields, quantity: pricedQuantity, round } },
  ),
  origins: ['order'],
  proposesQuantity: true,
  lineFaults: { order: withinStock },
  checks: [checkLines, checkAddress('请填写客户联系方式')],
  cancelRules: commonCancelRules,
  printer: () => `${$industryItem.getPrefix()}om/v2/web`,
}
