/*
 * Counts a line in main units that can be split into packages of one size and a remainder.
 * `fieldsFromEntry` works in both directions: package figures add up to the main quantity, and a
 * quantity is split into packages again, while the auxiliary quantity follows. The conversions get
 * their rounding function from the caller.
 */
import { decimal, reserveDecimal } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesOrderLine } from '../../records'
import { inPackages, number, placesOf, type FollowRules, type Round } from './countedFields'
import type { Counting } from './counting'
import { mainUnitRules } from './mainUnitRules'

type Line = SalesOrderLine

function packagesOf({ omQuantity, omPackageSize, unitMeasure }: Line, round: Round): Partial<Line> {
  // Nothing can be split without a positive size, so both parts become 0.
  if (number(omPackageSize) <= 0) return { omPackageNum: 0, omRemainder: 0 }
  const { omPackageNum, omRemainder } = inPackages(omQuantity, omPackageSize)
  return { omPackageNum, omRemainder: round(omRemainder, placesOf(unitMeasure)) }
}

/**
 * A line without an auxiliary unit gets null, not a quantity of 0.
 */
const inAuxiliary = (line: Line, round: Round) =>
  line.fzUnitCode ? round(number(line.omQuantity) * number(line.fzCoefficient), placesOf(line.fzUnitMeasure)) : null

function fromPackages(line: Line, round: Round): Partial<Line> {
  // Rounded once, after the sum: 3 packages of 10 and a remainder of 5 give 35.
  const full = decimal(line.omPackageSize).times(decimal(line.omPackageNum))
  const omQuantity = round(full.plus(decimal(line.omRemainder)).toNumber(), placesOf(line.unitMeasure))
  return { omQuantity, fzQuantity: inAuxiliary({ ...line, omQuantity }, round) }
}
const fromQuantity = (line: Line, round: Round) => ({ fzQuantity: inAuxiliary(line, round), ...packagesOf(line, round) })

/**
 * A new package size only splits the same quantity again, whereas a new number of packages or
 * remainder changes it.
 */
const fieldsFromEntry: FollowRules = {
  omQuantity: fromQuantity,
  fzQuantity(line, round) {
    // A cleared auxiliary quantity is calculated again and does not empty the main one.
    if (isNull(line.fzQuantity)) return fromQuantity(line, round)
    const omQuantity = round(decimal(line.fzQuantity).div(decimal(line.fzCoefficient)).toNumber(), placesOf(line.unitMeasure))
    return { omQuantity, ...packagesOf({ ...line, omQuantity }, round) }
  },
  omPackageSize: packagesOf,
  // Without a package size, the quantity would drop to the remainder alone.
  omPackageNum: (line, round) => (number(line.omPackageSize) ? fromPackages(line, round) : {}),
  omRemainder: fromPackages,
}

/** The number of packages, including a partial one for the remainder. */
const allPackages = ({ omPackageNum, omRemainder }: Line) =>
  isNull(omPackageNum) ? 0 : number(omPackageNum) + (number(omRemainder) ? 1 : 0)

/** For arvelin, which sells in the main unit, with or without packages of several units. */
export const packages: Counting = {
  rows: 'packages',
  fields: {
    price: 'omUnitprice',
    taxPrice: 'omTaxUnitPrice',
    quantity: line => line.omQuantity,
    amount: 'omSaleAmount',
    taxAmount: 'omTaxSaleAmount',
    listPriceUnits: () => 1,
    round: reserveDecimal,
    storedPrice: price => price,
  },
  countedField: 'omQuantity',
  fieldsFromEntry,
  totalFields: (line): Partial<Line> => ({ omAllPackageNum: allPackages(line) }),
  pricedUnit: ({ unitName }) => unitName,

  initialFields: (): Partial<Line> => ({ omBomconfigName: '' }),
  packageFields: ({ packageSize }): Partial<Line> => ({ omPackageSize: packageSize }),

  editableFigures: ['taxPrice', 'price', 'taxAmount', 'amount'],

  ...mainUnitRules,
}
