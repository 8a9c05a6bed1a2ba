import { sumOf } from '@/utils/decimal'
import type { DeliveryLine } from '../records'

/** Totals of the lines, as they are sent with a delivery. */
export const deliveryTotals = (lines: readonly DeliveryLine[]) => ({
  deliverUnitQuantityTotal: sumOf(lines, line => line.deliverUnitQuantity),
  omDeliverquantity: sumOf(lines, line => line.omDeliverquantity),
  omFzDeliverQuantity: sumOf(lines, line => line.omFzDeliverQuantity),
  omDeliverAmount: sumOf(lines, line => line.omDeliverAmount),
  omTaxDeliverAmount: sumOf(lines, line => line.omTaxDeliverAmount),
  volumeTotal: sumOf(lines, line => line.volumeTotal),
  sumEveryWeight: sumOf(lines, line => line.sumEveryWeight),
})
