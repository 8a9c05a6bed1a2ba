import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { packetsOf, quantityOf } from '@/utils/packets'
import { isNull } from '@/utils/tool'

/**
 * How a material is counted. `isWeighed`: by weight, in packs measured in grams; otherwise in boxes. `unitMeasure`: number of
 * decimals.
 */
export interface Counting {
  isWeighed: boolean
  unitMeasure?: number | string | null
}

type Quantity = number | string
/** Batch that is issued wholly or in part, in packs of `grammage` each. */
export interface PackedBatch {
  quantity?: Quantity
  availableQuantity?: Quantity | null
  grammage?: Quantity | null
}

const maxPlaces = 6
export const roundToMeasure = (quantity: unknown, { unitMeasure }: Pick<Counting, 'unitMeasure'>) =>
  reserveDecimal(quantity, isNull(unitMeasure) ? maxPlaces : Number(unitMeasure))

/** Rounds a quantity taken from stock. Rounding never exceeds the available quantity, and taking all of it stays exact. */
export function takenQuantity(available: unknown, quantity: unknown, counting: Pick<Counting, 'unitMeasure'>): number {
  const availableQuantity = storedNumber(available)
  const rounded = roundToMeasure(quantity, counting)
  if (availableQuantity === undefined || decimal(quantity).gt(availableQuantity)) return rounded
  return decimal(quantity).eq(availableQuantity) ? availableQuantity : Math.min(rounded, availableQuantity)
}

/**
 * Updates the number of packs after the quantity was entered, and vice versa. An opened pack counts as a fraction. `packsField`:
 * field with the number of packs.
 */
export function changeNum<Packs extends string>(
  changedBatch: PackedBatch & { [Field in Packs]?: Quantity | null },
  field: 'quantity' | Packs,
  packsField: Packs,
  counting: Counting,
) {
  const batch: PackedBatch & Partial<Record<string, Quantity | null>> = changedBatch
  const { grammage, availableQuantity } = batch
  const packsIn = (quantity: unknown) =>
    counting.isWeighed ? packetsOf(quantity, grammage) : decimal(quantity).div(decimal(grammage))

  if (field === 'quantity' && !isNull(batch.quantity)) batch.quantity = takenQuantity(availableQuantity, batch.quantity, counting)
  if (decimal(grammage).eq(0)) return
  if (field === 'quantity') {
    batch[packsField] = isNull(batch.quantity) ? '' : reserveDecimal(packsIn(batch.quantity), 2)
    return
  }
  const packCount = decimal(batch[packsField])
  const availablePacks = packsIn(availableQuantity)
  // The last pack of a batch may not be full. Taking it too takes the whole available quantity.
  const takesLastPack =
    packCount.gt(availablePacks) && packCount.minus(availablePacks).lt(1) && Number.isInteger(packCount.toNumber())
  if (takesLastPack) batch.quantity = availableQuantity ?? ''
  else if (isNull(batch[packsField])) batch.quantity = ''
  else {
    const quantity = counting.isWeighed ? quantityOf(packCount, grammage) : packCount.times(decimal(grammage))
    batch.quantity = takenQuantity(availableQuantity, quantity, counting)
  }
}
