import { cutDecimal, decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { ArrivalLine, OrderLine, Quantity } from './records'

/** Delivered quantity of a line, with the line whose limits apply. */
export interface Shipment<Line = Pick<ArrivalLine, 'syQty'>> {
  quantity: number
  line: Line
}

export const someDelivered: Rule<Shipment> = [({ quantity }) => quantity <= 0, '送货数量须大于0']
/** Skipped if the service omits the remaining quantity: it then checks the limit itself. */
export const withinOrder: Rule<Shipment> = [
  ({ quantity, line: { syQty } }) => !isNull(syQty) && decimal(syQty).lt(quantity),
  '送货数量不能大于订单剩余数量',
]
export const shipmentRules: Rule<Shipment>[] = [someDelivered, withinOrder]
/** Limit for orders that allow excess delivery. The order line contains the allowed excess. */
export const withinOverCharge = (messageOf: (line: ArrivalLine) => string): Rule<Shipment<ArrivalLine>> => [
  ({ quantity, line: { syQty, overChargeQty } }) => !isNull(syQty) && decimal(syQty).plus(decimal(overChargeQty)).lt(quantity),
  ({ line }) => messageOf(line),
]

/** Cuts a quantity to the decimal places of its unit. */
export const cutToUnit = (value: Quantity | undefined, unitMeasure: ArrivalLine['unitMeasure']) =>
  (isNull(unitMeasure) ? decimal(value) : cutDecimal(value, Number(unitMeasure))).toNumber()

/**
 * Cuts a quantity in the unit of the order. If that is not the main unit, such as boxes, its decimal places are unknown and all
 * digits stay.
 */
export const cutToOrderUnit = (
  value: Quantity | undefined,
  unitMeasure: ArrivalLine['unitMeasure'],
  { convertCoefficient }: ArrivalLine,
) => cutToUnit(value, decimal(convertCoefficient).eq(1) ? unitMeasure : null)

/** Rounds a quantity to the decimal places of its unit. If they are unknown, all digits stay. */
export const roundToUnit = (value: unknown, unitMeasure: ArrivalLine['unitMeasure']) =>
  isNull(unitMeasure) ? decimal(value).toNumber() : reserveDecimal(value, Number(unitMeasure))

/** arvelin and bremoth: an arrived quantity of 0 means that the line has not been counted. */
export const isUncountedAtZero = (quantity?: Quantity) => isNull(quantity) || quantity === 0

/** Rules for counted quantities. Each rule is checked for all lines before the next rule. */
const countRules = (
  deliveredOf: (line: ArrivalLine) => unknown,
  isUncounted: (quantity?: Quantity) => boolean,
): [fails: (line: ArrivalLine) => boolean, why: string][] => [
  [line => isUncounted(line.arrivalQuantity), '不能为空！'],
  [({ arrivalQuantity }) => decimal(arrivalQuantity).lte(0), '不能小于等于0！'],
  [line => decimal(line.arrivalQuantity).gt(decimal(deliveredOf(line))), '不能超过送货数量！'],
]

export function countedFault(
  lines: ArrivalLine[],
  deliveredOf: (line: ArrivalLine) => unknown,
  isUncounted: (quantity?: Quantity) => boolean = isNull,
) {
  for (const [fails, why] of countRules(deliveredOf, isUncounted)) {
    const line = lines.find(fails)
    if (!line) continue
    // Goods may also arrive without an order.
    const name = line.orderNo ? `采购订单号：${line.orderNo}` : `物料代码：${line.itemCode}`
    return { line, text: `${name}的到货数量${why}` }
  }
  return undefined
}

/** Ticked order line with the quantity to deliver and the open quantity. */
interface ChosenLine<Line = OrderLine> {
  line: Line
  quantity: number
  open: number
}

/**
 * Converts a quantity from the unit of the order to the main unit. Without a conversion factor, returns the main quantity from
 * the service.
 */
export const toMainUnit = (
  quantity: unknown,
  line: Pick<OrderLine, 'unitMeasure' | 'convertCoefficient' | 'shipQuantity'>,
): Quantity | undefined => {
  if (decimal(line.convertCoefficient).eq(0)) return line.shipQuantity
  return roundToUnit(numMulti(quantity, line.convertCoefficient), line.unitMeasure)
}

export const codesOf = (entries: Pick<ChosenLine, 'line'>[]) =>
  [...new Set(entries.map(({ line }) => line.itemCode ?? ''))].join(',')
const codesWhere = (fails: (entry: ChosenLine) => boolean) => (entries: ChosenLine[]) => codesOf(entries.filter(fails))
const isNone = ({ quantity }: ChosenLine) => quantity <= 0
const isTooMuch = ({ quantity, open }: ChosenLine) => quantity > open

/** Common purchase type of order lines. Lines without a type fit any type. */
export const typeOf = (lines: OrderLine[]) => lines.find(({ segment3 }) => segment3)?.segment3
export const ofOneType = [
  lines => lines.some(({ segment3 }) => segment3 && segment3 !== typeOf(lines)),
  '不同采购类型不可进行送货操作！',
] satisfies Rule<OrderLine[]>

/**
 * Rules for the ticked order lines. `excessText`: end of the error message for quantities above the open one. `purchaseType`:
 * filter of the list; if set, all lines have this type.
 */
export const choiceRules = (excessText: string, purchaseType = ''): Rule<ChosenLine[]>[] => [
  [entries => !entries.length, '请至少选择一个采购订单！'],
  [entries => entries.some(isNone), entries => `物料代码[${codesWhere(isNone)(entries)}]的送货数量不允许小于等于0或空！`],
  [entries => entries.some(isTooMuch), entries => `物料代码[${codesWhere(isTooMuch)(entries)}]的送货数量${excessText}`],
  [entries => new Set(entries.map(({ line }) => line.vendorCode ?? '')).size > 1, '只允许选择同一个供应商的采购订单！'],
  [entries => !purchaseType && ofOneType[0](entries.map(({ line }) => line)), ofOneType[1]],
]
