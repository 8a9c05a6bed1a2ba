import type { CountedLine } from '../../lines/counting/countedFields'
import type { Places } from '../../lines/currency'
import type { DocumentLine } from '../records'
import type { DocumentCounting } from './counting'

/** What the editions of deliveries and of returns have in common. */
export interface DocumentEdition {
  counting: DocumentCounting<DocumentLine>
}

/** An editable line of a delivery or a return. */
export interface EditableLine extends CountedLine {
  line: DocumentLine
  context: { edition: DocumentEdition; places: Places }
  changePrice: (changedFigure: 'price' | 'taxPrice' | 'taxRate') => void
  /** Omitted if there are no prices per shot. */
  changeShotPrice?: () => void
}
