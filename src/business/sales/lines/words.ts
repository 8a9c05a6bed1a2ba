import type { SalesEdition } from '../edition'
import type { SalesOrderLine } from '../records'
import { changeQuantity } from './counting/changeQuantity'
import type { Counted } from './counting/counted'
import type { Places } from './currency'
import { changeLine, type Changed } from './figures'

type OrderField = keyof SalesOrderLine & string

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

  function asOrdered(line: Line): SalesOrderLine {
    const own = line as Partial<Record<string, unknown>>
    const { fzUnitCode, omFzUnitCode } = own
    // What was ordered stands in the line too, and must not be taken for what is delivered.
    const read = Object.fromEntries(pairs.map(([theirs, mine]) => [theirs, own[mine]]))
    return { ...own, fzUnitCode: fzUnitCode || omFzUnitCode, ...read } as SalesOrderLine
  }
  const inOwnWords = (change: Partial<SalesOrderLine>) =>
    Object.fromEntries(
      pairs.filter(([theirs]) => theirs in change).map(([theirs, mine]) => [mine, change[theirs]]),
    ) as Partial<Line>

  return {
    names,
    counts,
    /** What follows from a quantity, a unit or packages that the line has by now: all quantities, and the amounts. */
    count: (line: Line, counted: Counted, places: Places) => inOwnWords(changeQuantity(asOrdered(line), counted, ways, places)),
    /** What follows from another price or tax rate. */
    change: (line: Line, changed: Changed, value: unknown, places: Places) =>
      inOwnWords(changeLine(asOrdered(line), changed, value, ways.fields, places)),
  }
}

export type LineWords<Line extends object> = ReturnType<typeof lineWords<Line>>
