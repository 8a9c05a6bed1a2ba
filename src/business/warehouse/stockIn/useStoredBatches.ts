import { askUser } from '@/kit/notices/dialog'
import { allAnswered } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { serials as batchSerials, stockInBatches } from '../links'
import type { StockInBatchRow, StockInPendingLine, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { batchesOf, takeBatches, type StockInLine } from './pending'

/**
 * The batches of lines and their pieces. The service holds them: they are changed on pages of their own, and taken from the
 * pending work again. Before that has come, nothing may be booked, and nothing entered that the service may have already.
 */
export function useStoredBatches(
  { service, batches, serials }: StockInEdition,
  load: () => Promise<StockInPendingLine[] | null | undefined>,
  inHand: () => readonly (StockInLine | undefined)[],
  /** Takes over what the service has, which is no work that could be lost. */
  fill: (change: () => unknown) => unknown = change => change(),
) {
  const { ask } = usePage()
  /** What was typed on other lines stays. */
  const changed = new Set<StockInLine>()
  const stored = useReply<StockInPendingLine[]>(load, [], found => {
    fill(() => changed.forEach(line => takeBatches(line, found)))
    changed.clear()
  })

  /** Even a user who left without "确定" may have stored something: the answer to it can have been lost. */
  async function takeAfter(line: StockInLine, entered: Promise<unknown>) {
    await entered
    changed.add(line)
    await stored.ask()
  }

  /** What is still under way may also bring another material. */
  async function isKnown(line: StockInLine) {
    await allAnswered()
    return (await untilAnswered(stored)) && inHand().includes(line)
  }

  async function addBatchNum(line: StockInLine, pageType?: StockInType) {
    if (await isKnown(line)) await takeAfter(line, ask(stockInBatches, { item: line, pageType }, batches))
  }

  async function goToSerial(line: StockInLine, { id, batchNo }: StockInBatchRow) {
    if (!batchNo) return refuse('请先填写批次号')
    if (!(await isKnown(line))) return
    const opt = batchesOf(line).find(batch => isSameId(batch.id, id))
    const { stockInDetailId } = line
    if (opt) await takeAfter(line, ask(batchSerials, { opt, stockInDetailId, flag: '1' }, serials))
  }

  const { run: delBatchNo, busy } = useSubmit(async (line: StockInLine, batch: StockInBatchRow) => {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    const { stockInDetailId, stockInNo, materialNo } = line
    const { id: batchNoStockId, batchNo, quantity } = batch
    await service.createBatchNoStock([
      { stockInDetailId, batchNoStockId, materialNo, originalState: 10, deleted: true, quantity, batchNo: batchNo!, stockInNo },
    ])
    changed.add(line)
    await stored.ask()
  })

  return { stored, deleting: busy, addBatchNum, delBatchNo, goToSerial }
}
