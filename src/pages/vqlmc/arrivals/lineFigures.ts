import { takeDelivered, type Delivered } from '@/business/purchasing/delivered'
import { cutToUnit, type Shipment } from '@/business/purchasing/quantities'
import type { ArrivalLine, Quantity } from '@/business/purchasing/records'
import { cutDecimal, decimal, numMulti, reserveDecimal } from '@/utils/decimal'
import { give, isWorkedOut, workOut } from '@/utils/linkedFigures'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { PricedLine } from './records'

/** What can be typed for a line. All of it follows from the delivered quantity, or gives it. */
export type Figure = 'shipQuantity' | 'auxiliaryUnitQuantity' | 'packageSize' | 'boxNum' | 'remainder' | 'arrivalPrice'
type Derive = (line: PricedLine) => Partial<PricedLine>

/** Enough for any unit, where a service leaves out how many it has. */
const manyPlaces = 6
const placesOf = (measure: PricedLine['unitMeasure']) => (isNull(measure) ? manyPlaces : Number(measure))
const auxiliaryPlaces = ({ auxiliaryUnitMeasure, unitMeasure }: PricedLine) => placesOf(auxiliaryUnitMeasure ?? unitMeasure)
/** Money has cents also where goods are counted in whole pieces. */
const moneyPlaces = ({ unitMeasure }: PricedLine) => Math.max(placesOf(unitMeasure), 2)
const isZero = (value: unknown) => decimal(value).eq(0)

const auxiliary: Derive = line =>
  isZero(line.coefficient)
    ? {}
    : { auxiliaryUnitQuantity: reserveDecimal(numMulti(line.shipQuantity, line.coefficient), auxiliaryPlaces(line)) }

const packages: Derive = ({ shipQuantity, packageSize }) => {
  if (isZero(packageSize)) return { boxNum: 0, remainder: 0 }
  const quantity = decimal(shipQuantity)
  const boxNum = cutDecimal(quantity.div(decimal(packageSize)), 0)
  return { boxNum: boxNum.toNumber(), remainder: quantity.minus(boxNum.times(decimal(packageSize))).toNumber() }
}
/** The quantity was typed, and nobody has counted its packages. */
const divide: Derive = line => {
  const { boxNum, remainder } = packages(line)
  workOut(line, 'boxNum', boxNum)
  return { remainder }
}

const amount: Derive = line => ({
  arrivalAmount: reserveDecimal(numMulti(line.shipQuantity, line.arrivalPrice), moneyPlaces(line)),
})

/**
 * Packages make the quantity. Where they say nothing, since one of their figures was emptied or nobody has counted them, they
 * follow from it.
 */
const byPackages =
  (typed: 'packageSize' | 'boxNum' | 'remainder'): Derive =>
  line => {
    const figure: Quantity = (line[typed] = isNull(line[typed]) ? '' : cutToUnit(line[typed], line.unitMeasure))
    if (typed === 'boxNum') give(line, 'boxNum')
    const total = decimal(numMulti(line.packageSize, line.boxNum)).plus(decimal(line.remainder))
    const isSaid = figure !== '' && !total.eq(0) && !(typed === 'packageSize' && (figure === 0 || isWorkedOut(line, 'boxNum')))
    if (isSaid) return { shipQuantity: reserveDecimal(total, placesOf(line.unitMeasure)) }
    // An emptied rest leaves the full packages as they were counted.
    if (typed === 'remainder') return packages(line)
    // How much is in each may still be typed.
    return typed === 'boxNum' && isZero(line.packageSize) ? {} : divide(line)
  }

const entered: Record<Figure, Derive> = {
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

const following: Record<Figure, Derive[]> = {
  shipQuantity: [auxiliary, divide, amount],
  auxiliaryUnitQuantity: [divide, amount],
  packageSize: [auxiliary, amount],
  boxNum: [auxiliary, amount],
  remainder: [auxiliary, amount],
  arrivalPrice: [amount],
}

/** Brings the other figures of a line in step with its quantity and with the one that has changed. */
export function follow(line: PricedLine, changed: Figure) {
  for (const derive of following[changed]) Object.assign(line, derive(line))
}

/** How much is delivered, whichever figure says it. */
export const countedBy = (rules: Rule<Shipment<ArrivalLine>>[]): Delivered => ({
  field: 'shipQuantity',
  rules: () => rules,
  keptRules: [[({ quantity }) => quantity <= 0, '送货明细需大于0！']],
  follow: line => follow(line, 'shipQuantity'),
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
 * Takes a figure that was typed. The quantity that follows from it has to keep to the same rules as one that is typed itself; false:
 * it does not.
 */
export function takeFigure(line: PricedLine, typed: Figure, delivered: Delivered): boolean {
  const before = decimal(line.shipQuantity)
  Object.assign(line, entered[typed](line))
  follow(line, typed)
  const isSame = before.eq(decimal(line.shipQuantity))
  return isSame || takeDelivered(line, { ...delivered, follow: () => follow(line, typed) })
}

/** Counts in another auxiliary unit; none: in the main unit alone. */
export function takeUnit(line: PricedLine, code: string) {
  const { unitCode = '', unitMeasure, coefficient = 0 } = line.auxiliaryInfo?.find(unit => unit.unitCode === code) ?? {}
  const unit = { auxiliaryUnitCode: unitCode, auxiliaryUnitName: unitCode, auxiliaryUnitMeasure: unitMeasure, coefficient }
  Object.assign(line, { ...unit, auxiliaryUnitQuantity: 0 })
  Object.assign(line, auxiliary(line))
}
