import { reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Side } from '../../common/quantitySides'
import { isSet, fullPallets, mainOf, placesOf, quantityOfShots, quantityOnPallets, restOf, secondOf } from '../../common/formulas'
import { followShots, isGiven, measureCoefficient, takeAsTyped, workOut } from '../../common/workedOut'
import { mouldSide, palletSide, type CountedRow, type CountingRules, type TypedFigure } from './counted'

const placesFor = (row: CountedRow, side: Side) => placesOf(side === 'mainQuantity' ? row.mainUnitMeasure : row.unitMeasure)

const onPallets = (row: CountedRow, side: Side) =>
  quantityOnPallets(row.palletsPerNum, row.palletsNum, row.surplusPalletsNum, placesFor(row, side))

function followCoefficient(row: CountedRow, from: Side, rules: CountingRules) {
  // Once both quantities were typed, the coefficient is what follows.
  const saysSecond = isGiven(row, 'coefficient') || !isGiven(row, 'secondQuantity')
  if (!(from === 'mainQuantity' ? saysSecond : row.fixedUnit === '1')) {
    if (rules.isChecked && row.fixedUnit === '0') measureCoefficient(row)
  } else if (!isSet(row.coefficient)) return
  else if (from === 'mainQuantity')
    workOut(row, 'secondQuantity', secondOf(row.mainQuantity, row.coefficient, placesFor(row, 'secondQuantity')))
  else workOut(row, 'mainQuantity', mainOf(row.secondQuantity, row.coefficient, placesFor(row, 'mainQuantity')))
}

const followMould = (row: CountedRow, from: Side, made: Side) =>
  followShots(row, from, made, row.modeWeight, placesFor(row, made))

/** The other quantity and the shots, once a quantity is known. */
function follow(row: CountedRow, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  if (made) return followMould(row, from, made)
  followCoefficient(row, from, rules)
  // Without the main quantity there is no other.
  if (from === 'mainQuantity' && !isSet(row.mainQuantity)) row.secondQuantity = 0
}

function fillPallets(row: CountedRow, side?: Side) {
  if (!side || !isSet(row.palletsPerNum)) return
  if (isGiven(row, 'palletsNum') && onPallets(row, side) === Number(row[side])) return
  workOut(row, 'palletsNum', fullPallets(row[side], row.palletsPerNum))
  workOut(row, 'surplusPalletsNum', restOf(row[side], row.palletsPerNum, row.palletsNum))
}

type Reaction = (row: CountedRow, rules: CountingRules) => void

const quantityTyped =
  (side: Side): Reaction =>
  (row, rules) => {
    follow(row, side, rules)
    fillPallets(row, palletSide(rules))
  }

const palletsTyped =
  (react: (row: CountedRow, side: Side, rules: CountingRules) => void): Reaction =>
  (row, rules) => {
    const side = palletSide(rules)
    if (side && isSet(row.palletsPerNum)) react(row, side, rules)
  }
/** The pallets say how much there is. */
function countPallets(row: CountedRow, side: Side, rules: CountingRules) {
  row[side] = onPallets(row, side)
  takeAsTyped(row, side)
  follow(row, side, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: quantityTyped('mainQuantity'),
  secondQuantity: quantityTyped('secondQuantity'),
  coefficient(row, rules) {
    if (!isSet(row.coefficient) || !isSet(row.mainQuantity)) return
    quantityTyped(isGiven(row, 'mainQuantity') ? 'mainQuantity' : 'secondQuantity')(row, rules)
  },
  palletsPerNum: palletsTyped((row, side, rules) => {
    if (isGiven(row, 'palletsNum')) countPallets(row, side, rules)
    else if (isSet(row[side])) fillPallets(row, side)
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
    if (!isSet(row.modeNum) || (isGiven(row, made) && !isGiven(row, 'modeNum'))) return followMould(row, made, made)
    workOut(row, made, quantityOfShots(row.modeNum, row.modeWeight, placesFor(row, made)))
    fillPallets(row, palletSide(rules))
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
  takeAsTyped(row, field)
  row[field] = isNull(row[field]) ? '' : reserveDecimal(row[field], typedPlaces(row, field, rules))
  reactions[field](row, rules)
  return Object.fromEntries(Object.entries(row).filter(([name, figure]) => figure !== typed[name as keyof CountedRow]))
}
