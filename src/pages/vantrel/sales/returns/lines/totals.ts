import { sumOf } from '@/utils/decimal'
import type { ReturnLine } from '../records'

/** Totals of the lines of a return. Quantities are added regardless of their units. */
export const returnTotals = (lines: readonly ReturnLine[]) => ({
  delivered: sumOf(lines, line => line.salesStockOut),
  returned: sumOf(lines, line => line.sumReturnQuantity),
  inUnits: sumOf(lines, line => line.returnUnitQuantity),
  inMain: sumOf(lines, line => line.omReturnQuantity),
  inAuxiliary: sumOf(lines, line => line.fzQuantity),
  amount: sumOf(lines, line => line.omReturnAmount),
  taxAmount: sumOf(lines, line => line.omTaxReturnAmount),
})
