/*
 * Builds the request body for booking goods in, either for the lines of a document or for the one
 * line of a scanned material. Both builders take the line quantity from quantityOf and shape each
 * batch with batchCommand, then override the fields in which the two requests differ. Each call
 * creates new objects and writes nothing back to the lines.
 */
import { decimal } from '@/utils/decimal'
import type {
  OperationType,
  StockInBatchCommand,
  StockInBatchRow,
  StockInLineCommand,
  StockInPendingLine,
  StockInWorkRequest,
} from '../service'
import { batchesOf, incomingQuantity, isWithoutBatchNo } from './pending'

const quantityOf = (line: StockInPendingLine) => decimal(incomingQuantity(line)).toNumber()

/**
 * An empty batch number becomes null through ||, while ?? would keep an id of 0. Without a batch
 * the quantity stays undefined, so the caller has to set it.
 */
const batchCommand = (line: StockInPendingLine, batch?: StockInBatchRow): StockInBatchCommand => ({
  batchNo: batch?.batchNo || null,
  batchNoStockId: batch?.id ?? null,
  factoryCode: line.factoryCode,
  warehouseCode: line.warehouseCode,
  shelfAreaCode: line.shelfAreaCode,
  shelfCode: line.shelfCode,
  quantity: batch?.quantity,
  stockInDetailId: line.stockInDetailId,
  stockInShelfId: batch?.stockInShelfVO?.id ?? null,
  serialNoStockCommandList: (batch?.serialNoStockVOList ?? []).map(({ id }) => ({ serialNoStockId: id })),
})

function workCommands(line: StockInPendingLine): StockInBatchCommand[] {
  const batches = batchesOf(line)
  // This gives one command even if there are no batches, since batches[0] is then undefined. The
  // overrides must follow the spread, or the stored batch id, quantity and serial numbers would be
  // sent.
  if (isWithoutBatchNo(line)) {
    const storedBatch = batchCommand(line, batches[0])
    return [{ ...storedBatch, batchNoStockId: null, quantity: quantityOf(line), serialNoStockCommandList: [] }]
  }
  const { materialNo, modelName, modelSpec } = line
  // The batch quantity is passed on as it stands here, whereas scanInCommands converts it to a
  // number.
  return batches.map(batch => ({ ...batchCommand(line, batch), materialNo, modelName, modelSpec }))
}

/** Request body for the lines of a document. The lines are not changed, so that the user can correct them after an error. */
export const workFormRequest = (
  stockInId: string,
  lines: readonly StockInPendingLine[],
  operationType: OperationType,
): StockInWorkRequest => ({
  canEditFlag: false,
  operationType,
  stockInId,
  stockInWorkDetailCommandList: lines.map((line): StockInLineCommand => ({
    applyQuantity: line.applyQuantity,
    modelName: line.modelName,
    stockInQuantity: line.stockInQuantity,
    currentQuantity: quantityOf(line),
    stockInDetailId: line.stockInDetailId,
    batchNoStockCommandList: workCommands(line),
  })),
})

/**
 * Unlike workCommands, this keeps the id and serial numbers of a stored batch when the line has no
 * batch number.
 */
function scanInCommands(line: StockInPendingLine): StockInBatchCommand[] {
  const batches = batchesOf(line)
  if (isWithoutBatchNo(line)) return [{ ...batchCommand(line, batches[0]), quantity: quantityOf(line) }]
  return batches.map(batch => ({ ...batchCommand(line, batch), quantity: decimal(batch.quantity).toNumber() }))
}

/** Request body for the line of a scanned material. */
export const scanInRequest = (line: StockInPendingLine, operationType: OperationType): StockInWorkRequest => ({
  canEditFlag: false,
  operationType,
  stockInId: line.stockInId,
  stockInWorkDetailCommandList: [
    {
      currentQuantity: quantityOf(line),
      stockInDetailId: line.stockInDetailId,
      applyQuantity: line.applyQuantity,
      batchNoStockCommandList: scanInCommands(line),
    },
  ],
})
