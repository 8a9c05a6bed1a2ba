import type { SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import { changeLine } from '../figures'
import type { CountedField } from './countedFields'
import type { Counting } from './counting'

/** Package sizes have no effect on prices, so an agreed amount stays. */
const packageSizes: CountedField[] = ['omPackagesize', 'omPackageSize']

/** Recalculates a line after a change of a quantity, package or unit: the quantities in all its units, and its amounts. */
export function changeQuantity(
  line: SalesOrderLine,
  countedField: CountedField,
  { fieldsFromEntry, totalFields, fields }: Pick<Counting, 'fieldsFromEntry' | 'totalFields' | 'fields'>,
  places: Places,
): Partial<SalesOrderLine> {
  const quantities = fieldsFromEntry[countedField]?.(line, fields.round) ?? {}
  const updatedLine = { ...line, ...quantities }
  return {
    ...quantities,
    ...totalFields?.(updatedLine, fields, places),
    ...(!packageSizes.includes(countedField) && changeLine(updatedLine, 'quantity', '', fields, places)),
  }
}
