import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import type { StockInBatchCommand, StockInPendingLine, StockInWorkRequest } from '../service'
import { batchTotal, comingIn, isPlain, waiting } from './pending'

const isNothing = (quantity: unknown) => !decimal(quantity).gt(0)
/** All batches come in, also those that their line does not count. */
const isMoreThanWaits = (line: StockInPendingLine) =>
  [comingIn(line), isPlain(line) ? 0 : batchTotal(line)].some(quantity => decimal(quantity).gt(waiting(line)))

const lineRules: Rule<StockInPendingLine>[] = [
  [line => !line.factoryCode, '请选择厂别'],
  [line => !line.warehouseCode, '请选择仓库'],
  [line => isNothing(comingIn(line)), '本次入库数量不可为空或0'],
  [isMoreThanWaits, '本次入库数量必须小于等于待入库数量'],
]

const batchRules: Rule<StockInBatchCommand>[] = [
  [batch => decimal(batch.serialNoStockCommandList.length).gt(decimal(batch.quantity)), '序列号数量不能大于批次号数量'],
  [batch => isNothing(batch.quantity), '批次号对应的数量必须大于0'],
]

/** The first thing that is wrong with the work on a document: all lines come before the batches of any. */
export function workFormFault(
  lines: readonly StockInPendingLine[],
  { stockInWorkDetailCommandList: commands }: StockInWorkRequest,
): { line: StockInPendingLine; text: string } | undefined {
  const named = (at: number, fault?: string) =>
    fault ? { line: lines[at], text: `物料编码：${lines[at].materialNo} ${fault}` } : undefined
  const ofLines = lines.map((line, at) => named(at, firstFailure(lineRules, line)))
  const ofBatches = commands.flatMap(({ batchNoStockCommandList }, at) =>
    batchNoStockCommandList.map(batch => named(at, firstFailure(batchRules, batch))),
  )
  return [...ofLines, ...ofBatches].find(Boolean)
}

const scanInRules: Rule<StockInPendingLine>[] = [
  [line => isNothing(comingIn(line)), '本次入库数量应大于0，请修改！'],
  [line => !line.factoryCode, '厂别不能为空，请修改！'],
  [line => !line.warehouseCode, '仓库不能为空，请修改！'],
]

/**
 * The same where one material is put away: its document has to be in order as a whole. A fault of another material is told with
 * its number, since the user sees only the one in hand.
 */
export function scanInError(lines: readonly StockInPendingLine[], inHand: StockInPendingLine): string | undefined {
  const faults = lines.map(line => [line, firstFailure(scanInRules, line)] as const)
  const [line, fault] = faults.find(([, found]) => found) ?? []
  return fault && (line === inHand ? fault : `物料编码：${line!.materialNo} ${fault}`)
}
