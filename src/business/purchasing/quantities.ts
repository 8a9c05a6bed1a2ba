import { cutDecimal, decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { ArrivalLine, OrderLine, Quantity } from './records'

/** What is delivered of a line, and what may be. */
export interface Shipment<Line = Pick<ArrivalLine, 'syQty'>> {
  quantity: number
  line: Line
}

export const someDelivered: Rule<Shipment> = [({ quantity }) => quantity <= 0, '送货数量须大于0']
/** A service may leave out what is open: then it knows itself whether too much comes. */
export const withinOrder: Rule<Shipment> = [
  ({ quantity, line: { syQty } }) => !isNull(syQty) && decimal(syQty).lt(quantity),
  '送货数量不能大于订单剩余数量',
]
export const shipmentRules: Rule<Shipment>[] = [someDelivered, withinOrder]
/** The same where more may come than was ordered: by how much, the order says. */
export const withinOverCharge = (excess: (line: ArrivalLine) => string): Rule<Shipment<ArrivalLine>> => [
  ({ quantity, line: { syQty, overChargeQty } }) => !isNull(syQty) && decimal(syQty).plus(decimal(overChargeQty)).lt(quantity),
  ({ line }) => excess(line),
]

/** The digits that the unit of a material does not have are cut off. */
export const cutToUnit = (value: Quantity | undefined, unitMeasure: ArrivalLine['unitMeasure']) =>
  (isNull(unitMeasure) ? decimal(value) : cutDecimal(value, Number(unitMeasure))).toNumber()

/** The same in the unit of an order. If that is not the main one, such as boxes, nobody knows its places, and no digit is lost. */
export const cutToOrderUnit = (
  value: Quantity | undefined,
  unitMeasure: ArrivalLine['unitMeasure'],
  { convertCoefficient }: ArrivalLine,
) => cutToUnit(value, decimal(convertCoefficient).eq(1) ? unitMeasure : null)

/** The same, rounded. Where nobody knows how many places a unit has, no digit is lost. */
export const roundToUnit = (value: unknown, unitMeasure: ArrivalLine['unitMeasure']) =>
  isNull(unitMeasure) ? decimal(value).toNumber() : reserveDecimal(value, Number(unitMeasure))

/** Arvelin and bremoth: a line that arrives with 0 has not been counted. */
export const isUncountedAtZero = (quantity?: Quantity) => isNull(quantity) || quantity === 0

/** What was counted on arrival: each rule looks at all lines, and the first that breaks it is named by its order. */
const countRules = (
  delivered: (line: ArrivalLine) => unknown,
  isUncounted: (quantity?: Quantity) => boolean,
): [fails: (line: ArrivalLine) => boolean, why: string][] => [
  [line => isUncounted(line.arrivalQuantity), '不能为空！'],
  [({ arrivalQuantity }) => decimal(arrivalQuantity).lte(0), '不能小于等于0！'],
  [line => decimal(line.arrivalQuantity).gt(decimal(delivered(line))), '不能超过送货数量！'],
]

export function countedFault(
  lines: ArrivalLine[],
  delivered: (line: ArrivalLine) => unknown,
  isUncounted: (quantity?: Quantity) => boolean = isNull,
) {
  for (const [fails, why] of countRules(delivered, isUncounted)) {
    const line = lines.find(fails)
    if (!line) continue
    // Goods may also come without an order.
    const name = line.orderNo ? `采购订单号：${line.orderNo}` : `物料代码：${line.itemCode}`
    return { line, text: `${name}的到货数量${why}` }
  }
  return undefined
}

/** An order line with what shall be delivered of it now, and what may be at most. */
interface ChosenLine<Line = OrderLine> {
  line: Line
  quantity: number
  open: number
}

/** What was counted in the unit of an order, in that of the material. Where nobody knows the factor, the service does. */
export const toMainUnit = (
  quantity: unknown,
  line: Pick<OrderLine, 'unitMeasure' | 'convertCoefficient' | 'shipQuantity'>,
): Quantity | undefined => {
  if (decimal(line.convertCoefficient).eq(0)) return line.shipQuantity
  return roundToUnit(numMulti(quantity, line.convertCoefficient), line.unitMeasure)
}

export const codesOf = (chosen: Pick<ChosenLine, 'line'>[]) =>
  [...new Set(chosen.map(({ line }) => line.itemCode ?? ''))].join(',')
const codesWhere = (fails: (entry: ChosenLine) => boolean) => (chosen: ChosenLine[]) => codesOf(chosen.filter(fails))
const isNone = ({ quantity }: ChosenLine) => quantity <= 0
const isTooMuch = ({ quantity, open }: ChosenLine) => quantity > open

/** The purchase type of lines that are delivered together. One without a type fits with all. */
export const typeOf = (lines: OrderLine[]) => lines.find(({ segment3 }) => segment3)?.segment3
export const ofOneType = [
  lines => lines.some(({ segment3 }) => segment3 && segment3 !== typeOf(lines)),
  '不同采购类型不可进行送货操作！',
] satisfies Rule<OrderLine[]>

/**
 * `excess`: what is said of lines that come in larger quantities than were ordered. `purchaseType`: of which the list was asked for,
 * so that all of them count as such.
 */
export const choiceRules = (excess: string, purchaseType = ''): Rule<ChosenLine[]>[] => [
  [chosen => !chosen.length, '请至少选择一个采购订单！'],
  [chosen => chosen.some(isNone), chosen => `物料代码[${codesWhere(isNone)(chosen)}]的送货数量不允许小于等于0或空！`],
  [chosen => chosen.some(isTooMuch), chosen => `物料代码[${codesWhere(isTooMuch)(chosen)}]的送货数量${excess}`],
  [chosen => new Set(chosen.map(({ line }) => line.vendorCode ?? '')).size > 1, '只允许选择同一个供应商的采购订单！'],
  [chosen => !purchaseType && ofOneType[0](chosen.map(({ line }) => line)), ofOneType[1]],
]
