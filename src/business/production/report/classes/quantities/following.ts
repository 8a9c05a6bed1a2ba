import {
  isSet,
  coefficientOf,
  fullPallets,
  mainOf,
  perPalletOf,
  quantityOfShots,
  restOf,
  secondOf,
  shotsFor,
  shotWeight,
  startedPallets,
  unitWeightOf,
} from '../../../common/formulas'
import { sideOf, type Side } from '../../../common/quantitySides'
import type { Quantity } from '../../../records'
import type { CountedLine, CountingRules } from './counted'

// What follows once one of the quantities of a line has changed. The line is written to.

/** Where moulds are read off a counter, its figures say what was made, and their weight plays no part. */
export const hasCounter = ({ hasReportModule }: CountingRules) => hasReportModule === '1'
/** The quantity that the shots of a mould make. Nothing: the coefficient links the two. */
export const mouldSide = (rules: CountingRules) => (hasCounter(rules) ? undefined : sideOf(rules.repMode))
/** The quantity that lies on pallets. */
export const palletSide = ({ repPallets, isChecked }: CountingRules) => (isChecked ? undefined : sideOf(repPallets))

export const placesFor = (line: CountedLine, side: Side, { placesOf }: CountingRules) =>
  placesOf(side === 'mainQuantity' ? line.mainQuantityName : line.secondQuantityName)

export function setCoefficient(line: CountedLine, coefficient: Quantity) {
  line.coefficient = coefficient
  if (line.unitWeight !== undefined) line.unitWeight = unitWeightOf(coefficient) || ''
}
/** Where it is not the unit that has one, it is what the quantities say. */
export function measureCoefficient(line: CountedLine) {
  const { mainQuantity, secondQuantity, secondQuantityName } = line
  if (secondQuantityName && isSet(mainQuantity) && isSet(secondQuantity))
    setCoefficient(line, coefficientOf(secondQuantity, mainQuantity))
}

/** Nobody has typed the main quantity: it is what the auxiliary one says. */
export function workOutMain(line: CountedLine, rules: CountingRules) {
  line.mainQuantity = mainOf(line.secondQuantity, line.coefficient, placesFor(line, 'mainQuantity', rules))
  if (isSet(line.mainQuantity)) line.countedIn = line.secondQuantityName
}

function followCoefficient(line: CountedLine, from: Side, rules: CountingRules) {
  const { coefficient, fixedUnit, mainQuantity, countedIn } = line
  line.countedIn = undefined
  if (from === 'mainQuantity') {
    if (isSet(coefficient)) line.secondQuantity = secondOf(mainQuantity, coefficient, placesFor(line, 'secondQuantity', rules))
    else measureCoefficient(line)
    return
  }
  const saysMain = fixedUnit === '1' || (!rules.looseUnit && (!!countedIn || !isSet(mainQuantity)))
  if (saysMain && isSet(coefficient)) workOutMain(line, rules)
  else measureCoefficient(line)
}

/** The shots make one quantity; the pieces are the other. */
function followMould(line: CountedLine, from: Side, made: Side, rules: CountingRules) {
  const weight = rules.modeWeight ?? line.modeWeight
  if (from !== made && isSet(line.modeCavity)) {
    line.modeNum = shotsFor(line[from], line.modeCavity)
    if (isSet(weight)) line[made] = quantityOfShots(line.modeNum, weight, placesFor(line, made, rules))
  } else if (from === made && isSet(weight)) line.modeNum = shotsFor(line[made], weight)
  settleMould(line, made, rules)
}
export function settleMould(line: CountedLine, made: Side, rules: CountingRules) {
  if (rules.modeWeight !== undefined && isSet(line.modeNum) && isSet(line[made]))
    line.modeWeight = shotWeight(line[made], line.modeNum)
  if (line.fixedUnit !== '1' && !rules.looseUnit) measureCoefficient(line)
}

/** The other quantity, the shots and the coefficient, once a quantity is known. */
export function follow(line: CountedLine, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  if (from === 'mainQuantity' && !isSet(line.mainQuantity)) {
    line.secondQuantity = 0
    if (made && !rules.isChecked) line.modeNum = 0
  } else if (made) {
    if (!rules.isChecked) followMould(line, from, made, rules)
  } else followCoefficient(line, from, rules)
}

/** How the quantity spreads over pallets. */
export function fillPallets(line: CountedLine, rules: CountingRules) {
  const side = palletSide(rules)
  if (!side) return
  const quantity = line[side]
  if (!isSet(line.palletsPerNum)) {
    if (!isSet(line.palletsNum) || !isSet(quantity)) return
    line.palletsPerNum = perPalletOf(quantity, line.palletsNum)
  } else line.palletsNum = (rules.countsStartedPallets ? startedPallets : fullPallets)(quantity, line.palletsPerNum)
  if (!rules.countsStartedPallets) line.surplusPalletsNum = restOf(quantity, line.palletsPerNum, line.palletsNum)
}
