import { isSameInAnyOrder } from '@/kit/news'
import { decimal, sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { StockTakeBatch, StockTakeLine, StockTakeTask } from '../service'

type BatchCheck = (batch: StockTakeBatch, line: StockTakeLine, isSubmitted: boolean) => string | false | undefined
export type LineCheck = (line: StockTakeLine, isSubmitted: boolean) => string | false | undefined

const serialCount = ({ serialList }: StockTakeBatch) => serialList?.length ?? 0
const missingNumbersText = ({ itemCode }: StockTakeLine) => `物料编码为${itemCode}的批次号、序列号必填`

const isComplete: BatchCheck = (batch, line, isSubmitted) =>
  isSubmitted && (!batch.batchNo || !serialCount(batch)) && missingNumbersText(line)
const hasEnoughPieces: BatchCheck = batch => decimal(batch.quantity).lt(serialCount(batch)) && '序列号合计数量不能大于批次号数量'

const eachBatch =
  (...checks: BatchCheck[]): LineCheck =>
  (line, isSubmitted) => {
    for (const batch of line.batchNoList ?? [])
      for (const check of checks) {
        const fault = check(batch, line, isSubmitted)
        if (fault) return fault
      }
    return undefined
  }

/** Whether the batches have to account for a difference. Not required if the count or the book quantity is 0. */
const mustExplain = ({ checkQuantity, availableQuantity }: StockTakeLine) => {
  const [count, stock] = [decimal(checkQuantity), decimal(availableQuantity)]
  return !count.eq(stock) && !count.eq(0) && !stock.eq(0)
}

const ifDifferent =
  (...checks: BatchCheck[]): LineCheck =>
  (line, isSubmitted) =>
    mustExplain(line) &&
    (eachBatch(...checks)(line, isSubmitted) ||
      (isSubmitted && !!line.batchNoFlag && !line.batchNoList?.length && missingNumbersText(line)))

const withinCount: LineCheck = ({ batchNoList, checkQuantity }) =>
  !!batchNoList?.length &&
  decimal(sumOf(batchNoList, ({ quantity }) => quantity)).gt(decimal(checkQuantity)) &&
  '批次号合计数量不可大于盘点数量'

/** Checks for a line. Only the first error is shown. */
export const stockTakeChecks: LineCheck[] = [ifDifferent(isComplete, hasEnoughPieces), withinCount, eachBatch(hasEnoughPieces)]
/** arvelin, lumbrisk, pelmora and quondel: the total of the batches is checked before their serial numbers. */
export const sumFirstChecks: LineCheck[] = [ifDifferent(isComplete), withinCount, eachBatch(hasEnoughPieces)]

/** Returns the first error with its line, since not every message contains the line. */
export function checkStockTake(lines: StockTakeLine[], isSubmitted: boolean, checks: LineCheck[]) {
  for (const line of lines)
    for (const check of checks) {
      const fault = check(line, isSubmitted)
      if (fault) return { line, fault }
    }
  return undefined
}

/**
 * Returns the first line without a counted quantity, and a question about all such lines, which would be booked as 0. Undefined
 * if all lines are counted.
 */
export function findUncounted(lines: StockTakeLine[]) {
  const [line, ...others] = lines.filter(({ checkQuantity }) => isNull(checkQuantity))
  if (!line) return undefined
  const materials = others.length ? `${line.itemCode}等${others.length + 1}种物料` : line.itemCode
  return { line, question: `${materials}未盘点，将按0提交，是否继续？` }
}

/** Result of comparing a count with the book quantity: shortage, surplus or match. */
export function countResult(count: unknown, stock: unknown): string {
  const difference = decimal(count).cmp(decimal(stock))
  return difference < 0 ? '盘亏' : difference > 0 ? '盘盈' : '盘平'
}

export const variance = ({ availableQuantity, checkQuantity }: StockTakeLine) =>
  decimal(availableQuantity).minus(decimal(checkQuantity)).toNumber()

/** Request body: the whole task with its current lines. */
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

const countsOf = ({ inventoryState, detailList }: StockTakeTask) => [
  inventoryState,
  detailList?.map(({ id, checkQuantity, inventoryAttribute, batchNoList }) => [
    id,
    checkQuantity,
    inventoryAttribute,
    batchNoList?.map(({ batchNo, quantity, serialList }) => [batchNo, quantity, serialList]),
  ]),
]
/** Whether the stored task contains the counts that were sent, and not those of a colleague. */
export const hasSentCounts = (sentTask: StockTakeTask, storedTask: StockTakeTask | null) =>
  !!storedTask && isSameInAnyOrder(countsOf(sentTask), countsOf(storedTask))
