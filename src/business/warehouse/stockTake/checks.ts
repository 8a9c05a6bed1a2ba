import { isSameInAnyOrder } from '@/kit/news'
import { decimal, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { StockTakeBatch, StockTakeLine, StockTakeTask } from '../service'

type BatchCheck = (batch: StockTakeBatch, line: StockTakeLine, submitted: boolean) => string | false | undefined
export type LineCheck = (line: StockTakeLine, submitted: boolean) => string | false | undefined

const numbers = ({ serialList }: StockTakeBatch) => serialList?.length ?? 0
const required = ({ itemCode }: StockTakeLine) => `物料编码为${itemCode}的批次号、序列号必填`

const isComplete: BatchCheck = (batch, line, submitted) => submitted && (!batch.batchNo || !numbers(batch)) && required(line)
const hasPieces: BatchCheck = batch => decimal(batch.quantity).lt(numbers(batch)) && '序列号合计数量不能大于批次号数量'

const eachBatch =
  (...checks: BatchCheck[]): LineCheck =>
  (line, submitted) => {
    for (const batch of line.batchNoList ?? [])
      for (const check of checks) {
        const fault = check(batch, line, submitted)
        if (fault) return fault
      }
    return undefined
  }

/** Only a difference between two real quantities has to be accounted for by batches. */
const mustExplain = ({ checkQuantity, availableQuantity }: StockTakeLine) => {
  const [count, stock] = [decimal(checkQuantity), decimal(availableQuantity)]
  return !count.eq(stock) && !count.eq(0) && !stock.eq(0)
}

const explained =
  (...checks: BatchCheck[]): LineCheck =>
  (line, submitted) =>
    mustExplain(line) &&
    (eachBatch(...checks)(line, submitted) || (submitted && !!line.batchNoFlag && !line.batchNoList?.length && required(line)))

const withinCount: LineCheck = ({ batchNoList, checkQuantity }) =>
  !!batchNoList?.length &&
  decimal(sumOf(batchNoList, ({ quantity }) => quantity)).gt(decimal(checkQuantity)) &&
  '批次号合计数量不可大于盘点数量'

/** Of a line that breaks several rules, the first is told. */
export const stockTakeChecks: LineCheck[] = [explained(isComplete, hasPieces), withinCount, eachBatch(hasPieces)]
/** arvelin, lumbrisk, pelmora and quondel: the sum of the batches is told before their serial numbers. */
export const sumFirstChecks: LineCheck[] = [explained(isComplete), withinCount, eachBatch(hasPieces)]

/** The first fault, and the line that has it: not every message names it. */
export function checkStockTake(lines: StockTakeLine[], submitted: boolean, checks: LineCheck[]) {
  for (const line of lines)
    for (const check of checks) {
      const fault = check(line, submitted)
      if (fault) return { line, fault }
    }
  return undefined
}

/** What nobody has counted would be booked as missing, a typed 0 rightly so: gives the first such line, and the question about all. */
export function uncounted(lines: StockTakeLine[]) {
  const [line, ...others] = lines.filter(({ checkQuantity }) => isNull(checkQuantity))
  if (!line) return undefined
  const materials = others.length ? `${line.itemCode}等${others.length + 1}种物料` : line.itemCode
  return { line, question: `${materials}未盘点，将按0提交，是否继续？` }
}

/** How a count compares with the books. */
export function takeResult(count: unknown, stock: unknown): string {
  const difference = decimal(count).cmp(decimal(stock))
  return difference < 0 ? '盘亏' : difference > 0 ? '盘盈' : '盘平'
}

export const variance = ({ availableQuantity, checkQuantity }: StockTakeLine) =>
  decimal(availableQuantity).minus(decimal(checkQuantity)).toNumber()

/** The whole task goes back, with its lines as they are now. */
export const stockTakeBody = (task: StockTakeTask, lines: StockTakeLine[], inventoryState: string): StockTakeTask => ({
  ...task,
  inventoryState,
  detailList: lines.map(line => ({
    ...line,
    varianceQuantity: variance(line),
    batchNoList: (line.batchNoList ?? []).map(batch => ({
      ...batch,
      quantity: decimal(batch.quantity).toNumber(),
      serialList: batch.serialList ?? [],
      originalState: 10,
      status: 10,
    })),
  })),
})

const counts = ({ inventoryState, detailList }: StockTakeTask) => [
  inventoryState,
  detailList?.map(({ id, checkQuantity, inventoryAttribute, batchNoList }) => [
    id,
    checkQuantity,
    inventoryAttribute,
    batchNoList?.map(({ batchNo, quantity, serialList }) => [batchNo, quantity, serialList]),
  ]),
]
/** Whether the service has what was sent, and not what a colleague has counted. */
export const hasTaken = (sent: StockTakeTask, found: StockTakeTask | null) =>
  !!found && isSameInAnyOrder(counts(sent), counts(found))
