import { randomLenNum } from '@/utils/tool'
import { asArrived, type Delivered } from '../delivered'
import type { ArrivalLine, Material, PurchaseArrival } from '../records'

// Lines of arrivals that nobody has ordered: as long as they are not stored, they have no id, and are told apart by their `row_id`.

/** Only a stored line has an id: that of its material must not pass for one. */
export const lineOf = ({ sgCode, sgName, ...material }: Material) => ({
  ...material,
  storageCode: sgCode,
  storageName: sgName,
  id: '',
})

/**
 * A stored arrival, whose lines are told apart like those that are added. `shown`: one that was added there may be stored by now,
 * though nobody has heard of it. It is still the same, since a material is one line.
 */
export function withRowIds<Arrival extends PurchaseArrival>(arrival: Arrival, shown: ArrivalLine[]): Arrival {
  const stored = arrival.purchaseArrivalDetailInfoVOS ?? []
  for (const line of shown.filter(({ id }) => !id)) line.id = stored.find(({ itemCode }) => itemCode === line.itemCode)?.id ?? ''
  return {
    ...arrival,
    purchaseArrivalDetailInfoVOS: stored.map(line => ({ ...line, row_id: String(line.id ?? randomLenNum(5, true)) })),
  }
}

export const sentLines = (lines: ArrivalLine[], delivered: Delivered) =>
  lines.map(line => ({ ...asArrived(line, delivered), id: line.id || undefined, row_id: undefined }))
