import { decimal, reserveDecimal } from '@/utils/decimal'
import { packetsOf, quantityOf } from '@/utils/packets'
import { isNull } from '@/utils/tool'

/** Whether goods are weighed and packed by grams, or counted in boxes; and to which decimal place. */
export interface Counting {
  subIndustryItemB: boolean
  unitMeasure?: number | string | null
}

type Quantity = number | string
/** A batch that is taken, wholly or in part, in packs of `grammage`. */
export interface PackedBatch {
  quantity?: Quantity
  availableQuantity?: Quantity | null
  grammage?: Quantity | null
}

const most = 6
export const toUnit = (quantity: unknown, { unitMeasure }: Pick<Counting, 'unitMeasure'>) =>
  reserveDecimal(quantity, isNull(unitMeasure) ? most : Number(unitMeasure))

/**
 * The quantity or the packs of a batch were entered: the other one follows. An opened pack counts as the part that is taken. `packs`:
 * the field of their number.
 */
export function changeNum<Packs extends string>(
  entered: PackedBatch & { [Field in Packs]?: Quantity | null },
  field: 'quantity' | Packs,
  packs: Packs,
  counting: Counting,
) {
  const batch: PackedBatch & Partial<Record<string, Quantity | null>> = entered
  const { grammage, availableQuantity } = batch
  const packsIn = (quantity: unknown) =>
    counting.subIndustryItemB ? packetsOf(quantity, grammage) : decimal(quantity).div(decimal(grammage))

  if (field === 'quantity' && !isNull(batch.quantity)) batch.quantity = toUnit(batch.quantity, counting)
  if (decimal(grammage).eq(0)) return
  if (field === 'quantity') {
    batch[packs] = isNull(batch.quantity) ? '' : reserveDecimal(packsIn(batch.quantity), 2)
    return
  }
  const taken = decimal(batch[packs])
  const held = packsIn(availableQuantity)
  // The last pack of a batch need not be full: whoever takes it too takes all there is.
  const isWithLastPack = taken.gt(held) && taken.minus(held).lt(1) && Number.isInteger(taken.toNumber())
  if (isWithLastPack) batch.quantity = availableQuantity ?? ''
  else if (isNull(batch[packs])) batch.quantity = ''
  else batch.quantity = toUnit(counting.subIndustryItemB ? quantityOf(taken, grammage) : taken.times(decimal(grammage)), counting)
}
