import { decimal } from '@/utils/decimal'
import type {
  OperationType,
  StockInBatchCommand,
  StockInBatchRow,
  StockInLineCommand,
  StockInPendingLine,
  StockInWorkRequest,
} from '../service'
import { batchesOf, comingIn, isPlain } from './pending'

const quantityOf = (line: StockInPendingLine) => decimal(comingIn(line)).toNumber()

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
  if (isPlain(line)) {
    const stored = batchCommand(line, batches[0])
    return [{ ...stored, batchNoStockId: null, quantity: quantityOf(line), serialNoStockCommandList: [] }]
  }
  const { materialNo, modelName, modelSpec } = line
  return batches.map(batch => ({ ...batchCommand(line, batch), materialNo, modelName, modelSpec }))
}

/** What is sent of a document. The lines themselves stay as they are, since a refused work is mended and sent again. */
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

function scanInCommands(line: StockInPendingLine): StockInBatchCommand[] {
  const batches = batchesOf(line)
  if (isPlain(line)) return [{ ...batchCommand(line, batches[0]), quantity: quantityOf(line) }]
  return batches.map(batch => ({ ...batchCommand(line, batch), quantity: decimal(batch.quantity).toNumber() }))
}

/** What is sent of the one line that is put away from its material. */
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
