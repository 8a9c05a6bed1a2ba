export const numberMaxValue = 99999999999999
export const numberMinValue = -99999999999999
/** Follows the message about a value that `checkFieldMaxValue` refuses. */
export const numberScopeHint = `[${numberMinValue}~${numberMaxValue}]`

/**
 * Rounds prices, amounts and discounts as the server does: as binary fractions, halves upwards, so 1.005 gives 1. Everything else
 * is rounded with `reserveDecimal`.
 */
export function round(value: unknown, digits?: unknown): number {
  if (!value) return 0
  const number = Number(String(value).replace(/[^\d+\-Ee.]/g, ''))
  if (!Number.isFinite(number)) return 0
  const places = Math.abs(Number(digits))
  const scale = 10 ** (Number.isFinite(places) ? places : 0)
  return Math.round(number * scale) / scale
}

/** Whether a quantity, price or amount is in the range of the server. An empty value is. */
export function checkFieldMaxValue(value: unknown): boolean {
  const number = Number(value ?? 0)
  return number >= numberMinValue && number <= numberMaxValue
}
