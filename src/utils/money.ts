/** Money as text with two decimals, not grouped. "$" and "," in the value are ignored; what is no number counts as 0. */
export function toDecimal(value: unknown): string {
  const parsedValue = Number(String(value ?? 0).replace(/[$,]/g, ''))
  const number = Number.isFinite(parsedValue) ? parsedValue : 0
  // Slightly more than one half: 1.005 is stored as a little less, and has to become 1.01.
  const cents = Math.floor(Math.abs(number) * 100 + 0.50000000001)
  return `${number < 0 ? '-' : ''}${Math.floor(cents / 100)}.${String(cents % 100).padStart(2, '0')}`
}
