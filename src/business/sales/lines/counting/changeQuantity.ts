import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../../edition'
import type { SalesOrderLine } from '../../records'
import type { Places } from '../currency'
import { changeLine, quantityOf } from '../figures'
import { number, type Counted, type Ways } from './counted'
import { eitherUnit } from './eitherUnit'
import { allPackages, packages } from './packages'
import { salesUnits } from './salesUnits'

const waysOf: Record<SalesEdition['counts'], Ways> = { salesUnits, eitherUnit, packages }

/** How many are packed together changes nothing of what is paid: an agreed amount stays. */
const packageSizes: Counted[] = ['omPackagesize', 'omPackageSize']

/** What follows in a line once it has another quantity, package or unit: the quantities in all its units, and its amounts. */
export function changeQuantity(
  line: SalesOrderLine,
  counted: Counted,
  { counts, fields }: Pick<SalesEdition, 'counts' | 'fields'>,
  places: Places,
): Partial<SalesOrderLine> {
  const quantities = waysOf[counts][counted]?.(line, fields.round) ?? {}
  const now = { ...line, ...quantities }
  return {
    ...quantities,
    ...(counts === 'packages' && { omAllPackageNum: allPackages(now) }),
    ...(!packageSizes.includes(counted) && changeLine(now, 'quantity', '', fields, places)),
    ...(counts === 'eitherUnit' &&
      !isNull(line.unitCost) && {
        totalCost: fields.round(number(quantityOf(now, fields)) * number(line.unitCost), places.money),
      }),
  }
}
