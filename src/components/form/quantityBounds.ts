import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** Limits of a quantity. */
export interface QuantityBounds {
  /** Step of the buttons beside the field, which are missing without it. */
  step?: number
  /** By default 0. */
  min?: number
  max?: number
  /** Number of decimals to which the quantity is rounded; 0 for whole numbers. */
  places?: number
}

type Value = number | string | undefined

/** Message for a quantity outside its limits. Undefined if it is within them. */
export function boundsFault(value: Value, { min = 0, max }: QuantityBounds): string | undefined {
  if (isNull(value)) return undefined
  if (decimal(value).lt(min)) return `最小为${min}`
  return max !== undefined && decimal(value).gt(max) ? `最大为${max}` : undefined
}

/** Nearest allowed quantity. An empty one stays empty. */
export function clampToBounds(value: Value, { min = 0, max = Infinity, places }: QuantityBounds): Value {
  if (isNull(value)) return value
  const rounded = places === undefined ? decimal(value).toNumber() : reserveDecimal(value, places)
  const allowedValue = Math.min(Math.max(rounded, min), max)
  return decimal(value).eq(allowedValue) ? value : String(allowedValue)
}

/** Quantity after a step down (-1) or up (1). */
export const stepValue = (value: Value, direction: 1 | -1, bounds: QuantityBounds) =>
  String(clampToBounds(decimal(value).plus(decimal(bounds.step).times(direction)).toNumber(), bounds))
