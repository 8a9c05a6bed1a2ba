import type { Delivered } from '@/business/purchasing/delivered'
import { lineOf } from '@/business/purchasing/materials/lines'
import { roundToUnit, type Shipment } from '@/business/purchasing/quantities'
import type { ArrivalLine, Material } from '@/business/purchasing/records'
import { decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { checkFieldMaxValue, numberScopeHint } from '@/utils/round'
import { failures, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { amountOf } from '../money'
import type { Currency } from '../service'
import { factorOf, inAuxiliaryUnits } from '../units'
import type { Cost, HandArrival, HandLine } from './records'

/** In which second unit a material is counted: in its own, or in the first that it has. */
function auxiliaryOf({ auxiliaryInfo, auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient, auxiliaryFixedUnit }: Material) {
  const unit = auxiliaryInfo?.find(({ unitCode }) => unitCode === auxiliaryUnitCode) ?? auxiliaryInfo?.[0]
  const own = { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient, auxiliaryFixedUnit }
  if (!unit) return own
  const fixed = { auxiliaryFixedUnit: [auxiliaryFixedUnit, unit.fixedUnit].find(said => !isNull(said)) ?? '0' }
  if (auxiliaryUnitCode) return { ...own, ...fixed }
  return {
    auxiliaryUnitCode: unit.unitCode,
    auxiliaryUnitMeasure: decimal(unit.unitMeasure).toNumber(),
    coefficient: decimal(unit.coefficient).toNumber(),
    ...fixed,
  }
}

/** A chosen material as a line. `units`: those in which goods may be delivered. */
export const handLine = (material: Material, units: string[], arrivalNo: string): HandLine => ({
  ...lineOf(material),
  ...auxiliaryOf(material),
  convertShipQuantity: '',
  shipQuantity: '',
  auxiliaryUnitQuantity: '',
  convertCoefficient: 1,
  cusCoefficientFlag: 0,
  taxRate: 0,
  arrivalNo,
  convertArrivalUnitCode: material.unitCode && (units.includes(material.unitCode) ? material.unitCode : ''),
})

/** What a line costs for each main unit. */
export const mainPrice = ({ arrivalPrice, convertCoefficient }: HandLine) =>
  decimal(arrivalPrice).div(decimal(convertCoefficient)).toFixed()

/** Gives a line what the supplier asks for a main unit; how it was packed belongs to the price before. */
export function priced(line: HandLine, price: HandLine['arrivalPrice'], { moneyDecimal }: Currency) {
  // A price that was divided may have no end.
  const arrivalPrice = reserveDecimal(numMulti(price, line.convertCoefficient), 8)
  return Object.assign(line, {
    packageSize: '',
    boxNum: '',
    remainder: '',
    arrivalPrice,
    arrivalAmount: amountOf(line.convertShipQuantity, arrivalPrice, moneyDecimal),
  })
}

/** Goods without a unit, or with one that nobody can choose, come in the main one. */
export const isInMainUnit = ({ convertArrivalUnitCode: unit, unitCode }: HandLine) => !unit || unit === unitCode

/** The goods come in another unit, such as cartons. */
export function takeUnit(line: HandLine, unit: string) {
  const isMain = unit === line.unitCode
  Object.assign(line, {
    convertArrivalUnitCode: unit,
    convertArrivalUnitName: isMain ? line.unitName : unit,
    ...factorOf(isMain),
  })
}

/** The places are those of the main unit. Of another one, such as cartons, nobody knows them, and no digit is lost. */
const inOwnUnit = (quantity: unknown, line: HandLine) =>
  isInMainUnit(line) ? roundToUnit(quantity, line.unitMeasure) : decimal(quantity).toNumber()

/** The quantity in the main and in the second unit, and what it costs. */
export function follow(line: HandLine, { moneyDecimal }: Currency) {
  line.convertShipQuantity = inOwnUnit(line.convertShipQuantity, line) || ''
  line.shipQuantity = roundToUnit(numMulti(line.convertShipQuantity, line.convertCoefficient), line.unitMeasure) || ''
  line.auxiliaryUnitQuantity = inAuxiliaryUnits(line.shipQuantity, line)
  line.arrivalAmount = amountOf(line.convertShipQuantity, line.arrivalPrice, moneyDecimal)
}

/** As it was typed. */
const readable: Rule<Shipment<ArrivalLine>> = [
  ({ line: { convertShipQuantity: typed } }) => !isNull(typed) && !/^\d{1,9}(\.\d{1,8})?$/.test(String(typed)),
  '送货数量输入不合法！',
]
/** Nobody has ordered the goods, so nothing limits how much comes. */
export const byHand = (currency: () => Currency): Delivered => ({
  field: 'convertShipQuantity',
  rules: () => [readable],
  inUnit: (typed, _, line) => inOwnUnit(typed, line),
  follow: line => follow(line, currency()),
  figures: (line: HandLine) => [
    line.convertShipQuantity,
    line.convertCoefficient,
    line.shipQuantity,
    line.auxiliaryUnitQuantity,
    line.arrivalPrice,
    line.arrivalAmount,
  ],
})

const isMissing = (value: unknown) => !decimal(value).gt(0)
const lineRules: Rule<HandLine>[] = [
  [({ convertShipQuantity }) => isMissing(convertShipQuantity), '送货数量不可为空或0'],
  [({ convertCoefficient }) => isMissing(convertCoefficient), '转换系数不可为空或0'],
  [({ shipQuantity }) => isMissing(shipQuantity), '送货数量主不可为空或0'],
  [({ shipQuantity }) => !checkFieldMaxValue(shipQuantity), `送货数量超出取值范围${numberScopeHint}`],
  [({ arrivalPrice }) => !checkFieldMaxValue(arrivalPrice), `采购价格超出取值范围${numberScopeHint}`],
  [({ arrivalAmount }) => !checkFieldMaxValue(arrivalAmount), `采购金额超出取值范围${numberScopeHint}`],
]
/** All that is wrong with the lines. */
export const lineFaults = (lines: HandLine[]) =>
  lines.flatMap((line, at) => failures(lineRules, line).map(text => `到货明细行[${at + 1}]${text}`))

export const costFaults = (costs: Cost[]) =>
  costs.flatMap(({ costItem, costAmount }, at) =>
    costItem && !isNull(costAmount) ? [] : `费用明细行[${at + 1}]未填写事项或费用`,
  )

export const headRules: Rule<HandArrival & { cgTypeName?: string }>[] = [
  [({ vendorCode }) => !vendorCode, '请选择供应商'],
  [({ purchaseType }) => !purchaseType, '请选择采购类型'],
  [({ arrivalDate }) => !arrivalDate, '请选择到货日期'],
  [({ shipDate }) => !shipDate, '请选择送货日期'],
  [({ purchaserId, purchaser }) => !purchaserId && !purchaser, '请选择经办人'],
]
