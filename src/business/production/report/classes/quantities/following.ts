import { followCoefficient, isGiven, measureCoefficient, workOut, type Side } from '@/utils/linkedFigures'
import {
  converted,
  isSet,
  fullPallets,
  perPalletOf,
  quantityOnPallets,
  restOf,
  shotWeight,
  startedPallets,
} from '../../../common/formulas'
import { followShots, sideOf } from '../../../common/palletsAndShots'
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

export const linking = (line: CountedLine, rules: CountingRules) => ({
  convert: (to: Side) => converted(line, to, placesFor(line, to, rules)),
  estimates: !rules.neverEstimates,
  measures: !!line.secondQuantityName,
})

function followMould(line: CountedLine, from: Side, made: Side, rules: CountingRules) {
  followShots(line, from, made, rules.modeWeight ?? line.modeWeight, placesFor(line, made, rules))
  settleMould(line, made, rules)
}
export function settleMould(line: CountedLine, made: Side, rules: CountingRules) {
  if (rules.modeWeight !== undefined && isSet(line.modeNum) && isSet(line[made]))
    line.modeWeight = shotWeight(line[made], line.modeNum)
  if (line.secondQuantityName && line.fixedUnit !== '1') measureCoefficient(line)
}

/** The other quantity, the shots and the coefficient, once a quantity is known. */
export function follow(line: CountedLine, from: Side, rules: CountingRules) {
  const made = mouldSide(rules)
  const isEmptied = from === 'mainQuantity' && !isSet(line.mainQuantity)
  if (isEmptied || !made) followCoefficient(line, from, linking(line, rules))
  else if (!rules.isChecked) followMould(line, from, made, rules)
  if (isEmptied && made && !rules.isChecked) line.modeNum = 0
}

/** How the quantity spreads over pallets. */
export function fillPallets(line: CountedLine, rules: CountingRules) {
  const side = palletSide(rules)
  if (!side) return
  const { [side]: quantity, palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isSized = isSet(palletsPerNum)
  const isCounted = isGiven(line, 'palletsNum')
  const stacked = quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, 6)
  if (isSized && isCounted && stacked === Number(quantity)) return
  if (isGiven(line, 'palletsPerNum') || (isSized && !isCounted))
    workOut(line, 'palletsNum', (rules.countsStartedPallets ? startedPallets : fullPallets)(quantity, palletsPerNum))
  else if (isSet(palletsNum) && isSet(quantity)) workOut(line, 'palletsPerNum', perPalletOf(quantity, palletsNum))
  else return
  if (!rules.countsStartedPallets) workOut(line, 'surplusPalletsNum', restOf(quantity, line.palletsPerNum, line.palletsNum))
}
