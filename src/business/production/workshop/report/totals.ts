import { reserveDecimal, sumOf } from '@/utils/decimal'
import type { ReportGroup } from './lines'

const good = '1'
const rejects = '3'

export type Counted = 'mainQuantity' | 'secondQuantity'
export const totalOf = (groups: ReportGroup[], quantity: Counted, basicType?: string) => {
  // What goes to an inspection counts as good until then.
  const lines = groups
    .flatMap(group => group.lines)
    .filter(({ quality }) => !basicType || (quality?.basicTypeCode ?? good) === basicType)
  return reserveDecimal(
    sumOf(lines, line => line[quantity]),
    6,
  )
}

/** What is reported in all, in both units, by the names of the services. */
export const reportTotals = (groups: ReportGroup[]) => ({
  repNum: totalOf(groups, 'mainQuantity', good),
  supRepNum: totalOf(groups, 'secondQuantity', good),
  unqualifiedNum: totalOf(groups, 'mainQuantity', rejects),
  supUnqualifiedNum: totalOf(groups, 'secondQuantity', rejects),
  totalRepNum: totalOf(groups, 'mainQuantity'),
})
