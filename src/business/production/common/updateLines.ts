import { isAlike } from '@/kit/mergeForm'
import type { Quantity } from '../records'

/**
 * Copies new default values into the displayed lines if both lists have the same lines, so that the cursor and an open panel stay
 * in place. Otherwise returns the new lines.
 */
export function updateLines<Line extends { row_id: string }>(
  displayedLines: Line[] | undefined,
  newLines: Line[],
  keyOf: (line: Line) => unknown,
): Line[] {
  const hasSameLines =
    displayedLines?.length === newLines.length && newLines.every((line, at) => keyOf(line) === keyOf(displayedLines[at]))
  return hasSameLines
    ? newLines.map((line, at) => Object.assign(displayedLines[at], line, { row_id: displayedLines[at].row_id }))
    : newLines
}

interface Product {
  matCode: string
  orderLine?: string
  batchNo?: string
  totalNum?: Quantity
}
const isSame = (one: Product, other: Product) =>
  (['matCode', 'orderLine', 'batchNo'] as const).every(name => isAlike(one[name], other[name]))

/** Updates the open quantity of the displayed products. A product that is no longer listed has been reported completely. */
export function updateOpenQuantities(displayed: Product[], current: Product[]) {
  for (const product of displayed) product.totalNum = current.find(other => isSame(other, product))?.totalNum ?? 0
}
