import { subIndustryItemB } from '@/api/industryItem'
import { cutDecimal, decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { Figure, OrderTraits } from './records'

const precision = 6
export const most = '999999.999999'
const mostIssued = '99999999.999999'

/** Counted in packets by weight, or with what gets lost on the way from process to process, or just by quantity. */
export type Counting = 'packets' | 'loss' | 'plain'

export function countingOf({ byPacket, processType }: OrderTraits): Counting {
  if (!subIndustryItemB()) return 'plain'
  if (Number(byPacket) === 1) return 'packets'
  return String(processType) === '2' ? 'loss' : 'plain'
}

const within = (value: unknown, highest: Figure) => Math.min(Math.max(reserveDecimal(value, precision), 0), Number(highest))

export const validQuantityMinAndMax = (quantity: unknown) => within(quantity, most)
export const validLossRateMinAndMax = (lossRate: unknown) => within(lossRate, 100)

/** What comes back of an issued quantity after the loss. */
export const computeQuantity = (lossRate: unknown, quantity: unknown) =>
  validQuantityMinAndMax(
    decimal(quantity)
      .times(decimal(100).minus(decimal(lossRate)))
      .div(100),
  )

/** The loss that explains what comes back. */
export function computeLossRate(expected: unknown, quantity: unknown) {
  const issued = decimal(quantity)
  return issued.eq(0) ? 0 : validLossRateMinAndMax(issued.minus(decimal(expected)).div(issued).times(100))
}

/** Whether all these quantities are filled in. */
export const valid = (quantities: object) => Object.values(quantities).every(value => value && Number(value) !== 0)

/** An issued quantity, the percentage that gets lost of it, and what is to come back. */
export interface Loss {
  issued: Figure
  lossRatio: Figure
  expected: Figure
}

/** One of the three was typed: gives them as they stand then. */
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

/** A quantity as it may be issued: further digits are cut off, and nothing at all stands for zero. */
export function issuable(typed: unknown): string {
  const cut = cutDecimal(typed, precision)
  return cut.gt(mostIssued) ? mostIssued : cut.gt(0) ? cut.toFixed() : ''
}

/** The decimal places that a figure is written with; six where it shows none. */
export const placesOf = (figure: unknown) => String(figure ?? '').split('.')[1]?.length || precision
