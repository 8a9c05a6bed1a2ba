import { reserveDecimal, sumOf } from '@/utils/decimal'
import type { ReportGroup } from './lines'

const good = '1'
const rejects = '3'

export type QuantityField = 'mainQuantity' | 'secondQuantity'
export const totalOf = (groups: ReportGroup[], quantity: QuantityField, basicType?: string) => {
  // Products count as good until they are inspected.
  const lines = groups
    .flatMap(group => group.lines)
    .filter(({ quality }) => !basicType || (quality?.basicTypeCode ?? good) === basicType)
  return reserveDecimal(
    sumOf(lines, line => line[quantity]),
    6,
  )
}

/** Total quantities of a report in both units, with the field names of the services. */
export const reportTotals = (groups: ReportGroup[]) => ({
  repNum: totalOf(groups, 'mainQuantity', good),
  supRepNum: totalOf(groups, 'secondQuantity', good),
  unqualifiedNum: totalOf(groups, 'mainQuantity', rejects),
  supUnqualifiedNum: totalOf(groups, 'secondQuantity', rejects),
  totalRepNum: totalOf(groups, 'mainQuantity'),
})
