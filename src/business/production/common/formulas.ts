import { cutDecimal, decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import type { LinkedFigures, Side } from '@/utils/linkedFigures'
import type { Quantity } from '../records'

// How the figures of a reported quantity follow from one another. What lacks a figure comes to 0. `places` are those of the unit.

type Figure = Quantity | undefined
export const isSet = (figure: Figure) => !decimal(figure).eq(0)

/** A unit that does not say how many decimal places it has, may have all that the service keeps. */
export const placesOf = (measure?: Quantity) =>
  measure === undefined || measure === null || measure === '' ? 6 : Number(measure)

const times = (one: Figure, other: Figure) => decimal(one).times(decimal(other))
const over = (one: Figure, other: Figure) => decimal(one).div(decimal(other))
const started = (count: Decimal, places = 0) => {
  const whole = cutDecimal(count, places)
  return (count.gt(whole) ? whole.plus(`1e-${places}`) : whole).toNumber()
}

/**
 * What has to be fetched where so much is needed: of a started carton, a whole one. What a service is off by, as in 4.000008, starts
 * none.
 */
export const enoughFor = (needed: Figure | Decimal, places: number) =>
  started(decimal(reserveDecimal(needed, places + 2)), places)

interface Plan {
  demandQty?: Figure
  commitQty?: Figure
}
/**
 * The same for some products, of which each takes so much. `plan`: no more may be asked for than it needs. What was asked for before was
 * rounded up each time, so that the last products find less than they need: they get what is left. Ten products that take 0.31 kg each
 * need 3.1 kg. Where seven were asked for one by one, with 0.4 kg each, the next one gets the 0.3 kg that are left.
 */
export function enoughOfPlan(usage: Decimal, products: Figure, places: number, plan?: Plan) {
  const needed = usage.times(decimal(products))
  const enough = enoughFor(needed, places)
  // What each product takes can be had exactly: nothing was rounded up.
  if (!plan || usage.eq(cutDecimal(usage, places))) return enough
  const { demandQty, commitQty } = plan
  const left = enoughFor(decimal(demandQty).minus(decimal(commitQty)), places)
  if (enough <= left || left <= 0) return enough
  const step = `1e-${places}`
  // At the most, each product was asked for by itself.
  const usedSoFar = decimal(commitQty).times(usage).div(usage.plus(step))
  return needed.plus(usedSoFar).lt(decimal(demandQty).plus(step)) ? left : enough
}

export const secondOf = (main: Figure, coefficient: Figure, places: number) => reserveDecimal(times(main, coefficient), places)
export const mainOf = (second: Figure, coefficient: Figure, places: number) => reserveDecimal(over(second, coefficient), places)
/** Either quantity, as the other one and the coefficient give it. */
export const converted = ({ mainQuantity, secondQuantity, coefficient }: LinkedFigures, to: Side, places: number) =>
  to === 'mainQuantity' ? mainOf(secondQuantity, coefficient, places) : secondOf(mainQuantity, coefficient, places)

/** How much of the main unit is in an auxiliary one. */
export const unitWeightOf = (coefficient: Figure) => mainOf(1, coefficient, 6) // unconfirmed

/** What the shots of a mould make, in the unit that its weight is given in. */
export const quantityOfShots = (shots: Figure, weight: Figure, places: number) => reserveDecimal(times(shots, weight), places)
/** `each`: what a shot weighs, or how many pieces it makes. */
export const shotsFor = (quantity: Figure, each: Figure) => started(over(quantity, each))
export const shotWeight = (quantity: Figure, shots: Figure) => reserveDecimal(over(quantity, shots), 6)

export const quantityOnPallets = (perPallet: Figure, pallets: Figure, rest: Figure, places: number) =>
  reserveDecimal(times(perPallet, pallets).plus(decimal(rest)), places)
export const perPalletOf = (quantity: Figure, pallets: Figure) => started(over(quantity, pallets))
export const fullPallets = (quantity: Figure, perPallet: Figure) =>
  Math.max(0, cutDecimal(over(quantity, perPallet), 0).toNumber())
export const startedPallets = perPalletOf
/** What lies on the last pallet, which is not full. */
export const restOf = (quantity: Figure, perPallet: Figure, pallets: Figure) =>
  Math.max(0, decimal(quantity).minus(times(perPallet, pallets)).toNumber())
