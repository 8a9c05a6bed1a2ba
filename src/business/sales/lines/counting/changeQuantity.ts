import type { SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import { changeLine } from '../figures'
import type { Counted } from './counted'
import type { Counting } from './counting'

/** How many are packed together changes nothing of what is paid: an agreed amount stays. */
const packageSizes: Counted[] = ['omPackagesize', 'omPackageSize']

/** What follows in a line once it has another quantity, package or unit: the quantities in all its units, and its amounts. */
export function changeQuantity(
  line: SalesOrderLine,
  counted: Counted,
  { follow, sums, fields }: Pick<Counting, 'follow' | 'sums' | 'fields'>,
  places: Places,
): Partial<SalesOrderLine> {
  const quantities = follow[counted]?.(line, fields.round) ?? {}
  const now = { ...line, ...quantities }
  return {
    ...quantities,
    ...sums?.(now, fields, places),
    ...(!packageSizes.includes(counted) && changeLine(now, 'quantity', '', fields, places)),
  }
}
