import { changeNum, type Counting } from '@/components/batches/packs'
import { addNum, decimal, sumOf } from '@/utils/decimal'
import { isAlike } from '@/kit/mergeForm'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { DeliveryBatch } from '../records'
import { isSameBatch, wholeBatch } from './batchQuantities'

/** Editable figures of a batch: the quantity to deliver and the extra quantity, each also in small packets. */
export type BatchFigure = 'quantity' | 'unitNum' | 'multipleQuantity' | 'multipleUnitNum'

/**
 * Rows for the batches in stock, with the figures entered before. Chosen batches that are no longer in stock are kept, since they
 * may be reserved for this delivery.
 */
export function batchRows(stock: DeliveryBatch[], chosenBatches: DeliveryBatch[]): DeliveryBatch[] {
  const missingBatches = chosenBatches.filter(batch => !stock.some(other => isSameBatch(batch, other)))
  const rows = stock.map(batch => {
    const chosenBatch = chosenBatches.find(other => isSameBatch(batch, other))
    const { quantity = '', unitNum = '', multipleQuantity = '', multipleUnitNum = '', customGrammage = '' } = chosenBatch ?? {}
    const batchNoUnitNum = batch.batchNoUnitNum ?? batch.unitNum
    return { ...batch, batchNoUnitNum, quantity, unitNum, multipleQuantity, multipleUnitNum, customGrammage }
  })
  return [...missingBatches, ...rows]
}

/** Enters the whole batch, with the number of packets that `stock` has at its place. */
export function takeWholeBatch(batch: DeliveryBatch, stock: DeliveryBatch[]) {
  const unitNum = stock.find(other => isSameBatch(batch, other))?.unitNum
  Object.assign(batch, wholeBatch({ ...batch, unitNum }))
}

/**
 * Calculates the packets after a quantity was typed, or the reverse. The quantity and the extra quantity together are limited to
 * the available stock.
 */
export function updateFigures(batch: DeliveryBatch, field: BatchFigure, counting: Counting) {
  const isExtra = field === 'multipleQuantity' || field === 'multipleUnitNum'
  const [quantity, packets] = isExtra ? (['multipleQuantity', 'multipleUnitNum'] as const) : (['quantity', 'unitNum'] as const)
  const otherQuantity = isExtra ? batch.quantity : batch.multipleQuantity
  const part = {
    grammage: batch.grammage,
    availableQuantity: decimal(batch.availableQuantity).minus(decimal(otherQuantity)).toNumber(),
    quantity: batch[quantity] ?? '',
    packets: batch[packets] ?? '',
  }
  changeNum(part, field === quantity ? 'quantity' : 'packets', 'packets', counting)
  Object.assign(batch, { [quantity]: part.quantity, [packets]: part.packets })
}

const deliveredQuantity = ({ quantity, multipleQuantity }: DeliveryBatch) => addNum(quantity, multipleQuantity)

/**
 * Rules for the chosen batches. A batch that has not changed since it was in `previousBatches` is not checked against the stock,
 * since it may be reserved for this delivery. The quantities of `bookedBatches` in the stored delivery are available to it, even
 * if the stock does not include them.
 */
export const batchRules = (previousBatches: DeliveryBatch[], bookedBatches: DeliveryBatch[] = []): Rule<DeliveryBatch>[] => {
  function isTooMuch(batch: DeliveryBatch) {
    const ownBatches = bookedBatches.filter(other => isSameBatch(other, batch))
    return (
      !isNull(batch.availableQuantity) &&
      decimal(deliveredQuantity(batch)).gt(addNum(batch.availableQuantity, sumOf(ownBatches, deliveredQuantity)))
    )
  }
  const isUnchanged = (batch: DeliveryBatch) => {
    const previousBatch = previousBatches.find(other => isSameBatch(other, batch))
    return (
      !!previousBatch &&
      isAlike(previousBatch.quantity, batch.quantity) &&
      isAlike(previousBatch.multipleQuantity || 0, batch.multipleQuantity || 0)
    )
  }
  return [
    [({ quantity }) => !decimal(quantity).gt(0), '请输入出库数量'],
    [
      batch => !isUnchanged(batch) && isTooMuch(batch),
      ({ multipleQuantity }) =>
        Number(multipleQuantity) ? '出库数量与多发数量之和不能大于可用库存' : '出库数量不能大于可用库存',
    ],
  ]
}
