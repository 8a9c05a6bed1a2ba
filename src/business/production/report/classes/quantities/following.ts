import {
  isSet,
  fullPallets,
  mainOf,
  perPalletOf,
  quantityOnPallets,
  restOf,
  secondOf,
  shotWeight,
  startedPallets,
} from '../../../common/formulas'
import { sideOf, type Side } from '../../../common/quantitySides'
import { followShots, isGiven, measureCoefficient, workOut } from '../../../common/workedOut'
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

export const workOutMain = (line: CountedLine, rules: CountingRules) =>
  workOut(line, 'mainQuantity', mainOf(line.secondQuantity, line.coefficient, placesFor(line, 'mainQuantity', rules)))
export const workOutSecond = (line: CountedLine, rules: CountingRules) =>
  workOut(line, 'secondQuantity', secondOf(line.mainQuantity, line.coefficient, placesFor(line, 'secondQuantity', rules)))

function followCoefficient(line: CountedLine, from: Side, rules: CountingRules) {
  // Once both quantities were typed, the coefficient is what follows.
  const saysSecond = isGiven(line, 'coefficient') || !isGiven(line, 'secondQuantity')
  const saysMain = line.fixedUnit === '1' || (!rules.looseUnit && !isGiven(line, 'mainQuantity'))
  if (!isSet(line.coefficient) || !(from === 'mainQuantity' ? saysSecond : saysMain)) measureCoefficient(line)
  else if (from === 'mainQuantity') workOutSecond(line, rules)
  else workOutMain(line, rules)
}

function followMould(line: CountedLine, from: Side, made: Side, rules: CountingRules) {
  followShots(line, from, made, rules.modeWeight ?? line.modeWeight, placesFor(line, made, rules))
  settleMould(line, made, rules)
}
export function settleMould(line: CountedLine, made: Side, rules: CountingRules) {
  if (rules.modeWeight !== undefined && isSet(line.modeNum) && isSet(line[made]))
    line.modeWeight = shotWeight(line[made], line.modeNum)
  if (line.secondQuantityName && line.fixedUnit !== '1' && !rules.looseUnit) measureCoefficient(line)
}

/** The other quantity, the shots and the coefficient, once a quantity is known. */
export function follow(line: CountedLine, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  if (from === 'mainQuantity' && !isSet(line.mainQuantity)) {
    line.secondQuantity = 0
    if (made && !rules.isChecked) line.modeNum = 0
    measureCoefficient(line)
  } else if (made) {
    if (!rules.isChecked) followMould(line, from, made, rules)
  } else followCoefficient(line, from, rules)
}

/** How the quantity spreads over pallets. */
export function fillPallets(line: CountedLine, rules: CountingRules) {
  const side = palletSide(rules)
  if (!side) return
  const { [side]: quantity, palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isCounted = isGiven(line, 'palletsNum')
  if (isCounted && quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, 6) === Number(quantity)) return
  if (isGiven(line, 'palletsPerNum') || (isSet(palletsPerNum) && !isCounted))
    workOut(line, 'palletsNum', (rules.countsStartedPallets ? startedPallets : fullPallets)(quantity, palletsPerNum))
  else if (isSet(palletsNum) && isSet(quantity)) workOut(line, 'palletsPerNum', perPalletOf(quantity, palletsNum))
  else return
  if (!rules.countsStartedPallets) workOut(line, 'surplusPalletsNum', restOf(quantity, line.palletsPerNum, line.palletsNum))
}
