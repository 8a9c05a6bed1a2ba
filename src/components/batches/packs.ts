import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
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

/** The same for what is taken of some stock: all of it can be, and no part becomes more than there is. */
export function takenOf(available: unknown, quantity: unknown, counting: Pick<Counting, 'unitMeasure'>): number {
  const all = storedNumber(available)
  const rounded = toUnit(quantity, counting)
  if (all === undefined || decimal(quantity).gt(all)) return rounded
  return decimal(quantity).eq(all) ? all : Math.min(rounded, all)
}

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

  if (field === 'quantity' && !isNull(batch.quantity)) batch.quantity = takenOf(availableQuantity, batch.quantity, counting)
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
  else {
    const quantity = counting.subIndustryItemB ? quantityOf(taken, grammage) : taken.times(decimal(grammage))
    batch.quantity = takenOf(availableQuantity, quantity, counting)
  }
}
