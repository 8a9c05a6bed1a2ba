import type { Reply } from '@/kit/reply'
import { formatNum, groupDigits, reserveDecimal, storedNumber, storedText } from '@/utils/decimal'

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
export const figureText = (value: unknown) => (isKnown(value) ? groupDigits(storedText(value)) : '--')

/** The number of a figure; 0 while it is not known. */
export const numberIn = (value: unknown) => storedNumber(value) ?? 0

/** Percent without the endless places of a quotient. */
export const rateText = (rate: unknown) => (isKnown(rate) ? `${formatNum(reserveDecimal(numberIn(rate), 2))}%` : '--')

/** Percent with the places that the service gives it. */
export const givenRate = (rate: unknown) => (isKnown(rate) ? `${storedText(rate).replace('%', '')}%` : '--')

/** Before the first answer "--" stands for a figure: a 0 would be read as none. */
export const isAwaited = ({ state, isRenewed }: Reply<unknown>) => state === 'asked' && !isRenewed
