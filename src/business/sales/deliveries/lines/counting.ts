import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { convertUnits } from '../../lines/counting/bothUnits'
import { changeQuantity } from '../../lines/counting/changeQuantity'
import { hasVariableCoefficient, number, placesOf, type CountedField } from '../../lines/counting/countedFields'
import type { Counting } from '../../lines/counting/counting'
import { isInAuxiliary } from '../../lines/counting/eitherUnit'
import { coefficientOf } from '../../lines/counting/salesUnits'
import type { Places } from '../../lines/currency'
import { changeLine, type PriceFigure } from '../../lines/figures'
import type { FigureField, Quantity, SalesOrderLine } from '../../records'
import type { DocumentLine } from '../records'

type OrderField = keyof SalesOrderLine & string
/** For each field of an order line: the field of another document's line with the same meaning. */
export type FieldNames<Line> = {
  [Field in OrderField]?: Field extends FigureField<SalesOrderLine> ? FigureField<Line> : keyof Line & string
}

/** The entered value as the line stores it. An empty field stays empty, and counts as 0. */
function enteredValueOf(changedFigure: PriceFigure | 'taxRate', value: Quantity | null | undefined, places: Places): Quantity {
  if (isNull(value)) return ''
  if (changedFigure === 'taxRate') return Math.max(0, storedNumber(value)!)
  return changedFigure === 'price' || changedFigure === 'taxPrice' ? reserveDecimal(value, places.price) : value!
}

/**
 * Calculates the lines of deliveries and returns. They follow the rules for order lines, but have other field names: `names`
 * maps them. Only fields in `names` change.
 */
export function documentCounting<Line extends DocumentLine>(
  names: FieldNames<Line>,
  orderCounting: Pick<Counting, 'countedField' | 'fieldsFromEntry' | 'totalFields' | 'fields'>,
) {
  const fieldPairs = Object.entries({ ...names, calculatedFields: 'calculatedFields' }) as [OrderField, keyof Line & string][]
  const { fields } = orderCounting
  // Only orders have list prices.
  const counting = { ...orderCounting, fields: { ...fields, listPriceUnits: undefined, storedPrice: (price: number) => price } }
  const inSalesUnits = orderCounting.countedField === 'salesUnitQuantity'

  /** Reads a field of a line by the name that it has in order lines. */
  function read<Field extends OrderField>(line: Line, field: Field) {
    const ownField = names[field] as keyof Line | undefined
    return (ownField && line[ownField]) as SalesOrderLine[Field]
  }
  const write = (line: Line, field: OrderField, value: unknown) => void Object.assign(line, { [names[field]!]: value })
  function toOrderLine(line: Line): SalesOrderLine {
    // The line also contains the ordered quantities under their original names, which are replaced by the delivered ones.
    const deliveredFields = Object.fromEntries(fieldPairs.map(([orderField, ownField]) => [orderField, line[ownField]]))
    const orderLine = { ...line, fzUnitCode: line.fzUnitCode || line.omFzUnitCode, ...deliveredFields } as SalesOrderLine
    if (!inSalesUnits) return orderLine
    // Without configured decimal places, quantities are rounded to whole numbers. Ten bags of 0.025 t would then become 0 t.
    const mainQuantity = number(orderLine.salesUnitQuantity) * number(orderLine.meteringCoefficient)
    const isRoundedToZero = isNull(orderLine.unitMeasure) && mainQuantity > 0 && mainQuantity < 0.5
    for (const places of ['salesUnitMeasure', 'unitMeasure', 'fzUnitMeasure'] as const)
      orderLine[places] = number(orderLine[places])
    return isRoundedToZero ? { ...orderLine, unitMeasure: 6 } : orderLine
  }
  const inOwnFields = (change: Partial<SalesOrderLine>) =>
    Object.fromEntries(
      fieldPairs.filter(([orderField]) => orderField in change).map(([orderField, ownField]) => [ownField, change[orderField]]),
    ) as Partial<Line>

  /** Recalculates a line that is counted in sales units. Its quantity is rounded, and packages and remainder are updated too. */
  function countSalesUnits(line: SalesOrderLine, countedField: CountedField, places: Places) {
    // Without a coefficient, the quantity cannot be calculated from the one in auxiliary units.
    if (countedField === 'fzQuantity' && !isNull(line.fzQuantity) && !hasVariableCoefficient(line) && !coefficientOf(line))
      return {}
    const { salesUnitQuantity: enteredQuantity, salesUnitMeasure } = line
    const salesUnitQuantity =
      countedField === 'salesUnitQuantity' && !isNull(enteredQuantity)
        ? reserveDecimal(enteredQuantity, Number(salesUnitMeasure))
        : enteredQuantity
    const change = { salesUnitQuantity, ...changeQuantity({ ...line, salesUnitQuantity }, countedField, counting, places) }
    return countedField === 'omPackageNum'
      ? change
      : { ...change, ...changeQuantity({ ...line, ...change }, 'omPackagesize', counting, places) }
  }

  /** Recalculates a line that is counted in main units. Its quantity in auxiliary units may be independent of that. */
  function countMainUnits(line: SalesOrderLine, countedField: CountedField, places: Places) {
    if (names.fzCoefficient && line.fzUnitCode && hasVariableCoefficient(line)) {
      const change = convertUnits(line, countedField === 'fzQuantity' ? countedField : 'omQuantity', 'fzCoefficient', placesOf)
      return { ...change, ...changeLine({ ...line, ...change }, 'quantity', '', counting.fields, places) }
    }
    if (countedField !== 'fzQuantity' || isNull(line.fzQuantity)) return changeQuantity(line, countedField, counting, places)
    if (!number(line.fzCoefficient)) return isInAuxiliary(line) ? changeLine(line, 'quantity', '', counting.fields, places) : {}
    const emptyPackageSize = !number(line.omPackageSize) && { omPackageSize: 0 }
    return { ...changeQuantity(line, countedField, counting, places), ...emptyPackageSize }
  }

  /** Whether a price was emptied, which may be a mistake. For a free delivery the user has to enter 0. */
  const lacksPrice = (line: Line) => [fields.price, fields.taxPrice].some(field => read(line, field) === '')

  return {
    names: names as Partial<Record<OrderField, string>>,
    /** The fields of a line that depend on one another, so that a merge takes all of them from the same side. */
    figures: [
      ...Object.values(names as Record<string, string>),
      'meteringCoefficient',
      'volumeTotal',
      'sumEveryWeight',
      'calculatedFields',
    ],
    read,
    write,
    figureOf(line: Line, figure: PriceFigure) {
      return read(line, fields[figure])
    },
    writeFigure(line: Line, figure: PriceFigure, value: unknown) {
      write(line, fields[figure], value)
    },
    /** The quantity field that every line has to have filled in: the one in sales units or in main units. */
    countedField: orderCounting.countedField,
    inSalesUnits,
    /** Recalculates all quantities and amounts after an entry, which the line already contains. */
    count(line: Line, countedField: CountedField, places: Places) {
      return inOwnFields((inSalesUnits ? countSalesUnits : countMainUnits)(toOrderLine(line), countedField, places))
    },
    /** Recalculates a line for a new price or tax rate. */
    change(line: Line, changedFigure: PriceFigure | 'taxRate', value: Quantity | null | undefined, places: Places) {
      const enteredValue = enteredValueOf(changedFigure, value, places)
      const field: OrderField = changedFigure === 'taxRate' ? 'omTaxrate' : fields[changedFigure]
      // Keeps an emptied price, which the calculation would turn into 0.
      if (changedFigure === 'taxRate' && lacksPrice(line)) return inOwnFields({ [field]: enteredValue })
      return inOwnFields({
        ...changeLine(toOrderLine(line), changedFigure, enteredValue, counting.fields, places),
        [field]: enteredValue,
      })
    },
    lacksPrice,
  }
}

export type DocumentCounting<Line extends DocumentLine> = ReturnType<typeof documentCounting<Line>>
