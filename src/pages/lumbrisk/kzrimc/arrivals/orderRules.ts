/*
 * Holds the rules and the reckoning for arrival lines that come from an order. `orderedGoods`
 * deals with a quantity as it is typed, and `orderedWays` checks the head and all lines of an
 * arrival. Both take the over-receipt setting as a function and pass it to `isWithin`, so the same
 * bound holds while typing and on delivery.
 */
import { asArrived, inOrderUnits, type Delivered } from '@/business/purchasing/delivered'
import type { ArrivalWays } from '@/business/purchasing/arrivals/useArrival'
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

/**
 * The rate may come as a text with its own sign, such as "20%". Reading it as a number first keeps
 * the sign from standing twice; a missing rate reads 0%.
 */
const exceeds = ({ overChargeRate }: ArrivalLine) => `送货数量超出允许范围，超收比例为${storedNumber(overChargeRate) ?? 0}%`
const aboveOrder = '送货数量不能超过订单剩余数量'

/** "Y": more may come than was ordered, as much as the order says. */
type Limit = () => string | undefined
/**
 * The setting is read when the rule is built. Anything but "Y", also undefined, holds the line to
 * what the order leaves open.
 */
const isWithin = (limit: Limit, excess: (line: ArrivalLine) => string): Rule<Shipment<ArrivalLine>> =>
  limit() === 'Y' ? withinOverCharge(excess) : [withinOrder[0], aboveOrder]

/** What is typed for a line that was ordered. */
export const orderedGoods = (limit: Limit): Delivered => ({
  ...inOrderUnits,
  // Built anew at each call, so a setting that is loaded later still counts.
  rules: () => [someDelivered, isWithin(limit, line => `物料[${line.itemName}]的${exceeds(line)}！`)],
  inUnit: roundToUnit,
  follow(line: PricedLine) {
    // Has to come first, since the auxiliary quantity below is reckoned from the main quantity: 12
    // with a factor of 2 is 24, and at 0.5 that makes 12.
    inOrderUnits.follow!(line)
    line.convertArrivalQuantity = line.convertShipQuantity
    // Without the factor, the service knows it.
    if (!isNull(line.coefficient)) line.auxiliaryUnitQuantity = inAuxiliaryUnits(line.shipQuantity, line)
    // Price and quantity are both in the unit of the order, so the main quantity plays no part
    // here.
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

/** All that is wrong is said at once. How much may come counts when the goods are delivered. */
export const orderedWays = (limit: Limit): ArrivalWays => ({
  headFault: head => failures(headRules, head).join(','),
  lineFault(lines, status) {
    const rules: Rule<Shipment<ArrivalLine>>[] = [
      [({ quantity }) => quantity <= 0, '到货数量必须大于0！'],
      ...(status === 'delivery' ? [isWithin(limit, exceeds)] : []),
    ]
    const faulty = lines.flatMap((line, at) => {
      // Each line gives at most its first fault, and lines without one drop out through the empty
      // list.
      const fault = firstFailure(rules, { line, quantity: decimal(line.convertShipQuantity).toNumber() })
      return fault ? { line, text: `行[${at + 1}]${fault}` } : []
    })
    return faulty.length ? { line: faulty[0].line, text: faulty.map(({ text }) => text).join(',') } : undefined
  },
  // Nobody counts apart: what was delivered has arrived.
  counted: line => asArrived(line, inOrderUnits),
})
