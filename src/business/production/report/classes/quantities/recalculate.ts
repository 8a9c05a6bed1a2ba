import { decimal, reserveDecimal } from '@/utils/decimal'
import {
  coefficientOf,
  updateLinkedQuantity,
  setTyped,
  hasOwnValue,
  isCalculated,
  typedQuantityField,
  setCalculated,
  type QuantityField,
} from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import { isSet, perPalletOf, quantityOfShots, restOf, unitWeightOf } from '../../../common/formulas'
import { updateFromPallets } from '../../../common/palletsAndShots'
import type { MaterialUnit, Quantity } from '../../../records'
import type { CountedLine, CountingRules, TypedFigure } from './countingRules'
import { fillPallets, follow, hasCounter, linking, mouldSide, palletSide, placesFor, settleMould } from './following'

type Reaction = (line: CountedLine, rules: CountingRules) => void

const quantityTyped =
  (side: QuantityField): Reaction =>
  (line, rules) => {
    line[side] = reserveDecimal(line[side], placesFor(line, side, rules))
    follow(line, side, rules)
    fillPallets(line, rules)
  }

function coefficientTyped(line: CountedLine, rules: CountingRules) {
  line.coefficient = reserveDecimal(line.coefficient, 6) || ''
  if (!isSet(line.coefficient)) line.coefficient = coefficientOf(line.secondQuantity, line.mainQuantity) || ''
  else if (!mouldSide(rules) && line.fixedUnit !== '1') {
    const from = typedQuantityField(line)
    if (isSet(line[from])) updateLinkedQuantity(line, from, { ...linking(line, rules), canFillEmpty: true })
    fillPallets(line, rules)
  }
}

const palletsTyped =
  (react: (line: CountedLine, side: QuantityField, rules: CountingRules) => void): Reaction =>
  (line, rules) => {
    const side = palletSide(rules)
    if (side) react(line, side, rules)
  }
function countPallets(line: CountedLine, side: QuantityField, rules: CountingRules) {
  updateFromPallets(line, side, placesFor(line, side, rules))
  follow(line, side, rules)
}

/** Updates the quantity after the counter, the mould shots or their weight have changed. */
function shotsTyped(line: CountedLine, rules: CountingRules) {
  const { startModule, endModule, modeNum } = line
  const shotSide = mouldSide(rules)
  if (rules.isChecked) return
  if (hasCounter(rules) && ![startModule, endModule, modeNum].some(isNull)) {
    const shots = decimal(endModule).minus(decimal(startModule)).toNumber()
    setTyped(line, 'mainQuantity', quantityOfShots(shots, modeNum, placesFor(line, 'mainQuantity', rules)))
    follow(line, 'mainQuantity', rules)
  } else if (shotSide) {
    const weight = rules.modeWeight ?? line.modeWeight
    if (!isSet(weight)) return
    if (hasOwnValue(line, shotSide)) return follow(line, shotSide, rules)
    setCalculated(line, shotSide, quantityOfShots(modeNum, weight, placesFor(line, shotSide, rules)))
    settleMould(line, shotSide, rules)
  } else return
  fillPallets(line, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: quantityTyped('mainQuantity'),
  secondQuantity: quantityTyped('secondQuantity'),
  coefficient: coefficientTyped,
  palletsPerNum: palletsTyped((line, side, rules) => {
    if (!isSet(line.palletsPerNum)) return
    // A quantity from a counter does not change with the size of the pallets.
    if (hasOwnValue(line, 'palletsNum') && !hasCounter(rules)) countPallets(line, side, rules)
    else if (isSet(line[side])) fillPallets(line, rules)
  }),
  palletsNum: palletsTyped((line, side, rules) => {
    if (!isSet(line.palletsNum)) return
    // Without a quantity, the size of the pallets cannot be computed, so the current size counts as typed.
    if (!isSet(line[side])) setTyped(line, 'palletsPerNum')
    if (hasOwnValue(line, 'palletsPerNum')) countPallets(line, side, rules)
    else fillPallets(line, rules)
  }),
  surplusPalletsNum: palletsTyped((line, side, rules) => {
    if (isNull(line.palletsNum)) return
    if (hasOwnValue(line, 'palletsPerNum')) countPallets(line, side, rules)
    else if (isCalculated(line, 'palletsPerNum'))
      setCalculated(line, 'palletsPerNum', perPalletOf(restOf(line[side], line.surplusPalletsNum, 1), line.palletsNum))
  }),
  startModule: shotsTyped,
  endModule: shotsTyped,
  modeNum: shotsTyped,
  modeWeight: shotsTyped,
}

function renewUnitWeight(line: CountedLine) {
  if (line.unitWeight !== undefined) line.unitWeight = unitWeightOf(line.coefficient) || ''
}

/**
 * Applies a typed figure to its line, with all figures that follow from it. An invalid figure becomes 0, and a message is
 * returned.
 */
export function recalculate(line: CountedLine, field: TypedFigure, rules: CountingRules): string | undefined {
  const fault = rules.faultOf?.(field, line[field])
  if (fault) {
    line[field] = 0
    // The coefficient is computed from the quantities instead.
    if (field === 'coefficient') coefficientTyped(line, rules)
  } else {
    const { secondQuantity } = line
    // A cleared coefficient is computed from the quantities, so it does not count as typed.
    if (field !== 'coefficient' || isSet(line.coefficient)) setTyped(line, field)
    reactions[field](line, rules)
    // Without an auxiliary unit, the auxiliary quantity stays as it was.
    if (!line.secondQuantityName) line.secondQuantity = secondQuantity
  }
  renewUnitWeight(line)
  return fault
}

/** Changes the auxiliary unit of a line. `coefficient`: by default that of the unit. */
export function changeUnit(
  line: CountedLine,
  unit: MaterialUnit,
  rules: CountingRules,
  coefficient: Quantity = unit.coefficient ?? '',
) {
  line.fixedUnit = unit.fixedUnit || '0'
  if (!mouldSide(rules)) {
    line.secondQuantityName = unit.unitName ?? ''
    setTyped(line, 'coefficient', coefficient)
    // The quantity in the previous unit must not come back, not even when the main quantity is cleared.
    if (isSet(line.mainQuantity) || isCalculated(line, 'secondQuantity')) setTyped(line, 'secondQuantity', '')
    if (isSet(line.mainQuantity)) updateLinkedQuantity(line, 'mainQuantity', linking(line, rules))
    fillPallets(line, rules)
  }
  renewUnitWeight(line)
}
