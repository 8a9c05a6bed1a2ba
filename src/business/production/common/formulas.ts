import { cutDecimal, decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import type { LinkedFigures, QuantityField } from '@/utils/linkedFigures'
import type { Quantity } from '../records'

// Formulas that link the figures of a reported quantity. If a figure is missing, the result is 0. `places` are the decimal places
// of the unit.

type Figure = Quantity | undefined
export const isSet = (figure: Figure) => !decimal(figure).eq(0)

/** Decimal places of a unit. By default 6, as many as the service stores. */
export const placesOf = (measure?: Quantity) =>
  measure === undefined || measure === null || measure === '' ? 6 : Number(measure)

const multiply = (one: Figure, other: Figure) => decimal(one).times(decimal(other))
const divide = (one: Figure, other: Figure) => decimal(one).div(decimal(other))
const roundUp = (count: Decimal, places = 0) => {
  const whole = cutDecimal(count, places)
  return (count.gt(whole) ? whole.plus(`1e-${places}`) : whole).toNumber()
}

/**
 * Smallest quantity in steps of the unit that covers `needed`: 4.2 cartons need 5. Rounding errors of a service, as in 4.000008,
 * do not count.
 */
export const roundUpToUnit = (needed: Figure | Decimal, places: number) =>
  roundUp(decimal(reserveDecimal(needed, places + 2)), places)

interface Plan {
  demandQty?: Figure
  commitQty?: Figure
}
/**
 * Quantity to request for a number of `products`, with `usage` per product. Earlier requests of a `plan` were rounded up, so the
 * last products may find less than they need, and get the rest. Example: ten products with 0.31 kg each need 3.1 kg. After seven
 * single requests of 0.4 kg each, the next product gets the remaining 0.3 kg. For products beyond the plan, the result exceeds it.
 */
export function quantityWithinPlan(usage: Decimal, products: Figure, places: number, plan?: Plan) {
  const needed = usage.times(decimal(products))
  const enough = roundUpToUnit(needed, places)
  // The usage per product needs no rounding, so earlier requests were not rounded up either.
  if (!plan || usage.eq(cutDecimal(usage, places))) return enough
  const { demandQty, commitQty } = plan
  const openQuantity = roundUpToUnit(decimal(demandQty).minus(decimal(commitQty)), places)
  if (enough <= openQuantity || openQuantity <= 0) return enough
  const step = `1e-${places}`
  // Upper limit of the rounding: each product was requested separately.
  const usedSoFar = decimal(commitQty).times(usage).div(usage.plus(step))
  return needed.plus(usedSoFar).lt(decimal(demandQty).plus(step)) ? openQuantity : enough
}

export const secondOf = (main: Figure, coefficient: Figure, places: number) => reserveDecimal(multiply(main, coefficient), places)
export const mainOf = (second: Figure, coefficient: Figure, places: number) => reserveDecimal(divide(second, coefficient), places)
/** Main or auxiliary quantity, computed from the other one and the coefficient. */
export const convertedQuantity = (
  { mainQuantity, secondQuantity, coefficient }: LinkedFigures,
  to: QuantityField,
  places: number,
) => (to === 'mainQuantity' ? mainOf(secondQuantity, coefficient, places) : secondOf(mainQuantity, coefficient, places))

/** Quantity in the main unit of one auxiliary unit. */
export const unitWeightOf = (coefficient: Figure) => mainOf(1, coefficient, 6) // unconfirmed: the decimal places

/** Quantity made by mould shots, in the unit in which `weight` is given. */
export const quantityOfShots = (shots: Figure, weight: Figure, places: number) => reserveDecimal(multiply(shots, weight), places)
/** Number of mould shots for a quantity. `each`: weight or number of pieces of one shot. */
export const shotsFor = (quantity: Figure, each: Figure) => roundUp(divide(quantity, each))
export const shotWeight = (quantity: Figure, shots: Figure) => reserveDecimal(divide(quantity, shots), 6)

export const quantityOnPallets = (perPallet: Figure, pallets: Figure, rest: Figure, places: number) =>
  reserveDecimal(multiply(perPallet, pallets).plus(decimal(rest)), places)
export const perPalletOf = (quantity: Figure, pallets: Figure) => roundUp(divide(quantity, pallets))
export const fullPallets = (quantity: Figure, perPallet: Figure) =>
  Math.max(0, cutDecimal(divide(quantity, perPallet), 0).toNumber())
export const startedPallets = perPalletOf
/** Quantity on the last pallet, which is not full. */
export const restOf = (quantity: Figure, perPallet: Figure, pallets: Figure) =>
  Math.max(0, decimal(quantity).minus(multiply(perPallet, pallets)).toNumber())
