import { weighsMaterials } from '@/api/industryItem'
import { cutDecimal, decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Figure, OrderTraits } from './records'

const precision = 6
export const maxQuantity = '999999.999999'
const maxIssued = '99999999.999999'

/** How an order is counted: in small packets by weight, with a loss rate from process to process, or by quantity alone. */
export type Counting = 'packets' | 'loss' | 'plain'

export function countingOf({ byPacket, processType }: OrderTraits): Counting {
  if (!weighsMaterials()) return 'plain'
  if (Number(byPacket) === 1) return 'packets'
  return String(processType) === '2' ? 'loss' : 'plain'
}

const clampFigure = (value: unknown, highest: Figure) => Math.min(Math.max(reserveDecimal(value, precision), 0), Number(highest))

export const validQuantityMinAndMax = (quantity: unknown) => clampFigure(quantity, maxQuantity)
export const validLossRateMinAndMax = (lossRate: unknown) => clampFigure(lossRate, 100)

/** Quantity expected back for an issued quantity, after the loss. */
export const computeQuantity = (lossRate: unknown, quantity: unknown) =>
  validQuantityMinAndMax(
    decimal(quantity)
      .times(decimal(100).minus(decimal(lossRate)))
      .div(100),
  )

/** Loss rate that results from an issued and an expected quantity, in percent. */
export function computeLossRate(expected: unknown, quantity: unknown) {
  const issuedQuantity = decimal(quantity)
  return issuedQuantity.eq(0) ? 0 : validLossRateMinAndMax(issuedQuantity.minus(decimal(expected)).div(issuedQuantity).times(100))
}

/** Whether all quantities are filled in and not 0. */
export const areFilledIn = (quantities: object) => Object.values(quantities).every(value => value && Number(value) !== 0)

/** An issued quantity, its loss rate in percent, and the quantity expected back. */
export interface Loss {
  issued: Figure
  lossRatio: Figure
  expected: Figure
}

/** Calculates the other figures after one of them was typed. Each function has the name of the typed figure. */
export const lossAfter = {
  issued({ issued, lossRatio, expected }: Loss): Loss {
    if (isNull(issued)) return { issued, lossRatio, expected }
    if (!isNull(lossRatio)) return { issued, lossRatio, expected: computeQuantity(lossRatio, issued) }
    return { issued, lossRatio: isNull(expected) ? '' : computeLossRate(expected, issued), expected }
  },
  lossRatio({ issued, lossRatio }: Loss): Loss {
    const rate = validLossRateMinAndMax(lossRatio)
    return { issued, lossRatio: rate, expected: isNull(issued) ? '' : computeQuantity(rate, issued) }
  },
  expected({ issued, expected }: Loss): Loss {
    const quantity = validQuantityMinAndMax(expected)
    return { issued, lossRatio: isNull(issued) ? '' : computeLossRate(quantity, issued), expected: quantity }
  },
}

/** A typed quantity as it can be issued: without digits beyond the sixth decimal place, and empty instead of 0. */
export function issuableQuantity(quantity: unknown): string {
  const cut = cutDecimal(quantity, precision)
  return cut.gt(maxIssued) ? maxIssued : cut.gt(0) ? cut.toFixed() : ''
}

/** Number of decimal places of a figure, or six if it has none. */
export const placesOf = (figure: unknown) => String(figure ?? '').split('.')[1]?.length || precision
