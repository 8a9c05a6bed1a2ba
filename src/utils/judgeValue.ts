type Limit = number | string | null

export const hasValue = (value?: Limit): value is number | string => value != null && String(value).trim() !== ''

/**
 * Judges a measured value by its limits. Both are inclusive, and 0 is a limit, too. Undefined without any limit, or if the value
 * is no number.
 */
export function judgeValue(value: number | string, lower?: Limit, upper?: Limit): 'ok' | 'ng' | undefined {
  const measured = String(value).trim() === '' ? NaN : Number(value)
  if (Number.isNaN(measured) || (!hasValue(lower) && !hasValue(upper))) return undefined
  const isOutside = (hasValue(lower) && measured < Number(lower)) || (hasValue(upper) && measured > Number(upper))
  return isOutside ? 'ng' : 'ok'
}

/** Whether good values may be negative: the lower limit is, or there is only an upper one, which is 0 or less. */
export const limitsReachBelowZero = (lower?: Limit, upper?: Limit) =>
  hasValue(lower) ? Number(lower) < 0 : hasValue(upper) && Number(upper) <= 0
