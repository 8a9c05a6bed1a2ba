import { decimal, reserveDecimal } from '@/utils/decimal'
import {
  coefficientOf,
  followCoefficient,
  give,
  isGiven,
  isWorkedOut,
  typedSide,
  workOut,
  type Side,
} from '@/utils/linkedFigures'
import { isNull } from '@/utils/tool'
import { isSet, perPalletOf, quantityOfShots, restOf, unitWeightOf } from '../../../common/formulas'
import { givePallets } from '../../../common/palletsAndShots'
import type { MaterialUnit, Quantity } from '../../../records'
import type { CountedLine, CountingRules, TypedFigure } from './counted'
import { fillPallets, follow, hasCounter, linking, mouldSide, palletSide, placesFor, settleMould } from './following'

type Reaction = (line: CountedLine, rules: CountingRules) => void

const quantityTyped =
  (side: Side): Reaction =>
  (line, rules) => {
    line[side] = reserveDecimal(line[side], placesFor(line, side, rules))
    follow(line, side, rules)
    fillPallets(line, rules)
  }

function coefficientTyped(line: CountedLine, rules: CountingRules) {
  line.coefficient = reserveDecimal(line.coefficient, 6) || ''
  if (!isSet(line.coefficient)) line.coefficient = coefficientOf(line.secondQuantity, line.mainQuantity) || ''
  else if (!mouldSide(rules) && line.fixedUnit !== '1') {
    const from = typedSide(line)
    if (isSet(line[from])) followCoefficient(line, from, { ...linking(line, rules), estimates: true })
    fillPallets(line, rules)
  }
}

const palletsTyped =
  (react: (line: CountedLine, side: Side, rules: CountingRules) => void): Reaction =>
  (line, rules) => {
    const side = palletSide(rules)
    if (side) react(line, side, rules)
  }
function countPallets(line: CountedLine, side: Side, rules: CountingRules) {
  givePallets(line, side, placesFor(line, side, rules))
  follow(line, side, rules)
}

/** Counters and shots say how much was made. */
function shotsTyped(line: CountedLine, rules: CountingRules) {
  const { startModule, endModule, modeNum } = line
  const made = mouldSide(rules)
  if (rules.isChecked) return
  if (hasCounter(rules) && ![startModule, endModule, modeNum].some(isNull)) {
    const counted = decimal(endModule).minus(decimal(startModule)).toNumber()
    give(line, 'mainQuantity', quantityOfShots(counted, modeNum, placesFor(line, 'mainQuantity', rules)))
    follow(line, 'mainQuantity', rules)
  } else if (made) {
    const weight = rules.modeWeight ?? line.modeWeight
    if (!isSet(weight)) return
    if (isGiven(line, made)) return follow(line, made, rules)
    workOut(line, made, quantityOfShots(modeNum, weight, placesFor(line, made, rules)))
    settleMould(line, made, rules)
  } else return
  fillPallets(line, rules)
}

const reactions: Record<TypedFigure, Reaction> = {
  mainQuantity: quantityTyped('mainQuantity'),
  secondQuantity: quantityTyped('secondQuantity'),
  coefficient: coefficientTyped,
  palletsPerNum: palletsTyped((line, side, rules) => {
    if (!isSet(line.palletsPerNum)) return
    // Where a counter has said how much there is, other pallets change nothing about that.
    if (isGiven(line, 'palletsNum') && !hasCounter(rules)) countPallets(line, side, rules)
    else if (isSet(line[side])) fillPallets(line, rules)
  }),
  palletsNum: palletsTyped((line, side, rules) => {
    if (!isSet(line.palletsNum)) return
    // Without a quantity from which their size would follow, what stands there counts.
    if (!isSet(line[side])) give(line, 'palletsPerNum')
    if (isGiven(line, 'palletsPerNum')) countPallets(line, side, rules)
    else fillPallets(line, rules)
  }),
  surplusPalletsNum: palletsTyped((line, side, rules) => {
    if (isNull(line.palletsNum)) return
    if (isGiven(line, 'palletsPerNum')) countPallets(line, side, rules)
    else if (isWorkedOut(line, 'palletsPerNum'))
      workOut(line, 'palletsPerNum', perPalletOf(restOf(line[side], line.surplusPalletsNum, 1), line.palletsNum))
  }),
  startModule: shotsTyped,
  endModule: shotsTyped,
  modeNum: shotsTyped,
  modeWeight: shotsTyped,
}

function renewUnitWeight(line: CountedLine) {
  if (line.unitWeight !== undefined) line.unitWeight = unitWeightOf(line.coefficient) || ''
}

/** Takes a typed figure into its line, with all that follows from it. Gives why it cannot be, and then has put 0 in its place. */
export function recalculate(line: CountedLine, field: TypedFigure, rules: CountingRules): string | undefined {
  const fault = rules.faultOf?.(field, line[field])
  if (fault) {
    line[field] = 0
    // Instead of 0, the coefficient becomes what the quantities say.
    if (field === 'coefficient') coefficientTyped(line, rules)
  } else {
    const { secondQuantity } = line
    // An emptied coefficient is what the quantities say, and so it was not typed.
    if (field !== 'coefficient' || isSet(line.coefficient)) give(line, field)
    reactions[field](line, rules)
    // Where there is no auxiliary unit, no quantity in it follows either.
    if (!line.secondQuantityName) line.secondQuantity = secondQuantity
  }
  renewUnitWeight(line)
  return fault
}

/** Counts a line in another auxiliary unit. `coefficient`: where it does not take that of the unit. */
export function changeUnit(
  line: CountedLine,
  unit: MaterialUnit,
  rules: CountingRules,
  coefficient: Quantity = unit.coefficient ?? '',
) {
  line.fixedUnit = unit.fixedUnit || '0'
  if (!mouldSide(rules)) {
    line.secondQuantityName = unit.unitName ?? ''
    give(line, 'coefficient', coefficient)
    // What was counted in the unit before is none of this one, also where it would come back with an emptied main quantity.
    if (isSet(line.mainQuantity) || isWorkedOut(line, 'secondQuantity')) give(line, 'secondQuantity', '')
    if (isSet(line.mainQuantity)) followCoefficient(line, 'mainQuantity', linking(line, rules))
    fillPallets(line, rules)
  }
  renewUnitWeight(line)
}
