import type { CountedLine } from '../../lines/counting/counted'
import type { Places } from '../../lines/currency'
import type { DocumentLine } from '../records'
import type { LineWords } from './words'

/** In which fields an edition keeps the figures of its deliveries, or of its returns. */
export interface Worded {
  words: LineWords<DocumentLine>
}

/** A line of a delivery or a return, as its quantities and prices are entered. */
export interface EnteredLine extends CountedLine {
  line: DocumentLine
  ways: { edition: Worded; places: Places }
  changePrice: (changed: 'price' | 'taxPrice' | 'taxRate') => void
  /** Where something may be paid for by the shot. */
  changeShotPrice?: () => void
}
