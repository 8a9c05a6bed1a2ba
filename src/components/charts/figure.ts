import type { Reply } from '@/kit/reply'
import { formatNum, groupDigits, reserveDecimal, storedNumber, shortenNumbers } from '@/utils/decimal'

export interface Figure {
  caption: string
  /** Formatted value. */
  value: string
  tone?: 'good' | 'warn' | 'bad'
  /** Change in percent. */
  change?: unknown
  /** Label of the change, such as the period that it is compared with. */
  changeCaption?: string
}

export const isKnown = (value: unknown) => value !== '' && value != null

/** Formats a figure. "--" if it is unknown. */
export const figureText = (value: unknown) => (isKnown(value) ? groupDigits(shortenNumbers(value)) : '--')

/** Numeric value of a figure. 0 if it is unknown. */
export const numberIn = (value: unknown) => storedNumber(value) ?? 0

/** Formats a percentage, rounded to two decimals. */
export const rateText = (rate: unknown) => (isKnown(rate) ? `${formatNum(reserveDecimal(numberIn(rate), 2))}%` : '--')

/** Formats a percentage with the decimals that the service sends. */
export const unroundedRate = (rate: unknown) => (isKnown(rate) ? `${shortenNumbers(rate).replace('%', '')}%` : '--')

/** Whether the reply is pending and has no older figures to show. "--" is then shown, since a 0 would be read as none. */
export const isAwaited = ({ state, isReloading }: Reply<unknown>) => state === 'asked' && !isReloading
