import { formatNum, groupDigits, reserveDecimal } from '@/utils/decimal'

export interface Figure {
  caption: string
  /** As it is shown. */
  value: string
  tone?: 'good' | 'warn' | 'bad'
  /** By how many percent it rose or fell. */
  change?: unknown
  /** What the change is measured against, in a word. */
  changeCaption?: string
}

export const isKnown = (value: unknown) => value !== '' && value != null

/** A figure as it is read; "--" while it is not known. */
export const figureText = (value: unknown) => (isKnown(value) ? groupDigits(String(value)) : '--')

/** Percent without the endless places of a quotient. */
export const rateText = (rate: unknown) => (isKnown(rate) ? `${formatNum(reserveDecimal(rate, 2))}%` : '--')
