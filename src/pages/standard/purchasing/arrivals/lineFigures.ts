import { applyDeliveredQuantity, type QuantitySettings } from '@/business/purchasing/deliveredQuantity'
import { cutToUnit, type Shipment } from '@/business/purchasing/quantities'
import type { ArrivalLine, Quantity } from '@/business/purchasing/records'
import { cutDecimal, decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { setTyped, isCalculated, setCalculated } from '@/utils/linkedFigures'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { PricedLine } from './records'

/** Figures that the user can type for a line. The quantities are calculated from one another. */
export type Figure = 'shipQuantity' | 'auxiliaryUnitQuantity' | 'packageSize' | 'boxNum' | 'remainder' | 'arrivalPrice'
type Derive = (line: PricedLine) => Partial<PricedLine>

/** Decimal places where the service does not send those of the unit. */
const defaultPlaces = 6
const placesOf = (measure: PricedLine['unitMeasure']) => (isNull(measure) ? defaultPlaces : Number(measure))
const auxiliaryPlaces = ({ auxiliaryUnitMeasure, unitMeasure }: PricedLine) => placesOf(auxiliaryUnitMeasure ?? unitMeasure)
/** Prices and amounts have cents even if the goods are counted in whole pieces. */
const moneyPlaces = ({ unitMeasure }: PricedLine) => Math.max(placesOf(unitMeasure), 2)
const isZero = (value: unknown) => decimal(value).eq(0)

const auxiliaryQuantity: Derive = line =>
  isZero(line.coefficient)
    ? {}
    : { auxiliaryUnitQuantity: reserveDecimal(numMulti(line.shipQuantity, line.coefficient), auxiliaryPlaces(line)) }

const splitIntoPackages: Derive = ({ shipQuantity, packageSize }) => {
  if (isZero(packageSize)) return { boxNum: 0, remainder: 0 }
  const quantity = decimal(shipQuantity)
  const boxNum = cutDecimal(quantity.div(decimal(packageSize)), 0)
  return { boxNum: boxNum.toNumber(), remainder: quantity.minus(boxNum.times(decimal(packageSize))).toNumber() }
}
/** Splits a typed quantity into packages, and marks their number as calculated. */
const recalculatePackages: Derive = line => {
  const { boxNum, remainder } = splitIntoPackages(line)
  setCalculated(line, 'boxNum', boxNum)
  return { remainder }
}

const totalPrice: Derive = line => ({
  arrivalAmount: reserveDecimal(numMulti(line.shipQuantity, line.arrivalPrice), moneyPlaces(line)),
})

/**
 * Calculates the quantity from the packages. If a figure was cleared, or the number of packages was calculated itself, the
 * packages are calculated from the quantity instead.
 */
const byPackages =
  (figure: 'packageSize' | 'boxNum' | 'remainder'): Derive =>
  line => {
    const value: Quantity = (line[figure] = isNull(line[figure]) ? '' : cutToUnit(line[figure], line.unitMeasure))
    if (figure === 'boxNum') setTyped(line, 'boxNum')
    const total = decimal(numMulti(line.packageSize, line.boxNum)).plus(decimal(line.remainder))
    const hasPackageTotal =
      value !== '' && !total.eq(0) && !(figure === 'packageSize' && (value === 0 || isCalculated(line, 'boxNum')))
    if (hasPackageTotal) return { shipQuantity: reserveDecimal(total, placesOf(line.unitMeasure)) }
    // If the remainder was cleared, a typed number of full packages still counts as typed.
    if (figure === 'remainder') return splitIntoPackages(line)
    // The package size may still be typed.
    return figure === 'boxNum' && isZero(line.packageSize) ? {} : recalculatePackages(line)
  }

/** Rounds a typed figure, and calculates the delivered quantity from it. */
const readFigure: Record<Figure, Derive> = {
  shipQuantity: line => ({ shipQuantity: cutToUnit(line.shipQuantity, line.unitMeasure) }),
  auxiliaryUnitQuantity(line) {
    const auxiliaryUnitQuantity = cutDecimal(line.auxiliaryUnitQuantity, auxiliaryPlaces(line)).toNumber()
    if (isZero(line.coefficient)) return { auxiliaryUnitQuantity }
    const quantity = decimal(auxiliaryUnitQuantity).div(decimal(line.coefficient))
    return { auxiliaryUnitQuantity, shipQuantity: reserveDecimal(quantity, placesOf(line.unitMeasure)) }
  },
  packageSize: byPackages('packageSize'),
  boxNum: byPackages('boxNum'),
  remainder: byPackages('remainder'),
  arrivalPrice: line => ({
    arrivalPrice: isNull(line.arrivalPrice) ? '' : cutDecimal(line.arrivalPrice, moneyPlaces(line)).toNumber(),
  }),
}

/** The figures to recalculate after one has changed. */
const dependentFigures: Record<Figure, Derive[]> = {
  shipQuantity: [auxiliaryQuantity, recalculatePackages, totalPrice],
  auxiliaryUnitQuantity: [recalculatePackages, totalPrice],
  packageSize: [auxiliaryQuantity, totalPrice],
  boxNum: [auxiliaryQuantity, totalPrice],
  remainder: [auxiliaryQuantity, totalPrice],
  arrivalPrice: [totalPrice],
}

/** Recalculates the figures of a line that depend on the changed one. */
export function updateFigures(line: PricedLine, changedFigure: Figure) {
  for (const derive of dependentFigures[changedFigure]) Object.assign(line, derive(line))
}

/** Checks the delivered quantity by the given rules, whichever figure it was typed as. */
export const deliveryWith = (rules: Rule<Shipment<ArrivalLine>>[]): QuantitySettings => ({
  field: 'shipQuantity',
  rules: () => rules,
  draftRules: [[({ quantity }) => quantity <= 0, '送货明细需大于0！']],
  updateFigures: line => updateFigures(line, 'shipQuantity'),
  figures: (line: PricedLine) => [
    line.shipQuantity,
    line.auxiliaryUnitQuantity,
    line.packageSize,
    line.boxNum,
    line.remainder,
    line.arrivalPrice,
    line.arrivalAmount,
  ],
})

/**
 * Applies a typed figure to its line. If the resulting quantity breaks a rule, it is cleared, the user is told why, and the
 * result is false.
 */
export function applyFigure(line: PricedLine, figure: Figure, quantitySettings: QuantitySettings): boolean {
  const previousQuantity = decimal(line.shipQuantity)
  Object.assign(line, readFigure[figure](line))
  updateFigures(line, figure)
  const isUnchanged = previousQuantity.eq(decimal(line.shipQuantity))
  return isUnchanged || applyDeliveredQuantity(line, { ...quantitySettings, updateFigures: () => updateFigures(line, figure) })
}

/** Changes the auxiliary unit of a line. An empty code removes it. */
export function setAuxiliaryUnit(line: PricedLine, code: string) {
  const { unitCode = '', unitMeasure, coefficient = 0 } = line.auxiliaryInfo?.find(unit => unit.unitCode === code) ?? {}
  const unit = { auxiliaryUnitCode: unitCode, auxiliaryUnitName: unitCode, auxiliaryUnitMeasure: unitMeasure, coefficient }
  Object.assign(line, { ...unit, auxiliaryUnitQuantity: 0 })
  Object.assign(line, auxiliaryQuantity(line))
}
