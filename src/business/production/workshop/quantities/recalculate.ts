/*
 * Brings the figures of a row into line after one of them was typed. `recalculate` rounds that
 * figure, runs its entry in `reactions`, and finally splits the quantity on pallets again if it
 * was typed or has changed. Most reactions end in `follow`, which leads from one quantity to the
 * mould shots or, without moulds, to the other quantity. The row is changed in place and must
 * already contain the typed figure. It also carries over which figures were typed, so earlier
 * calls influence later ones.
 */
import { reserveDecimal } from '@/utils/decimal'
import {
  updateLinkedQuantity,
  setTyped,
  hasOwnValue,
  typedQuantityField,
  setCalculated,
  type QuantityField,
} from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import { convertedQuantity, isSet, fullPallets, placesOf, quantityOfShots, restOf } from '../../common/formulas'
import { updateShots, updateFromPallets } from '../../common/palletsAndShots'
import { isOfPallets, mouldSide, palletSide, type CountedRow, type CountingRules, type TypedFigure } from './countingRules'

const placesFor = (row: CountedRow, side: QuantityField) =>
  placesOf(side === 'mainQuantity' ? row.mainUnitMeasure : row.unitMeasure)

/** Updates the other quantity and the mould shots after the quantity `from` has changed. */
function follow(row: CountedRow, from: QuantityField, rules: CountingRules) {
  const shotSide = mouldSide(rules)
  // Both conditions are needed: a row without `fixedUnit` keeps its coefficient even before an
  // inspection.
  const canCalculateCoefficient = rules.canCalculateCoefficient && row.fixedUnit === '0'
  if (shotSide) updateShots(row, from, shotSide, row.modeWeight, placesFor(row, shotSide))
  else updateLinkedQuantity(row, from, { convert: to => convertedQuantity(row, to, placesFor(row, to)), canCalculateCoefficient })
}

function fillPallets(row: CountedRow, side: QuantityField) {
  // Without a pallet size, pallets already entered stay as they are.
  if (!isSet(row.palletsPerNum)) return
  setCalculated(row, 'palletsNum', fullPallets(row[side], row.palletsPerNum))
  // Needs the number of pallets set just above: for 35 on pallets of 10, the rest is 5 because
  // that number is 3.
  setCalculated(row, 'surplusPalletsNum', restOf(row[side], row.palletsPerNum, row.palletsNum))
}

type Reaction = (row: CountedRow, rules: CountingRules) => void

const palletsTyped =
  (react: (row: CountedRow, side: QuantityField, rules: CountingRules) => void): Reaction =>
  (row, rules) => {
    const side = palletSide(rules)
    // Without a quantity on pallets, or without their size, a typed pallet figure changes nothing
    // else.
    if (side && isSet(row.palletsPerNum)) react(row, side, rules)
  }
/** Updates the quantities from the pallets. */
function countPallets(row: CountedRow, side: QuantityField, rules: CountingRules) {
  // Must come before `follow`, which starts from this quantity: 4 × 10 + 5 = 45 first, then 90
  // with a coefficient of 2.
  updateFromPallets(row, side, placesFor(row, side))
  follow(row, side, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: (row, rules) => follow(row, 'mainQuantity', rules),
  secondQuantity: (row, rules) => follow(row, 'secondQuantity', rules),
  coefficient(row, rules) {
    const from = typedQuantityField(row)
    if (isSet(row.coefficient) && isSet(row[from])) follow(row, from, rules)
  },
  palletsPerNum: palletsTyped((row, side, rules) => {
    // A typed number of pallets outranks the quantity: 3 of the new size 10 and a rest of 5 make
    // 35. Otherwise the quantity stays and is split.
    if (hasOwnValue(row, 'palletsNum')) countPallets(row, side, rules)
    else if (isSet(row[side])) fillPallets(row, side)
  }),
  palletsNum: palletsTyped((row, side, rules) => {
    // A cleared number of pallets clears the rest too. 0 full pallets leave it.
    if (isNull(row.palletsNum)) row.surplusPalletsNum = 0
    countPallets(row, side, rules)
  }),
  // The rest counts even if no pallet is full.
  surplusPalletsNum: palletsTyped(countPallets),
  modeWeight(row, rules) {
    const shotSide = mouldSide(rules)
    if (!shotSide || !isSet(row.modeWeight)) return
    // A typed quantity outranks calculated shots: 100 stays, and a weight of 5 gives 20 shots.
    // Typed shots outrank the quantity: 3 × 1.25 replaces it with 3.75.
    if (!isSet(row.modeNum) || (hasOwnValue(row, shotSide) && !hasOwnValue(row, 'modeNum'))) return follow(row, shotSide, rules)
    setCalculated(row, shotSide, quantityOfShots(row.modeNum, row.modeWeight, placesFor(row, shotSide)))
  },
}

const typedPlaces = (row: CountedRow, field: TypedFigure, rules: CountingRules) => {
  // The rest has the decimals of the quantity, since the last pallet may hold a part of a kilogram.
  const side = field === 'surplusPalletsNum' ? palletSide(rules) : field
  if (side === 'mainQuantity' || side === 'secondQuantity') return placesFor(row, side)
  return field === 'coefficient' || field === 'modeWeight' ? 6 : 0
}

/** Applies a typed figure to its row, with all figures that follow from it. */
export function recalculate(row: CountedRow, field: TypedFigure, rules: CountingRules) {
  const palletQuantity = palletSide(rules)
  // Read before the reaction, which may overwrite the quantity.
  const previousQuantity = palletQuantity && row[palletQuantity]
  // An emptied field stays empty instead of becoming 0. Rounding comes before the reaction, so the
  // other figures follow from the number that the row keeps.
  setTyped(row, field, isNull(row[field]) ? '' : reserveDecimal(row[field], typedPlaces(row, field, rules)))
  reactions[field](row, rules)
  if (palletQuantity && !isOfPallets(field) && (field === palletQuantity || row[palletQuantity] !== previousQuantity))
    fillPallets(row, palletQuantity)
}
