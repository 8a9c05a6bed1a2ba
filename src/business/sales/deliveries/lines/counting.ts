import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { followUnits } from '../../lines/counting/bothUnits'
import { changeQuantity } from '../../lines/counting/changeQuantity'
import { isFree, number, placesOf, type Counted } from '../../lines/counting/counted'
import type { Counting } from '../../lines/counting/counting'
import { isInAuxiliary } from '../../lines/counting/eitherUnit'
import { coefficientOf } from '../../lines/counting/salesUnits'
import type { Places } from '../../lines/currency'
import { changeLine, type Priced } from '../../lines/figures'
import type { FigureField, Quantity, SalesOrderLine } from '../../records'
import type { DocumentLine } from '../records'

type OrderField = keyof SalesOrderLine & string
/** Which field of a line stands for which one of an order's. */
export type FieldNames<Line> = {
  [Field in OrderField]?: Field extends FigureField<SalesOrderLine> ? FigureField<Line> : keyof Line & string
}

/** What was emptied stays so, and counts 0. */
function typedOf(changed: Priced | 'taxRate', value: Quantity | null | undefined, places: Places): Quantity {
  if (isNull(value)) return ''
  if (changed === 'taxRate') return Math.max(0, storedNumber(value)!)
  return changed === 'price' || changed === 'taxPrice' ? reserveDecimal(value, places.price) : value!
}

/**
 * In which units something is delivered or returned, with all that follows from that: it is reckoned as the lines of orders are, under
 * other names. Only the fields in `names` change.
 */
export function documentCounting<Line extends DocumentLine>(
  names: FieldNames<Line>,
  ofOrders: Pick<Counting, 'counted' | 'follow' | 'sums' | 'fields'>,
) {
  const pairs = Object.entries({ ...names, workedOut: 'workedOut' }) as [OrderField, keyof Line & string][]
  const { fields } = ofOrders
  // Only orders have list prices.
  const counting = { ...ofOrders, fields: { ...fields, listed: undefined, kept: (price: number) => price } }
  const inSalesUnits = ofOrders.counted === 'salesUnitQuantity'

  /** What a line has under the name that orders have for it. */
  function read<Field extends OrderField>(line: Line, field: Field) {
    const own = names[field] as keyof Line | undefined
    return (own && line[own]) as SalesOrderLine[Field]
  }
  const write = (line: Line, field: OrderField, value: unknown) => void Object.assign(line, { [names[field]!]: value })
  function asOrdered(line: Line): SalesOrderLine {
    // What was ordered stands in the line too, and must not be taken for what is delivered.
    const delivered = Object.fromEntries(pairs.map(([theirs, mine]) => [theirs, line[mine]]))
    const ordered = { ...line, fzUnitCode: line.fzUnitCode || line.omFzUnitCode, ...delivered } as SalesOrderLine
    if (!inSalesUnits) return ordered
    // A unit of which nobody knows the places is counted in whole numbers. Ten bags of 0.025 t would then be none.
    const main = number(ordered.salesUnitQuantity) * number(ordered.meteringCoefficient)
    const isLost = isNull(ordered.unitMeasure) && main > 0 && main < 0.5
    for (const places of ['salesUnitMeasure', 'unitMeasure', 'fzUnitMeasure'] as const) ordered[places] = number(ordered[places])
    return isLost ? { ...ordered, unitMeasure: 6 } : ordered
  }
  const inOwnFields = (change: Partial<SalesOrderLine>) =>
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
    const change = { salesUnitQuantity, ...changeQuantity({ ...line, salesUnitQuantity }, counted, counting, places) }
    return counted === 'omPackageNum'
      ? change
      : { ...change, ...changeQuantity({ ...line, ...change }, 'omPackagesize', counting, places) }
  }

  /** Beside a quantity in main units, one in auxiliary units may say nothing of it. */
  function countMainUnits(line: SalesOrderLine, counted: Counted, places: Places) {
    if (names.fzCoefficient && line.fzUnitCode && isFree(line)) {
      const change = followUnits(line, counted === 'fzQuantity' ? counted : 'omQuantity', 'fzCoefficient', placesOf)
      return { ...change, ...changeLine({ ...line, ...change }, 'quantity', '', counting.fields, places) }
    }
    if (counted !== 'fzQuantity' || isNull(line.fzQuantity)) return changeQuantity(line, counted, counting, places)
    if (!number(line.fzCoefficient)) return isInAuxiliary(line) ? changeLine(line, 'quantity', '', counting.fields, places) : {}
    const unpacked = !number(line.omPackageSize) && { omPackageSize: 0 }
    return { ...changeQuantity(line, counted, counting, places), ...unpacked }
  }

  /** A price was emptied, which may be a slip of the finger. Whoever asks for nothing types 0. */
  const lacksPrice = (line: Line) => [fields.price, fields.taxPrice].some(field => read(line, field) === '')

  return {
    names: names as Partial<Record<OrderField, string>>,
    /** What of a line follows from one another. */
    figures: [
      ...Object.values(names as Record<string, string>),
      'meteringCoefficient',
      'volumeTotal',
      'sumEveryWeight',
      'workedOut',
    ],
    read,
    write,
    figureOf(line: Line, figure: Priced) {
      return read(line, fields[figure])
    },
    typeFigure(line: Line, figure: Priced, value: unknown) {
      write(line, fields[figure], value)
    },
    /** The quantity that says how much of it there is: in the unit of the sale, or in main units. */
    counted: ofOrders.counted,
    inSalesUnits,
    /** What follows from a quantity, a unit or packages that the line has by now: all quantities, and the amounts. */
    count(line: Line, counted: Counted, places: Places) {
      return inOwnFields((inSalesUnits ? countSalesUnits : countMainUnits)(asOrdered(line), counted, places))
    },
    /** What follows from another price or tax rate. */
    change(line: Line, changed: Priced | 'taxRate', value: Quantity | null | undefined, places: Places) {
      const typed = typedOf(changed, value, places)
      const field: OrderField = changed === 'taxRate' ? 'omTaxrate' : fields[changed]
      // Another tax rate would make 0 of an emptied price.
      if (changed === 'taxRate' && lacksPrice(line)) return inOwnFields({ [field]: typed })
      return inOwnFields({ ...changeLine(asOrdered(line), changed, typed, counting.fields, places), [field]: typed })
    },
    lacksPrice,
  }
}

export type DocumentCounting<Line extends DocumentLine> = ReturnType<typeof documentCounting<Line>>
