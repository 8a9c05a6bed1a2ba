import { changeNum, type Counting } from '@/components/batches/packs'
import { addNum, decimal, sumOf } from '@/utils/decimal'
import { isAlike } from '@/kit/typed'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { DeliveryBatch } from '../records'
import { isSameBatch, wholeBatch } from './reckoned'

/** What is entered of a batch: how much leaves, and how much of it the customer gets on top. Each also in small packets. */
export type Entered = 'quantity' | 'unitNum' | 'multipleQuantity' | 'multipleUnitNum'

/** Batches in stock, with what was chosen of them before. Those that are no longer offered stay: they may be held for this delivery. */
export function offered(stock: DeliveryBatch[], chosen: DeliveryBatch[]): DeliveryBatch[] {
  const others = chosen.filter(batch => !stock.some(other => isSameBatch(batch, other)))
  const rows = stock.map(batch => {
    const known = chosen.find(other => isSameBatch(batch, other))
    const { quantity = '', unitNum = '', multipleQuantity = '', multipleUnitNum = '', customGrammage = '' } = known ?? {}
    const batchNoUnitNum = batch.batchNoUnitNum ?? batch.unitNum
    return { ...batch, batchNoUnitNum, quantity, unitNum, multipleQuantity, multipleUnitNum, customGrammage }
  })
  return [...others, ...rows]
}

/** All of a batch leaves that lies at its place in `stock`. */
export function takeAll(batch: DeliveryBatch, stock: DeliveryBatch[]) {
  const unitNum = stock.find(other => isSameBatch(batch, other))?.unitNum
  Object.assign(batch, wholeBatch({ ...batch, unitNum }))
}

/** A quantity or a number of packets was entered: the other one follows. What is taken in both ways is at most what there is. */
export function follow(batch: DeliveryBatch, field: Entered, counting: Counting) {
  const isOnTop = field === 'multipleQuantity' || field === 'multipleUnitNum'
  const [quantity, packets] = isOnTop ? (['multipleQuantity', 'multipleUnitNum'] as const) : (['quantity', 'unitNum'] as const)
  const other = isOnTop ? batch.quantity : batch.multipleQuantity
  const part = {
    grammage: batch.grammage,
    availableQuantity: decimal(batch.availableQuantity).minus(decimal(other)).toNumber(),
    quantity: batch[quantity] ?? '',
    packets: batch[packets] ?? '',
  }
  changeNum(part, field === quantity ? 'quantity' : 'packets', 'packets', counting)
  Object.assign(batch, { [quantity]: part.quantity, [packets]: part.packets })
}

const leavingOf = ({ quantity, multipleQuantity }: DeliveryBatch) => addNum(quantity, multipleQuantity)

/**
 * What was chosen before and has not changed is not looked at again: it may be held for this delivery. What the stored delivery has
 * `booked` is there for it too, though the stock may count without it.
 */
export const batchRules = (before: DeliveryBatch[], booked: DeliveryBatch[] = []): Rule<DeliveryBatch>[] => {
  function isTooMuch(batch: DeliveryBatch) {
    const own = booked.filter(other => isSameBatch(other, batch))
    return (
      !isNull(batch.availableQuantity) && decimal(leavingOf(batch)).gt(addNum(batch.availableQuantity, sumOf(own, leavingOf)))
    )
  }
  const isKept = (batch: DeliveryBatch) => {
    const known = before.find(other => isSameBatch(other, batch))
    return !!known && isAlike(known.quantity, batch.quantity) && isAlike(known.multipleQuantity || 0, batch.multipleQuantity || 0)
  }
  return [
    [({ quantity }) => !decimal(quantity).gt(0), '请输入出库数量'],
    [
      batch => !isKept(batch) && isTooMuch(batch),
      ({ multipleQuantity }) =>
        Number(multipleQuantity) ? '出库数量与多发数量之和不能大于可用库存' : '出库数量不能大于可用库存',
    ],
  ]
}
