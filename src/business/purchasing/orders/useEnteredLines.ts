import { watch } from 'vue'
import type { PagedList } from '@/kit/pagedList'
import { isAlike, mergeForm } from '@/kit/mergeForm'
import { storedNumber } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import { isMixed } from '../figures'
import type { OrderLine, Quantity } from '../records'
import { keyOf, type OfferedLine } from './offeredLine'

interface EnteredLine extends OfferedLine {
  /** The line as loaded, before any input. */
  offered: OfferedLine
}

/** Values of a line that depend on its quantity, and the function that recalculates them. */
export interface RowFigures {
  figures: (row: OfferedLine) => unknown[]
  updateFigures: (row: OfferedLine) => void
}

const asOffered = ({ line, quantity }: OfferedLine): OfferedLine => deepClone({ line, quantity })
const isEntered = (row: EnteredLine) => !isAlike(asOffered(row), row.offered)

/**
 * Keeps the input for order lines while the user searches. A search removes the other lines from the list; their input is
 * restored when they are shown again.
 */
export function useEnteredLines(proposedQuantity: (line: OrderLine) => Quantity | undefined, dependent?: RowFigures) {
  /** Each line as it was last shown. */
  const shownLines = new Map<string, EnteredLine>()

  return {
    offer(line: OrderLine): EnteredLine {
      const offered = { line, quantity: storedNumber(proposedQuantity(line)) ?? '' }
      const row = { ...asOffered(offered), offered }
      const formerRow = shownLines.get(keyOf(line))
      if (!formerRow || !isEntered(formerRow)) return row
      Object.assign(row, asOffered(formerRow))
      mergeForm(row.line, formerRow.offered.line, deepClone(line))
      if (isAlike(row.quantity, formerRow.offered.quantity)) row.quantity = offered.quantity
      if (dependent && isMixed<OfferedLine>(row, [formerRow, offered], dependent.figures)) dependent.updateFigures(row)
      return row
    },
    watch: (list: PagedList<EnteredLine>) =>
      watch(
        () => list.rows,
        rows => rows.forEach(row => shownLines.set(keyOf(row.line), row)),
        { flush: 'sync' },
      ),
    /** All lines with input, including those that are not in the list at the moment. */
    all: () => [...shownLines.values()].filter(isEntered),
    /** To be called after all input was sent. */
    forget: () => shownLines.forEach(row => (row.offered = asOffered(row))),
  }
}
