import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** What a quantity has to keep to. */
export interface QuantityBounds {
  /** With it, buttons beside the field take away and add so much. */
  step?: number
  /** 0, if it does not say. */
  min?: number
  max?: number
  /** To how many decimal places it is rounded; 0: a whole figure. */
  places?: number
}

type Value = number | string | undefined

/** What the user is told of a quantity beyond its limits. */
export function beyondBounds(value: Value, { min = 0, max }: QuantityBounds): string | undefined {
  if (isNull(value)) return undefined
  if (decimal(value).lt(min)) return `最小为${min}`
  return max !== undefined && decimal(value).gt(max) ? `最大为${max}` : undefined
}

/** The nearest that is allowed. Nothing stays nothing. */
export function withinBounds(value: Value, { min = 0, max = Infinity, places }: QuantityBounds): Value {
  if (isNull(value)) return value
  const rounded = places === undefined ? decimal(value).toNumber() : reserveDecimal(value, places)
  const kept = Math.min(Math.max(rounded, min), max)
  return decimal(value).eq(kept) ? value : String(kept)
}

/** What "−" (-1) or "+" (1) makes of it. */
export const stepped = (value: Value, direction: 1 | -1, bounds: QuantityBounds) =>
  String(withinBounds(decimal(value).plus(decimal(bounds.step).times(direction)).toNumber(), bounds))
