type Limit = number | string | null

export const isGiven = (limit?: Limit): limit is number | string => limit != null && String(limit).trim() !== ''

/**
 * Judges a measured value by its limits. Both are inclusive, and 0 is a limit, too. Undefined without any limit, or if the value
 * is no number.
 */
export function judgeValue(value: number | string, lower?: Limit, upper?: Limit): 'ok' | 'ng' | undefined {
  const measured = String(value).trim() === '' ? NaN : Number(value)
  if (Number.isNaN(measured) || (!isGiven(lower) && !isGiven(upper))) return undefined
  const isOutside = (isGiven(lower) && measured < Number(lower)) || (isGiven(upper) && measured > Number(upper))
  return isOutside ? 'ng' : 'ok'
}

/** Whether the limits allow negative values. */
export const limitsReachBelowZero = (lower?: Limit, upper?: Limit) =>
  isGiven(lower) ? Number(lower) < 0 : isGiven(upper) && Number(upper) <= 0
