import { $industryItem } from '@/api/industryItem'
import { decimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { cancelsAll } from '../deliveries/cancelling'
import { addressGiven, linesRight } from '../deliveries/checks'
import type { DeliveryEdition } from '../deliveries/edition'
import { documentCounting } from '../deliveries/lines/counting'
import { withinStock } from '../deliveries/lines/rules'
import { mainUnitNames } from '../deliveries/lines/units'
import { createDeliveryService } from '../deliveries/service'
import type { SalesEdition } from '../edition'
import { orderFiles } from '../files'
import { number } from '../lines/counting/counted'
import { eitherUnit, isInAuxiliary } from '../lines/counting/eitherUnit'
import { packages } from '../lines/counting/packages'
import { rateText } from '../lines/lineTexts'
import type { SalesOrderLine } from '../records'
import { createSalesService } from '../service'

/** Quondel and bremoth, and most of kelvarn. */
export const classicSales: SalesEdition = {
  service: createSalesService('/om'),
  // unconfirmed
  files: orderFiles('/om'),
  counting: eitherUnit,
  card: () => [
    ['计划交期：', 'omExpectedtime'],
    ['备注：', 'remark'],
  ],
  mark: line => rateText(line) && `${rateText(line)}税`,
  checksLines: true,
  firstQuantity: null,
  firstTaxRate: ([first]) => first?.enCode,
  passedOn: ['omSettlcurrency', 'omOrdertaxrate', 'omExpectedtime'],
  keepsOwnDays: true,
  asksNames: true,
  filesGoAtOnce: true,
  storesCurrency: true,
  handsBack: true,
}

/**
 * The price is that of the order, which may be for an auxiliary unit. A part of a box costs as much of its price, though boxes are counted
 * in whole numbers; what is weighed costs what it weighs, as in its order. Where nobody knows how much there is in that unit, nothing is
 * given away.
 */
function pricedQuantity(line: SalesOrderLine) {
  if (!isInAuxiliary(line)) return line.omQuantity
  const [main, auxiliary] = [line.omQuantity, line.fzQuantity].map(number)
  const exact = decimal(line.omQuantity).times(decimal(line.fzCoefficient)).toNumber()
  // The relation of the units has six places itself.
  const isCounted = number(line.fzUnitMeasure) > 0 || Math.abs(exact - auxiliary) <= main / 2e6
  return (isCounted && auxiliary) || exact || auxiliary || main
}

export const classicDeliveries: DeliveryEdition = {
  sales: classicSales,
  service: createDeliveryService('/om'),
  // Whatever it was sold in, main units leave.
  counting: documentCounting(
    { ...mainUnitNames, fzCoefficient: 'fzCoefficient' },
    { ...packages, fields: { ...packages.fields, quantity: pricedQuantity, round } },
  ),
  from: ['order'],
  proposesQuantity: true,
  lineFaults: { order: withinStock },
  checks: [linesRight, addressGiven('请填写客户联系方式')],
  cancelling: cancelsAll,
  printer: () => `${$industryItem.getPrefix()}om/v2/web`,
}
