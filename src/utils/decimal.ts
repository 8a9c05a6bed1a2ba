import { Big, type BigSource } from 'big.js'
import { isNull } from './tool'

export type Decimal = Big

// Sums and products are exact; only a quotient has an end.
Big.DP = 30
// Large and small quantities are written out.
Big.PE = 1000
Big.NE = -1000

// Dividing by 0 gives 0, so that no screen fails because of an empty coefficient.
const { div } = Big.prototype
Big.prototype.div = function (this: Big, by: BigSource) {
  return new Big(by).eq(0) ? new Big(0) : div.call(this, by)
}

const numeric = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d{1,2})?$/i
/** Numbers from here on count as 0. No quantity comes near it, but a scanned label may, and would pass for an endless stock. */
const limit = 1e100

/** For all quantities and money. What is no number counts as 0. Round once, at the end, with `reserveDecimal`. */
export function decimal(value: unknown): Decimal {
  const text = String(value ?? '').trim()
  return new Big(numeric.test(text) && Math.abs(Number(text)) < limit ? text.replace(/^\+/, '') : 0)
}

/**
 * The number of a service, which may be written as "12.000000", or as a rate with its percent sign. Undefined if the value is
 * empty.
 */
export const storedNumber = (value: unknown) => (isNull(value) ? undefined : decimal(String(value).replace('%', '')).toNumber())

/**
 * Shortens the numbers in a text of a service: "12.000000/3.500000 件" becomes "12/3.5 件". Two or three decimal places stay, since
 * somebody has entered them on purpose, as with money.
 */
export const shortenNumbers = (value: unknown) => String(value ?? '').replace(/\.\d{4,}/g, places => places.replace(/\.?0+$/, ''))

/** How many decimal places a quantity has: "2.500000" has one. */
export const decimalsOf = (value: unknown) => decimal(value).toFixed().split('.')[1]?.length ?? 0

const rounded = (value: unknown, places: unknown) => decimal(value).round(Number(places) || 0, Big.roundHalfUp)

/** At most that many decimal places, halves away from zero; without places a whole number. */
export const reserveDecimal = (value: unknown, places?: number | null) => rounded(value, places).toNumber() || 0

/** At most that many decimal places. Further ones are cut off. */
export const cutDecimal = (value: unknown, places: number): Decimal => decimal(value).round(places, Big.roundDown)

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

/** An amount in the notation of the phone's language: "1,234.5". 0 if there is none. */
export const moneyText = (amount: unknown) => decimal(amount).toNumber().toLocaleString()
