import { randomLenNum } from '@/utils/tool'
import { asArrived, type QuantitySettings } from '../deliveredQuantity'
import type { ArrivalLine, Material, PurchaseArrival } from '../records'

// Lines of arrivals without an order. They have no `id` until they are stored, so `row_id` identifies them.

/** Creates a line for a material. The `id` of the material must not pass for the id of a stored line. */
export const lineOf = ({ sgCode, sgName, ...material }: Material) => ({
  ...material,
  storageCode: sgCode,
  storageName: sgName,
  id: '',
})

/**
 * Adds a `row_id` to each stored line. `formLines`: lines of the form. One that was added there may have been stored without a
 * response; it is recognized by its material, which occurs only once.
 */
export function withRowIds<Arrival extends PurchaseArrival>(arrival: Arrival, formLines: ArrivalLine[]): Arrival {
  const storedLines = arrival.purchaseArrivalDetailInfoVOS ?? []
  for (const line of formLines.filter(({ id }) => !id))
    line.id = storedLines.find(({ itemCode }) => itemCode === line.itemCode)?.id ?? ''
  return {
    ...arrival,
    purchaseArrivalDetailInfoVOS: storedLines.map(line => ({ ...line, row_id: String(line.id ?? randomLenNum(5, true)) })),
  }
}

export const sentLines = (lines: ArrivalLine[], quantitySettings: QuantitySettings) =>
  lines.map(line => ({ ...asArrived(line, quantitySettings), id: line.id || undefined, row_id: undefined }))
