import { updateLinkedQuantity, hasOwnValue, calculateCoefficient, setCalculated, type QuantityField } from '@/utils/linkedFigures'
import {
  convertedQuantity,
  isSet,
  fullPallets,
  perPalletOf,
  quantityOnPallets,
  restOf,
  shotWeight,
  startedPallets,
} from '../../../common/formulas'
import { updateShots, sideOf } from '../../../common/palletsAndShots'
import type { CountedLine, CountingRules } from './countingRules'

// These functions update the other figures of a line after one of its quantities has changed.

/**
 * Whether the mould shots are read from a counter. The quantity then follows from the counter, and the weight of the mould is
 * ignored.
 */
export const hasCounter = ({ hasReportModule }: CountingRules) => hasReportModule === '1'
/** Quantity that the mould shots determine. Undefined if the coefficient links both quantities. */
export const mouldSide = (rules: CountingRules) => (hasCounter(rules) ? undefined : sideOf(rules.repMode))
/** Quantity that is counted by pallets. */
export const palletSide = ({ repPallets, isChecked }: CountingRules) => (isChecked ? undefined : sideOf(repPallets))

export const placesFor = (line: CountedLine, side: QuantityField, { placesOf }: CountingRules) =>
  placesOf(side === 'mainQuantity' ? line.mainQuantityName : line.secondQuantityName)

export const linking = (line: CountedLine, rules: CountingRules) => ({
  convert: (to: QuantityField) => convertedQuantity(line, to, placesFor(line, to, rules)),
  canFillEmpty: !rules.neverEstimates,
  canCalculateCoefficient: !!line.secondQuantityName,
})

function followMould(line: CountedLine, from: QuantityField, shotSide: QuantityField, rules: CountingRules) {
  updateShots(line, from, shotSide, rules.modeWeight ?? line.modeWeight, placesFor(line, shotSide, rules))
  settleMould(line, shotSide, rules)
}
export function settleMould(line: CountedLine, shotSide: QuantityField, rules: CountingRules) {
  if (rules.modeWeight !== undefined && isSet(line.modeNum) && isSet(line[shotSide]))
    line.modeWeight = shotWeight(line[shotSide], line.modeNum)
  if (line.secondQuantityName && line.fixedUnit !== '1') calculateCoefficient(line)
}

/** Updates the other quantity, the mould shots and the coefficient after the quantity `from` has changed. */
export function follow(line: CountedLine, from: QuantityField, rules: CountingRules) {
  const shotSide = mouldSide(rules)
  const isEmptied = from === 'mainQuantity' && !isSet(line.mainQuantity)
  if (isEmptied || !shotSide) updateLinkedQuantity(line, from, linking(line, rules))
  else if (!rules.isChecked) followMould(line, from, shotSide, rules)
  if (isEmptied && shotSide && !rules.isChecked) line.modeNum = 0
}

/** Distributes the quantity over pallets. */
export function fillPallets(line: CountedLine, rules: CountingRules) {
  const side = palletSide(rules)
  if (!side) return
  const { [side]: quantity, palletsPerNum, palletsNum, surplusPalletsNum } = line
  const isSized = isSet(palletsPerNum)
  const isCounted = hasOwnValue(line, 'palletsNum')
  const stacked = quantityOnPallets(palletsPerNum, palletsNum, surplusPalletsNum, 6)
  if (isSized && isCounted && stacked === Number(quantity)) return
  if (hasOwnValue(line, 'palletsPerNum') || (isSized && !isCounted))
    setCalculated(line, 'palletsNum', (rules.countsStartedPallets ? startedPallets : fullPallets)(quantity, palletsPerNum))
  else if (isSet(palletsNum) && isSet(quantity)) setCalculated(line, 'palletsPerNum', perPalletOf(quantity, palletsNum))
  else return
  if (!rules.countsStartedPallets) setCalculated(line, 'surplusPalletsNum', restOf(quantity, line.palletsPerNum, line.palletsNum))
}
