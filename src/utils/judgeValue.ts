type Limit = number | string | null

export const isGiven = (limit?: Limit): limit is number | string => limit != null && String(limit).trim() !== ''

/** Whether a measured value lies within its limits. Both belong to what is good, 0 is one, and without any there is no judgement. */
export function judgeValue(value: number | string, lower?: Limit, upper?: Limit): 'ok' | 'ng' | undefined {
  const measured = String(value).trim() === '' ? NaN : Number(value)
  if (Number.isNaN(measured) || (!isGiven(lower) && !isGiven(upper))) return undefined
  const isBad = (isGiven(lower) && measured < Number(lower)) || (isGiven(upper) && measured > Number(upper))
  return isBad ? 'ng' : 'ok'
}

/** Whether good values lie below zero. */
export const limitsReachBelowZero = (lower?: Limit, upper?: Limit) =>
  isGiven(lower) ? Number(lower) < 0 : isGiven(upper) && Number(upper) <= 0
