import { sumOf } from '@/utils/decimal'
import type { DeliveryLine } from '../records'

/** What the lines of a delivery come to, as it is sent with them. */
export const deliveryTotals = (lines: readonly DeliveryLine[]) => ({
  deliverUnitQuantityTotal: sumOf(lines, line => line.deliverUnitQuantity),
  omDeliverquantity: sumOf(lines, line => line.omDeliverquantity),
  omFzDeliverQuantity: sumOf(lines, line => line.omFzDeliverQuantity),
  omDeliverAmount: sumOf(lines, line => line.omDeliverAmount),
  omTaxDeliverAmount: sumOf(lines, line => line.omTaxDeliverAmount),
  volumeTotal: sumOf(lines, line => line.volumeTotal),
  sumEveryWeight: sumOf(lines, line => line.sumEveryWeight),
})
