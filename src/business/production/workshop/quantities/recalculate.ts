import { reserveDecimal } from '@/utils/decimal'
import { followCoefficient, give, isGiven, typedSide, workOut, type Side } from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import { converted, isSet, fullPallets, placesOf, quantityOfShots, restOf } from '../../common/formulas'
import { followShots, givePallets } from '../../common/palletsAndShots'
import { isOfPallets, mouldSide, palletSide, type CountedRow, type CountingRules, type TypedFigure } from './counted'

const placesFor = (row: CountedRow, side: Side) => placesOf(side === 'mainQuantity' ? row.mainUnitMeasure : row.unitMeasure)

/** The other quantity and the shots, once a quantity is known. */
function follow(row: CountedRow, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  const measures = rules.measures && row.fixedUnit === '0'
  if (made) followShots(row, from, made, row.modeWeight, placesFor(row, made))
  else followCoefficient(row, from, { convert: to => converted(row, to, placesFor(row, to)), measures })
}

function fillPallets(row: CountedRow, side: Side) {
  if (!isSet(row.palletsPerNum)) return
  workOut(row, 'palletsNum', fullPallets(row[side], row.palletsPerNum))
  workOut(row, 'surplusPalletsNum', restOf(row[side], row.palletsPerNum, row.palletsNum))
}

type Reaction = (row: CountedRow, rules: CountingRules) => void

const palletsTyped =
  (react: (row: CountedRow, side: Side, rules: CountingRules) => void): Reaction =>
  (row, rules) => {
    const side = palletSide(rules)
    if (side && isSet(row.palletsPerNum)) react(row, side, rules)
  }
/** The pallets say how much there is. */
function countPallets(row: CountedRow, side: Side, rules: CountingRules) {
  givePallets(row, side, placesFor(row, side))
  follow(row, side, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: (row, rules) => follow(row, 'mainQuantity', rules),
  secondQuantity: (row, rules) => follow(row, 'secondQuantity', rules),
  coefficient(row, rules) {
    const from = typedSide(row)
    if (isSet(row.coefficient) && isSet(row[from])) follow(row, from, rules)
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
    if (!isSet(row.modeNum) || (isGiven(row, made) && !isGiven(row, 'modeNum'))) return follow(row, made, rules)
    workOut(row, made, quantityOfShots(row.modeNum, row.modeWeight, placesFor(row, made)))
  },
}

const typedPlaces = (row: CountedRow, field: TypedFigure, rules: CountingRules) => {
  // The last pallet may hold a part of a kilogram.
  const counted = field === 'surplusPalletsNum' ? palletSide(rules) : field
  if (counted === 'mainQuantity' || counted === 'secondQuantity') return placesFor(row, counted)
  return field === 'coefficient' || field === 'modeWeight' ? 6 : 0
}

/** Takes a typed figure into its row, with all that follows from it. */
export function recalculate(row: CountedRow, field: TypedFigure, rules: CountingRules) {
  const stacked = palletSide(rules)
  const before = stacked && row[stacked]
  give(row, field, isNull(row[field]) ? '' : reserveDecimal(row[field], typedPlaces(row, field, rules)))
  reactions[field](row, rules)
  if (stacked && !isOfPallets(field) && (field === stacked || row[stacked] !== before)) fillPallets(row, stacked)
}
