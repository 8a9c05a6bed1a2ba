import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import { classesIn, totalQuantity, steelPerPiece, type Input, type Output } from './output'

export const auxiliaryOf = (outputs: Output[]) => sumOf(classesIn(outputs), ({ auxiliary }) => auxiliary)

const percent = (part: number, whole: number) => (whole ? Number(((100 * part) / whole).toFixed(2)) : 0)

/** Inputs that count for the yield: only material that is weighed, not bolts and bearings. */
export const weighedInputs = (inputs: Input[]) => inputs.filter(({ materialNo }) => materialOf(materialNo)!.unitName === '千克')

/** In percent: share of good products, steel yield, and steel yield of good products only. */
export function ratesOf(outputs: Output[], inputs: Input[]) {
  const totalOutput = totalQuantity(outputs)
  const goodOutput = sumOf(
    classesIn(outputs).filter(({ itemType }) => !itemType.startsWith('不良')),
    ({ quantity }) => quantity,
  )
  const usedSteel = sumOf(weighedInputs(inputs), ({ quantity }) => quantity)
  return {
    goodRate: percent(goodOutput, totalOutput),
    cclRate: percent(totalOutput * steelPerPiece, usedSteel),
    sdlRate: percent(goodOutput * steelPerPiece, usedSteel),
  }
}

/** Fed and returned quantities, and their difference. */
export const recoveryOf = (inputs: Input[]) => {
  const fedTotal = sumOf(inputs, ({ quantity }) => quantity)
  const returnedTotal = sumOf(inputs, input => input.returnedQuantity)
  return {
    feedingQuantity: fedTotal,
    subFeedingQuantity: sumOf(inputs, ({ auxiliary }) => auxiliary),
    mainQuantity: returnedTotal,
    secondQuantity: sumOf(inputs, ({ returnedAuxiliary }) => returnedAuxiliary),
    mainQuantityQ: round(fedTotal - returnedTotal),
  }
}
