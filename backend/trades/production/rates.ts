import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import { classesIn, madeOf, steelInPiece, type Input, type Output } from './output'

export const auxiliaryOf = (outputs: Output[]) => sumOf(classesIn(outputs), ({ auxiliary }) => auxiliary)

const percent = (part: number, whole: number) => (whole ? Number(((100 * part) / whole).toFixed(2)) : 0)

/** What is weighed counts: screws and bearings become no products. */
export const weighed = (inputs: Input[]) => inputs.filter(({ materialNo }) => materialOf(materialNo)!.unitName === '千克')

/** In percent. */
export function ratesOf(outputs: Output[], inputs: Input[]) {
  const made = madeOf(outputs)
  const good = sumOf(
    classesIn(outputs).filter(({ itemType }) => !itemType.startsWith('不良')),
    ({ quantity }) => quantity,
  )
  const used = sumOf(weighed(inputs), ({ quantity }) => quantity)
  return {
    goodRate: percent(good, made),
    cclRate: percent(made * steelInPiece, used),
    sdlRate: percent(good * steelInPiece, used),
  }
}

/** What was given, what came back, and the difference. */
export const recoveryOf = (inputs: Input[]) => {
  const fed = sumOf(inputs, ({ quantity }) => quantity)
  const back = sumOf(inputs, input => input.back)
  return {
    feedingQuantity: fed,
    subFeedingQuantity: sumOf(inputs, ({ auxiliary }) => auxiliary),
    mainQuantity: back,
    secondQuantity: sumOf(inputs, ({ backAuxiliary }) => backAuxiliary),
    mainQuantityQ: round(fed - back),
  }
}
