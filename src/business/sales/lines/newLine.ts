import { randomLenNum } from '@/utils/tool'
import type { LineOrder, SalesEdition } from '../edition'
import type { Places } from './currency'
import type { Product, SalesOrderLine } from '../records'

const key = () => randomLenNum(8, true)

/** The lines of a stored order as they are worked on. The service writes the mark of a gift as a text. */
export const linesOf = (stored?: SalesOrderLine[] | null): SalesOrderLine[] =>
  (stored ?? []).map(line => ({
    ...line,
    remark: line.remark ?? '',
    omGiftTag: String(line.omGiftTag) === 'true',
    row_id: key(),
  }))

/** A product as the line of an order. */
export function newLine(product: Product, order: LineOrder, edition: SalesEdition, places: Places): SalesOrderLine {
  void [order, edition, places]
  return { row_id: key(), omProductmodel: product.itemCode, omProductname: product.itemName }
}
