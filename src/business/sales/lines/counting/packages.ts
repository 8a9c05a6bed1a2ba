import { decimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { inPackages, number, placesOf, type Round, type Ways } from './counted'

type Line = SalesOrderLine

function packagesOf({ omQuantity, omPackageSize, unitMeasure }: Line, round: Round): Partial<Line> {
  if (number(omPackageSize) <= 0) return {}
  const { omPackageNum, omRemainder } = inPackages(omQuantity, omPackageSize)
  return { omPackageNum, omRemainder: round(omRemainder, placesOf(unitMeasure)) }
}

const inAuxiliary = (line: Line, round: Round) =>
  line.fzUnitCode ? round(number(line.omQuantity) * number(line.fzCoefficient), placesOf(line.fzUnitMeasure)) : null

function fromPackages(line: Line, round: Round): Partial<Line> {
  const full = decimal(line.omPackageSize).times(decimal(line.omPackageNum))
  const omQuantity = round(full.plus(decimal(line.omRemainder)).toNumber(), placesOf(line.unitMeasure))
  return { omQuantity, fzQuantity: inAuxiliary({ ...line, omQuantity }, round) }
}
const fromQuantity = (line: Line, round: Round) => ({ fzQuantity: inAuxiliary(line, round), ...packagesOf(line, round) })

/** Sold in the main unit, which may come in packages of several with some left over. */
export const packages: Ways = {
  omQuantity: fromQuantity,
  fzQuantity(line, round) {
    if (isNull(line.fzQuantity)) return fromQuantity(line, round)
    const omQuantity = round(decimal(line.fzQuantity).div(decimal(line.fzCoefficient)).toNumber(), placesOf(line.unitMeasure))
    return { omQuantity, ...packagesOf({ ...line, omQuantity }, round) }
  },
  omPackageSize: packagesOf,
  omPackageNum: (line, round) => (number(line.omPackageSize) ? fromPackages(line, round) : {}),
  omRemainder: fromPackages,
}

/** All packages that are needed, also for what is left over. */
export const allPackages = ({ omPackageNum, omRemainder }: Line) =>
  isNull(omPackageNum) ? 0 : number(omPackageNum) + (number(omRemainder) ? 1 : 0)

export interface Container {
  omContainerName?: string
  /** How many of the containers before fit in, of the first one how many main units. */
  omContainerCapacity?: unknown
}

/** "3箱,2托" for 25 pieces: boxes of 10, and pallets of 2 boxes. Of a container whose size is unknown one is enough. */
export function containersText(quantity: unknown, containers?: Container[] | null): string {
  let inside = number(quantity)
  return (containers ?? [])
    .map(({ omContainerName = '', omContainerCapacity }) => {
      const capacity = number(omContainerCapacity)
      inside = capacity > 0 ? Math.ceil(decimal(inside).div(capacity).toNumber()) : Math.min(inside, 1)
      return `${inside}${omContainerName}`
    })
    .join(',')
}
