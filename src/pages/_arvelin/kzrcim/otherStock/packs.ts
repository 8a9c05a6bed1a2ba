import { decimal, reserveDecimal } from '@/utils/decimal'
import { packetsOf, quantityOf } from '@/utils/packets'
import { isNull } from '@/utils/tool'
import type { ChosenBatch } from './stockOutColumns'

/** Whether goods are weighed and packed by grams, or counted in boxes; and to which decimal place. */
export interface Counting {
  subIndustryItemB: boolean
  unitMeasure?: number | string | null
}

export type Packs = 'stockUnitNum' | 'unitNum' | 'stockOutUnitNum'

const most = 6
export const toUnit = (quantity: unknown, { unitMeasure }: Counting) =>
  reserveDecimal(quantity, isNull(unitMeasure) ? most : Number(unitMeasure))

/** The quantity or the packs of a batch were entered: the other one follows. An opened pack counts as the part that is taken. */
export function changeNum(batch: ChosenBatch, field: 'quantity' | Packs, packs: Packs, counting: Counting) {
  const { grammage, availableQuantity } = batch
  const packsIn = (quantity: unknown) =>
    counting.subIndustryItemB ? packetsOf(quantity, grammage) : decimal(quantity).div(decimal(grammage))

  if (field === 'quantity' && !isNull(batch.quantity)) batch.quantity = toUnit(batch.quantity, counting)
  if (decimal(grammage).eq(0)) return
  if (field === 'quantity') {
    batch[packs] = isNull(batch.quantity) ? '' : reserveDecimal(packsIn(batch.quantity), 2)
    return
  }
  const entered = decimal(batch[packs])
  const held = packsIn(availableQuantity)
  // The last pack of a batch need not be full: whoever takes it too takes all there is.
  const isWithLastPack = entered.gt(held) && entered.minus(held).lt(1) && Number.isInteger(entered.toNumber())
  if (isWithLastPack) batch.quantity = availableQuantity ?? ''
  else if (isNull(batch[packs])) batch.quantity = ''
  else
    batch.quantity = toUnit(
      counting.subIndustryItemB ? quantityOf(entered, grammage) : entered.times(decimal(grammage)),
      counting,
    )
}
