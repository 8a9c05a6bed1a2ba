import { watch } from 'vue'
import type { PagedList } from '@/kit/pagedList'
import { isAlike, renewTyped } from '@/kit/typed'
import { storedNumber } from '@/utils/decimal'
import { deepClone } from '@/utils/tool'
import { isMixed } from '../figures'
import type { OrderLine, Quantity } from '../records'
import { keyOf, type OfferedLine } from './offered'

interface EnteredLine extends OfferedLine {
  /** As it came, before anything was entered. */
  offered: OfferedLine
}

/** Figures of a line that depend on its quantity, and what brings them in step. */
export interface RowFigures {
  figures: (row: OfferedLine) => unknown[]
  follow: (row: OfferedLine) => void
}

const asOffered = ({ line, quantity }: OfferedLine): OfferedLine => deepClone({ line, quantity })
const isEntered = (row: EnteredLine) => !isAlike(asOffered(row), row.offered)

/**
 * Keeps what is entered for lines of orders. Whoever works through a long order searches it, and each search takes the other lines
 * out of sight: when one is found again, all that was entered for it stands there.
 */
export function useEnteredLines(proposed: (line: OrderLine) => Quantity | undefined, dependent?: RowFigures) {
  /** Each line as it was shown last. */
  const seen = new Map<string, EnteredLine>()

  return {
    offer(line: OrderLine): EnteredLine {
      const offered = { line, quantity: storedNumber(proposed(line)) ?? '' }
      const row = { ...asOffered(offered), offered }
      const before = seen.get(keyOf(line))
      if (!before || !isEntered(before)) return row
      Object.assign(row, asOffered(before))
      renewTyped(row.line, before.offered.line, deepClone(line))
      if (isAlike(row.quantity, before.offered.quantity)) row.quantity = offered.quantity
      if (dependent && isMixed<OfferedLine>(row, [before, offered], dependent.figures)) dependent.follow(row)
      return row
    },
    watch: (list: PagedList<EnteredLine>) =>
      watch(
        () => list.rows,
        rows => rows.forEach(row => seen.set(keyOf(row.line), row)),
        { flush: 'sync' },
      ),
    /** Those for which something is entered, whether they are in sight or not. */
    all: () => [...seen.values()].filter(isEntered),
    /** Nothing of it is still to be sent. */
    forget: () => seen.forEach(row => (row.offered = asOffered(row))),
  }
}
