import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { SalesOrderLine } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import { isFree, number, type Counted } from './counting/counted'
import { coefficientOf } from './counting/salesUnits'
import type { Places } from './currency'
import { changeLine } from './figures'

type OrderField = keyof SalesOrderLine & string
type Priced = 'price' | 'taxPrice' | 'amount' | 'taxAmount'

/** What was emptied stays so, and counts 0. */
function typedOf(changed: Priced | 'taxRate', value: unknown, places: Places) {
  if (isNull(value)) return ''
  if (changed === 'taxRate') return Math.max(0, storedNumber(value)!)
  return changed === 'price' || changed === 'taxPrice' ? reserveDecimal(value, places.price) : value
}

/**
 * What is delivered or returned is reckoned as the lines of orders are, under other names. `names`: which field of a line stands for
 * which one of an order's. Only these change.
 */
export function lineWords<Line extends object>(
  names: Partial<Record<OrderField, keyof Line & string>>,
  { counts, fields }: Pick<SalesEdition, 'counts' | 'fields'>,
) {
  const pairs = Object.entries(names) as [OrderField, keyof Line & string][]
  const ways = { counts, fields: { ...fields, listed: undefined, kept: (price: number) => price } }
  const inSalesUnits = counts === 'salesUnits'

  function asOrdered(line: Line): SalesOrderLine {
    const own = line as Partial<Record<string, unknown>>
    const { fzUnitCode, omFzUnitCode } = own
    // What was ordered stands in the line too, and must not be taken for what is delivered.
    const read = Object.fromEntries(pairs.map(([theirs, mine]) => [theirs, own[mine]]))
    const ordered = { ...own, fzUnitCode: fzUnitCode || omFzUnitCode, ...read } as SalesOrderLine
    // A unit of which nobody knows the places is counted in whole numbers.
    if (inSalesUnits)
      for (const places of ['salesUnitMeasure', 'unitMeasure', 'fzUnitMeasure']) ordered[places] = number(ordered[places])
    return ordered
  }
  const inOwnWords = (change: Partial<SalesOrderLine>) =>
    Object.fromEntries(
      pairs.filter(([theirs]) => theirs in change).map(([theirs, mine]) => [mine, change[theirs]]),
    ) as Partial<Line>

  /** Boxes are delivered as whole ones, and what is in no package is left over, also where there are none. */
  function countSalesUnits(line: SalesOrderLine, counted: Counted, places: Places) {
    // Of what has no known weight, a weight says nothing of the quantity.
    if (counted === 'fzQuantity' && !isNull(line.fzQuantity) && !isFree(line) && !coefficientOf(line)) return {}
    const { salesUnitQuantity: typed, salesUnitMeasure } = line
    const salesUnitQuantity =
      counted === 'salesUnitQuantity' && !isNull(typed) ? reserveDecimal(typed, Number(salesUnitMeasure)) : typed
    const change = { salesUnitQuantity, ...changeQuantity({ ...line, salesUnitQuantity }, counted, ways, places) }
    return counted === 'omPackageNum'
      ? change
      : { ...change, ...changeQuantity({ ...line, ...change }, 'omPackagesize', ways, places) }
  }

  /** Beside a quantity in main units, one in auxiliary units may say nothing of it. */
  function countMainUnits(line: SalesOrderLine, counted: Counted, places: Places) {
    const [main, auxiliary] = [number(line.omQuantity), number(line.fzQuantity)]
    if (counted !== 'fzQuantity' || isNull(line.fzQuantity)) return changeQuantity(line, counted, ways, places)
    if (!number(line.fzCoefficient)) return {}
    // What was counted is only weighed.
    if (names.fzCoefficient && isFree(line) && main && auxiliary)
      return { fzCoefficient: reserveDecimal(auxiliary / main, 6), ...changeLine(line, 'quantity', '', ways.fields, places) }
    const unpacked = !number(line.omPackageSize) && { omPackageSize: 0, omPackageNum: 0, omAllPackageNum: 0 }
    return { ...changeQuantity(line, counted, ways, places), ...unpacked }
  }

  return {
    names,
    counts,
    /** What follows from a quantity, a unit or packages that the line has by now: all quantities, and the amounts. */
    count: (line: Line, counted: Counted, places: Places) =>
      inOwnWords((inSalesUnits ? countSalesUnits : countMainUnits)(asOrdered(line), counted, places)),
    /** What follows from another price or tax rate. */
    change(line: Line, changed: Priced | 'taxRate', value: unknown, places: Places) {
      const typed = typedOf(changed, value, places)
      const change = changeLine(asOrdered(line), changed, typed, ways.fields, places)
      return inOwnWords({ ...change, [changed === 'taxRate' ? 'omTaxrate' : fields[changed]]: typed })
    },
    /** In which field of a line a price or an amount stands. */
    fieldOf: (figure: Priced) => names[fields[figure]]!,
    /** A price was emptied, which may be a slip of the finger. Whoever asks for nothing types 0. */
    lacksPrice: (line: Line) => [fields.price, fields.taxPrice].some(field => line[names[field]!] === ''),
  }
}

export type LineWords<Line extends object> = ReturnType<typeof lineWords<Line>>
