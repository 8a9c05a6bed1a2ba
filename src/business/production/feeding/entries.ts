import type { FedBatch, FeedingLine, ProductionTask } from '@/api/production'
import { decimal } from '@/utils/decimal'
import type { ScannedBatch } from './batch'
import type { feedingModes } from './fed'
import type { Entered } from './propose'

type Mode = Pick<(typeof feedingModes)[number], 'mode' | 'code'>
type Task = Pick<ProductionTask, 'orderCode' | 'productionOrderCode'>
export type EnteredBatch = Entered & { batch: ScannedBatch }

/** A feeding as it is booked. Most services are told more, each in its own way. */
export const feedingEntry = (
  { batch, line, quantity }: Pick<EnteredBatch, 'batch' | 'line' | 'quantity'>,
  { mode, code }: Mode,
  task: Task,
) => ({
  ...batch.told,
  feedingQuantity: decimal(quantity).toNumber(),
  inputMaterialType: code,
  inputType: mode,
  needQuantity: line ? line.needQuantity : batch.quantity,
  orderCode: task.orderCode,
  productionOrderCode: task.productionOrderCode,
})
export type FeedingEntry = ReturnType<typeof feedingEntry>

/** A fed batch that goes back. `line`: the material for which it was fed, if the task has a plan. */
export interface Returned {
  batch: FedBatch
  line?: FeedingLine
  quantity: unknown
  /** Nothing: it is counted in one unit only. */
  auxiliaryQuantity: number | null
}

export const returnEntry = ({ batch, quantity }: Returned, { mode }: Mode, { productionOrderCode }: Task) => ({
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
