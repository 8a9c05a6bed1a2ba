import { isAlike } from '@/kit/typed'
import type { Quantity } from '../records'

/**
 * What a report proposes anew stands in the lines that are there, if they are the same ones: the cursor in one of them, or a panel that
 * is open over it, stays.
 */
export function inTheirLines<Line extends { row_id: string }>(
  shown: Line[] | undefined,
  proposed: Line[],
  nameOf: (line: Line) => unknown,
): Line[] {
  const areSame = shown?.length === proposed.length && proposed.every((line, at) => nameOf(line) === nameOf(shown[at]))
  return areSame ? proposed.map((line, at) => Object.assign(shown[at], line, { row_id: shown[at].row_id })) : proposed
}

interface Product {
  matCode: string
  orderLine?: string
  batchNo?: string
  totalNum?: Quantity
}
const isSame = (one: Product, other: Product) =>
  (['matCode', 'orderLine', 'batchNo'] as const).every(name => isAlike(one[name], other[name]))

/** Shows how many of each product are still to be reported now. What is not listed any more is done. */
export function renewOpen(shown: Product[], now: Product[]) {
  for (const product of shown) product.totalNum = now.find(other => isSame(other, product))?.totalNum ?? 0
}
