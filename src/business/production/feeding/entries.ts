import type { FedBatch, FeedingLine, ProductionTask } from '@/api/production'
import { decimal } from '@/utils/decimal'
import type { ScannedBatch } from './batch'
import type { feedingModes } from './fed'
import type { EnteredFeeding } from './propose'

type Mode = Pick<(typeof feedingModes)[number], 'mode' | 'code'>
type Task = Pick<ProductionTask, 'orderCode' | 'productionOrderCode'>
export type EnteredBatch = EnteredFeeding & { batch: ScannedBatch }

/** Request body to feed a batch, without the additional fields of an edition. */
export const feedingEntry = (
  { batch, line, quantity }: Pick<EnteredBatch, 'batch' | 'line' | 'quantity'>,
  { mode, code }: Mode,
  task: Task,
) => ({
  ...batch.requestFields,
  feedingQuantity: decimal(quantity).toNumber(),
  inputMaterialType: code,
  inputType: mode,
  needQuantity: line ? line.needQuantity : batch.quantity,
  orderCode: task.orderCode,
  productionOrderCode: task.productionOrderCode,
})
export type FeedingEntry = ReturnType<typeof feedingEntry>

/** Fed batch that is returned. `line`: the material for which it was fed, if the task has a plan. */
export interface ReturnedBatch {
  batch: FedBatch
  line?: FeedingLine
  quantity: unknown
  /** Null if the batch has no auxiliary unit. */
  auxiliaryQuantity: number | null
}

export const returnEntry = ({ batch, quantity }: ReturnedBatch, { mode }: Mode, { productionOrderCode }: Task) => ({
  id: batch.id,
  coefficient: batch.coefficient,
  productionTaskNo: productionOrderCode,
  requestedReceiptCount: decimal(quantity).toNumber(),
  inputType: mode,
  feedNum: decimal(batch.feedingQuantity).toNumber(),
  batch: numberOf(batch),
})
export type ReturnEntry = ReturnType<typeof returnEntry>

export const numberOf = ({ productBatchNo, batchNo }: FedBatch) => productBatchNo || batchNo
