import type { QuantitySettings } from '@/business/purchasing/deliveredQuantity'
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

/** Auxiliary unit of a material: the one that it names, else the first one in its list. */
function auxiliaryOf({ auxiliaryInfo, auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient, auxiliaryFixedUnit }: Material) {
  const unit = auxiliaryInfo?.find(({ unitCode }) => unitCode === auxiliaryUnitCode) ?? auxiliaryInfo?.[0]
  const namedUnit = { auxiliaryUnitCode, auxiliaryUnitMeasure, coefficient, auxiliaryFixedUnit }
  if (!unit) return namedUnit
  const fixedUnit = { auxiliaryFixedUnit: [auxiliaryFixedUnit, unit.fixedUnit].find(flag => !isNull(flag)) ?? '0' }
  if (auxiliaryUnitCode) return { ...namedUnit, ...fixedUnit }
  return {
    auxiliaryUnitCode: unit.unitCode,
    auxiliaryUnitMeasure: decimal(unit.unitMeasure).toNumber(),
    coefficient: decimal(unit.coefficient).toNumber(),
    ...fixedUnit,
  }
}

/** Converts a selected material into a line. `units`: the units in which goods can be delivered. */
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

/** Price per main unit. */
export const mainPrice = ({ arrivalPrice, convertCoefficient }: HandLine) =>
  decimal(arrivalPrice).div(decimal(convertCoefficient)).toFixed()

/** Sets the price of a line from the price per main unit. The packaging belongs to the previous price and is cleared. */
export function applyPrice(line: HandLine, price: HandLine['arrivalPrice'], { moneyDecimal }: Currency) {
  // A divided price may have an endless number of decimal places.
  const arrivalPrice = reserveDecimal(numMulti(price, line.convertCoefficient), 8)
  return Object.assign(line, {
    packageSize: '',
    boxNum: '',
    remainder: '',
    arrivalPrice,
    arrivalAmount: amountOf(line.convertShipQuantity, arrivalPrice, moneyDecimal),
  })
}

/** Whether a line is delivered in the main unit. Lines without a delivery unit are. */
export const isInMainUnit = ({ convertArrivalUnitCode: unit, unitCode }: HandLine) => !unit || unit === unitCode

/** Changes the delivery unit of a line, for example to cartons. */
export function applyUnit(line: HandLine, unit: string) {
  const isMain = unit === line.unitCode
  Object.assign(line, {
    convertArrivalUnitCode: unit,
    convertArrivalUnitName: isMain ? line.unitName : unit,
    ...factorOf(isMain),
  })
}

/** Rounds a quantity in the main unit. Quantities in other units are not rounded, since their decimal places are unknown. */
const roundInUnit = (quantity: unknown, line: HandLine) =>
  isInMainUnit(line) ? roundToUnit(quantity, line.unitMeasure) : decimal(quantity).toNumber()

/** Updates the quantities in the main and the auxiliary unit, and the amount. */
export function updateFigures(line: HandLine, { moneyDecimal }: Currency) {
  line.convertShipQuantity = roundInUnit(line.convertShipQuantity, line) || ''
  line.shipQuantity = roundToUnit(numMulti(line.convertShipQuantity, line.convertCoefficient), line.unitMeasure) || ''
  line.auxiliaryUnitQuantity = inAuxiliaryUnits(line.shipQuantity, line)
  line.arrivalAmount = amountOf(line.convertShipQuantity, line.arrivalPrice, moneyDecimal)
}

/** Checks the format of the typed quantity. */
const quantityFormat: Rule<Shipment<ArrivalLine>> = [
  ({ line: { convertShipQuantity: quantity } }) => !isNull(quantity) && !/^\d{1,9}(\.\d{1,8})?$/.test(String(quantity)),
  '送货数量输入不合法！',
]
/** Checks and converts the delivered quantity of a manual line. Without an order, there is no upper limit. */
export const manualDelivery = (currency: () => Currency): QuantitySettings => ({
  field: 'convertShipQuantity',
  rules: () => [quantityFormat],
  inUnit: (quantity, _, line) => roundInUnit(quantity, line),
  updateFigures: line => updateFigures(line, currency()),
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
export const lineFaults = (lines: HandLine[]) =>
  lines.flatMap((line, index) => failures(lineRules, line).map(text => `到货明细行[${index + 1}]${text}`))

export const costFaults = (costs: Cost[]) =>
  costs.flatMap(({ costItem, costAmount }, index) =>
    costItem && !isNull(costAmount) ? [] : `费用明细行[${index + 1}]未填写事项或费用`,
  )

export const headRules: Rule<HandArrival & { cgTypeName?: string }>[] = [
  [({ vendorCode }) => !vendorCode, '请选择供应商'],
  [({ purchaseType }) => !purchaseType, '请选择采购类型'],
  [({ arrivalDate }) => !arrivalDate, '请选择到货日期'],
  [({ shipDate }) => !shipDate, '请选择送货日期'],
  [({ purchaserId, purchaser }) => !purchaserId && !purchaser, '请选择经办人'],
]
