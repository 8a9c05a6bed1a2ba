import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { inPackages, isFree, number, placesOf, type Round, type Ways } from './counted'

type Line = SalesOrderLine

/** Auxiliary units of a main one. */
export const coefficientOf = ({ coefficient, fzCoefficient }: Line) => number(coefficient) || number(fzCoefficient)

const inSalesPackages = ({ salesUnitQuantity, omPackagesize }: Line): Partial<Line> =>
  number(omPackagesize) ? inPackages(salesUnitQuantity, omPackagesize) : {}

function fromSalesUnits(line: Line, round: Round): Partial<Line> {
  const [sold, factor] = [line.salesUnitQuantity, line.meteringCoefficient]
  const omQuantity = isNull(sold) || !number(factor) ? '' : round(number(sold) * number(factor), placesOf(line.unitMeasure))
  const fzQuantity = omQuantity ? round(omQuantity * coefficientOf(line), placesOf(line.fzUnitMeasure)) : ''
  return { omQuantity, ...(line.fzUnitCode && coefficientOf(line) && { fzQuantity }), ...inSalesPackages(line) }
}

/** As many of the units of the sale as make up what is known in main units. */
function fromMainUnits(line: Line, omQuantity: number, round: Round): Partial<Line> {
  // As long as nobody knows what a box has in it, their number is not known either.
  if (!number(line.meteringCoefficient)) return { omQuantity, salesUnitQuantity: '' }
  // A third of a box has to end somewhere. As a whole number of boxes, more would be paid than is delivered.
  const salesUnitQuantity = round(omQuantity / number(line.meteringCoefficient), 8)
  return { omQuantity, salesUnitQuantity, ...inSalesPackages({ ...line, salesUnitQuantity }) }
}

/** Sold in any unit, such as boxes: one has `meteringCoefficient` main units, and may come in packages of several. */
export const salesUnits: Ways = {
  salesUnitQuantity: fromSalesUnits,
  omQuantity(line, round) {
    if (isNull(line.omQuantity)) return fromSalesUnits(line, round)
    const main = number(line.omQuantity)
    const fzQuantity = round(main * coefficientOf(line), placesOf(line.fzUnitMeasure))
    return { ...fromMainUnits(line, main, round), ...(line.fzUnitCode && coefficientOf(line) && { fzQuantity }) }
  },
  fzQuantity(line, round) {
    if (isNull(line.fzQuantity)) return fromSalesUnits(line, round)
    const auxiliary = number(line.fzQuantity)
    const main = number(fromSalesUnits(line, round).omQuantity)
    if (isFree(line) && main) return { omQuantity: main, coefficient: round(auxiliary / main, 6) }
    const omQuantity = coefficientOf(line) ? round(auxiliary / coefficientOf(line), placesOf(line.unitMeasure)) : 0
    return fromMainUnits(line, omQuantity, round)
  },
  /** He fills as many packages as he says, and the rest is loose. */
  omPackageNum: ({ salesUnitQuantity, omPackagesize, omPackageNum }) => ({
    omPackagesize: omPackagesize || 0,
    omPackageNum: omPackageNum || 0,
    omRemainder: Math.max(
      0,
      decimal(salesUnitQuantity)
        .minus(decimal(omPackagesize).times(decimal(omPackageNum)))
        .toNumber(),
    ),
  }),
  omPackagesize: line =>
    number(line.omPackagesize)
      ? inSalesPackages(line)
      : { omPackagesize: 0, omPackageNum: 0, omRemainder: number(line.salesUnitQuantity) },
}
