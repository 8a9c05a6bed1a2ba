import { reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Side } from '../../common/quantitySides'
import {
  isSet,
  coefficientOf,
  fullPallets,
  mainOf,
  placesOf,
  quantityOfShots,
  quantityOnPallets,
  restOf,
  secondOf,
  shotsFor,
} from '../../common/formulas'
import { mouldSide, palletSide, type CountedRow, type CountingRules, type TypedFigure } from './counted'

const placesFor = (row: CountedRow, side: Side) => placesOf(side === 'mainQuantity' ? row.mainUnitMeasure : row.unitMeasure)

function measureCoefficient(row: CountedRow, { isChecked }: CountingRules) {
  if (isChecked && row.fixedUnit === '0' && isSet(row.mainQuantity) && isSet(row.secondQuantity))
    row.coefficient = coefficientOf(row.secondQuantity, row.mainQuantity)
}

function followCoefficient(row: CountedRow, from: Side, rules: CountingRules) {
  const hasOne = isSet(row.coefficient)
  if (from === 'mainQuantity') {
    if (hasOne) row.secondQuantity = secondOf(row.mainQuantity, row.coefficient, placesFor(row, 'secondQuantity'))
  } else if (row.fixedUnit === '1') {
    if (hasOne) row.mainQuantity = mainOf(row.secondQuantity, row.coefficient, placesFor(row, 'mainQuantity'))
  } else measureCoefficient(row, rules)
}

/** The shots make one quantity; the pieces are the other. */
function followMould(row: CountedRow, from: Side, made: Side) {
  const each = from === made ? row.modeWeight : row.modeCavity
  if (!isSet(each)) return
  row.modeNum = shotsFor(row[from], each)
  if (from !== made && isSet(row.modeWeight)) row[made] = quantityOfShots(row.modeNum, row.modeWeight, placesFor(row, made))
}

/** The other quantity and the shots, once a quantity is known. */
function follow(row: CountedRow, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  if (made) return followMould(row, from, made)
  followCoefficient(row, from, rules)
  // Without the main quantity there is no other.
  if (from === 'mainQuantity' && !isSet(row.mainQuantity)) row.secondQuantity = 0
}

function fillPallets(row: CountedRow, side: Side) {
  row.palletsNum = fullPallets(row[side], row.palletsPerNum)
  row.surplusPalletsNum = restOf(row[side], row.palletsPerNum, row.palletsNum)
}

type Reaction = (row: CountedRow, rules: CountingRules) => void

const quantityTyped =
  (side: Side): Reaction =>
  (row, rules) => {
    const stacked = palletSide(rules)
    const before = stacked && row[stacked]
    follow(row, side, rules)
    if (stacked && isSet(row.palletsPerNum) && (stacked === side || row[stacked] !== before)) fillPallets(row, stacked)
  }

const palletsTyped =
  (react: (row: CountedRow, side: Side, rules: CountingRules) => void): Reaction =>
  (row, rules) => {
    const side = palletSide(rules)
    if (side && isSet(row.palletsPerNum)) react(row, side, rules)
  }
/** The pallets say how much there is. */
function countPallets(row: CountedRow, side: Side, rules: CountingRules) {
  const { palletsPerNum, palletsNum, surplusPalletsNum } = row
  row[side] = quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, placesFor(row, side))
  follow(row, side, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: quantityTyped('mainQuantity'),
  secondQuantity: quantityTyped('secondQuantity'),
  coefficient(row, rules) {
    if (isSet(row.coefficient) && isSet(row.mainQuantity)) quantityTyped('mainQuantity')(row, rules)
  },
  palletsPerNum: palletsTyped((row, side, rules) => {
    if (isSet(row.palletsNum)) countPallets(row, side, rules)
    else if (isSet(row[side])) fillPallets(row, side)
    if (!mouldSide(rules)) measureCoefficient(row, rules)
  }),
  palletsNum: palletsTyped((row, side, rules) => {
    // Nothing lies on pallets any more. None that is full still leaves the rest.
    if (isNull(row.palletsNum)) row.surplusPalletsNum = 0
    countPallets(row, side, rules)
  }),
  // Also where no pallet is full.
  surplusPalletsNum: palletsTyped(countPallets),
  modeWeight(row, rules) {
    const made = mouldSide(rules)
    if (!made || !isSet(row.modeWeight)) return
    if (!isSet(row.modeNum)) return followMould(row, made, made)
    row[made] = quantityOfShots(row.modeNum, row.modeWeight, placesFor(row, made))
    if (palletSide(rules) === made && isSet(row.palletsPerNum)) fillPallets(row, made)
  },
}

const typedPlaces = (row: CountedRow, field: TypedFigure, rules: CountingRules) => {
  // The last pallet may hold a part of a kilogram.
  const counted = field === 'surplusPalletsNum' ? palletSide(rules) : field
  if (counted === 'mainQuantity' || counted === 'secondQuantity') return placesFor(row, counted)
  return field === 'coefficient' || field === 'modeWeight' ? 6 : 0
}

/** What changes in a row in which a figure was typed, that figure included. */
export function recalculate(typed: CountedRow, field: TypedFigure, rules: CountingRules): Partial<CountedRow> {
  const row = { ...typed }
  row[field] = isNull(row[field]) ? '' : reserveDecimal(row[field], typedPlaces(row, field, rules))
  reactions[field](row, rules)
  return Object.fromEntries(Object.entries(row).filter(([name, figure]) => figure !== typed[name as keyof CountedRow]))
}
