import type { CountedLine } from '../../lines/counting/counted'
import type { Places } from '../../lines/currency'
import type { DocumentLine } from '../records'
import type { DocumentCounting } from './counting'

/** What the editions of deliveries and of returns have in common. */
export interface DocumentEdition {
  counting: DocumentCounting<DocumentLine>
}

/** A line of a delivery or a return, as its quantities and prices are entered. */
export interface EnteredLine extends CountedLine {
  line: DocumentLine
  ways: { edition: DocumentEdition; places: Places }
  changePrice: (changed: 'price' | 'taxPrice' | 'taxRate') => void
  /** Where something may be paid for by the shot. */
  changeShotPrice?: () => void
}
