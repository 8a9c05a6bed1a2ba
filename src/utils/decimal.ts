import { Decimal } from 'decimal.js'

// Enough digits for the product of any two numbers: what is rounded later must not have been rounded before.
const Exact = Decimal.clone({ precision: 40 })
const numeric = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i

/** For all quantities and money. What is no number counts as 0. Round once, at the end, with `reserveDecimal`. */
export function decimal(value: unknown): Decimal {
  const text = String(value ?? '').trim()
  return new Exact(numeric.test(text) ? text : 0)
}

const rounded = (value: unknown, places: unknown) => decimal(value).toDecimalPlaces(Number(places) || 0, Decimal.ROUND_HALF_UP)

/** At most that many decimal places, halves away from zero; without places a whole number. */
export const reserveDecimal = (value: unknown, places?: number | null) => rounded(value, places).toNumber() || 0

export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => unknown) =>
  rows.reduce((sum, row) => sum.plus(decimal(value(row))), decimal(0)).toNumber()

export const addNum = (a: unknown, b: unknown) => decimal(a).plus(decimal(b)).toNumber()
export const numMulti = (a: unknown, b: unknown) => decimal(a).times(decimal(b)).toNumber()

/** Puts "," between the thousands of a number's text, never behind its point. */
export const groupDigits = (text: string) => text.replace(/\d+/, whole => whole.replace(/\B(?=(\d{3})+$)/g, ','))

/** 1234.5 with 2 places: "1,234.50". */
export const parseFormatNum = (value: unknown, places?: number | null) =>
  groupDigits(rounded(value, places).toFixed(Number(places) || 0))

/** 1234.5: "1,234.5". */
export const formatNum = (value: unknown) => groupDigits(decimal(value).toFixed())
