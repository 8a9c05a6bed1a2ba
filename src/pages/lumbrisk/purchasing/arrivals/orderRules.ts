import { asArrived, inOrderUnits, type QuantitySettings } from '@/business/purchasing/deliveredQuantity'
import type { ArrivalChecks } from '@/business/purchasing/arrivals/useArrival'
import { roundToUnit, someDelivered, withinOrder, withinOverCharge, type Shipment } from '@/business/purchasing/quantities'
import type { ArrivalLine, Quantity } from '@/business/purchasing/records'
import { decimal, storedNumber } from '@/utils/decimal'
import { failures, firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { amountOf } from '../money'
import type { HandArrival } from '../hand/records'
import { inAuxiliaryUnits, type Auxiliary } from '../units'

interface PricedLine extends ArrivalLine, Auxiliary {
  auxiliaryUnitQuantity?: Quantity
  arrivalPrice?: Quantity
  arrivalAmount?: Quantity
  moneyDecimal?: Quantity
}

const overChargeText = ({ overChargeRate }: ArrivalLine) =>
  `送货数量超出允许范围，超收比例为${storedNumber(overChargeRate) ?? 0}%`
const aboveOrderText = '送货数量不能超过订单剩余数量'

/** "Y": more than the ordered quantity can be delivered, up to the limit in the order line. */
type OverCharge = () => string | undefined
const limitRule = (overCharge: OverCharge, textOf: (line: ArrivalLine) => string): Rule<Shipment<ArrivalLine>> =>
  overCharge() === 'Y' ? withinOverCharge(textOf) : [withinOrder[0], aboveOrderText]

/** Checks and converts the delivered quantity of a line from a purchase order. */
export const orderDelivery = (overCharge: OverCharge): QuantitySettings => ({
  ...inOrderUnits,
  rules: () => [someDelivered, limitRule(overCharge, line => `物料[${line.itemName}]的${overChargeText(line)}！`)],
  inUnit: roundToUnit,
  updateFigures(line: PricedLine) {
    inOrderUnits.updateFigures!(line)
    line.convertArrivalQuantity = line.convertShipQuantity
    // Without a coefficient, the auxiliary quantity of the service is kept.
    if (!isNull(line.coefficient)) line.auxiliaryUnitQuantity = inAuxiliaryUnits(line.shipQuantity, line)
    line.arrivalAmount = amountOf(line.convertShipQuantity, line.arrivalPrice, line.moneyDecimal)
  },
  figures: (line: PricedLine) => [
    line.convertShipQuantity,
    line.shipQuantity,
    line.auxiliaryUnitQuantity,
    line.arrivalPrice,
    line.arrivalAmount,
  ],
})

const headRules: Rule<HandArrival & { cgTypeName?: string }>[] = [
  [({ cgTypeName }) => !cgTypeName, '请选择采购类型'],
  [({ arrivalDate }) => !arrivalDate, '请选择到货日期'],
  [({ shipDate }) => !shipDate, '请选择送货日期'],
  [({ purchaser }) => !purchaser, '请选择经办人'],
]

/**
 * Checks of an arrival from purchase orders. All faults are reported together. The limit of the order is only checked on
 * delivery.
 */
export const orderChecks = (overCharge: OverCharge): ArrivalChecks => ({
  headFault: head => failures(headRules, head).join(','),
  lineFault(lines, status) {
    const rules: Rule<Shipment<ArrivalLine>>[] = [
      [({ quantity }) => quantity <= 0, '到货数量必须大于0！'],
      ...(status === 'delivery' ? [limitRule(overCharge, overChargeText)] : []),
    ]
    const faultyLines = lines.flatMap((line, index) => {
      const fault = firstFailure(rules, { line, quantity: decimal(line.convertShipQuantity).toNumber() })
      return fault ? { line, text: `行[${index + 1}]${fault}` } : []
    })
    return faultyLines.length ? { line: faultyLines[0].line, text: faultyLines.map(({ text }) => text).join(',') } : undefined
  },
  // Arrived goods are not counted separately: the delivered quantity applies.
  countedLine: line => asArrived(line, inOrderUnits),
})
