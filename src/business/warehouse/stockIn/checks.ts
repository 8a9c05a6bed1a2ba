import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import type { StockInBatchCommand, StockInPendingLine, StockInWorkRequest } from '../service'
import { batchTotal, incomingQuantity, isWithoutBatchNo, pendingQuantityOf } from './pending'

const isNotPositive = (quantity: unknown) => !decimal(quantity).gt(0)
/** Also checks the batches themselves: all of them are received, even if the quantity of their line is lower. */
const isMoreThanPending = (line: StockInPendingLine) =>
  [incomingQuantity(line), isWithoutBatchNo(line) ? 0 : batchTotal(line)].some(quantity =>
    decimal(quantity).gt(pendingQuantityOf(line)),
  )

const lineRules: Rule<StockInPendingLine>[] = [
  [line => !line.factoryCode, '请选择厂别'],
  [line => !line.warehouseCode, '请选择仓库'],
  [line => isNotPositive(incomingQuantity(line)), '本次入库数量不可为空或0'],
  [isMoreThanPending, '本次入库数量必须小于等于待入库数量'],
]

const batchRules: Rule<StockInBatchCommand>[] = [
  [batch => decimal(batch.serialNoStockCommandList.length).gt(decimal(batch.quantity)), '序列号数量不能大于批次号数量'],
  [batch => isNotPositive(batch.quantity), '批次号对应的数量必须大于0'],
]

/** Returns the first fault of a stock-in document. All lines are checked before any batches. */
export function workFormFault(
  lines: readonly StockInPendingLine[],
  { stockInWorkDetailCommandList: commands }: StockInWorkRequest,
): { line: StockInPendingLine; text: string } | undefined {
  const faultAt = (index: number, message?: string) =>
    message ? { line: lines[index], text: `物料编码：${lines[index].materialNo} ${message}` } : undefined
  const lineFaults = lines.map((line, index) => faultAt(index, firstFailure(lineRules, line)))
  const batchFaults = commands.flatMap(({ batchNoStockCommandList }, index) =>
    batchNoStockCommandList.map(batch => faultAt(index, firstFailure(batchRules, batch))),
  )
  return [...lineFaults, ...batchFaults].find(Boolean)
}

const scanInRules: Rule<StockInPendingLine>[] = [
  [line => isNotPositive(incomingQuantity(line)), '本次入库数量应大于0，请修改！'],
  [line => !line.factoryCode, '厂别不能为空，请修改！'],
  [line => !line.warehouseCode, '仓库不能为空，请修改！'],
]

/**
 * Returns the first fault when a scanned material is put away. All lines of its document have to be valid. A fault of another
 * line names the material, because the page shows only the current line.
 */
export function scanInError(lines: readonly StockInPendingLine[], currentLine: StockInPendingLine): string | undefined {
  const faults = lines.map(line => [line, firstFailure(scanInRules, line)] as const)
  const [line, fault] = faults.find(([, message]) => message) ?? []
  return fault && (line === currentLine ? fault : `物料编码：${line!.materialNo} ${fault}`)
}
