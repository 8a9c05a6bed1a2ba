import type { SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import { changeLine } from '../figures'
import type { Counted } from './counted'
import type { Counting } from './counting'

/** Package sizes have no effect on prices, so an agreed amount stays. */
const packageSizes: Counted[] = ['omPackagesize', 'omPackageSize']

/** Recalculates a line after a change of a quantity, package or unit: the quantities in all its units, and its amounts. */
export function changeQuantity(
  line: SalesOrderLine,
  counted: Counted,
  { follow, sums, fields }: Pick<Counting, 'follow' | 'sums' | 'fields'>,
  places: Places,
): Partial<SalesOrderLine> {
  const quantities = follow[counted]?.(line, fields.round) ?? {}
  const updatedLine = { ...line, ...quantities }
  return {
    ...quantities,
    ...sums?.(updatedLine, fields, places),
    ...(!packageSizes.includes(counted) && changeLine(updatedLine, 'quantity', '', fields, places)),
  }
}
