import { askUser } from '@/kit/notices/dialog'
import { allAnswered } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { renew, untilAnswered, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { serials as batchSerials, stockInBatches } from '../links'
import type { StockInBatchRow, StockInPendingLine, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { batchesOf, type StockInLine } from './pending'

/**
 * The batches of lines and their pieces. The service holds them: they are changed on pages of their own, and taken from the work that
 * is `stored`, which comes anew each time the page shows. Before it has come, nothing may be booked, and nothing entered that the
 * service may have already.
 */
export function useStoredBatches(
  { service, batches, serials }: StockInEdition,
  stored: Reply<StockInPendingLine[] | null> & { ask(): Promise<boolean> },
  inHand: () => readonly (StockInLine | undefined)[],
) {
  const { ask } = usePage()

  /** What is still under way may also bring another material. */
  async function isKnown(line: StockInLine) {
    await allAnswered()
    return (await untilAnswered(stored)) && inHand().includes(line)
  }

  async function openBatches(line: StockInLine, pageType?: StockInType) {
    if (await isKnown(line)) await ask(stockInBatches, { item: line, pageType }, batches)
  }

  async function goToSerial(line: StockInLine, { id, batchNo }: StockInBatchRow) {
    if (!batchNo) return refuse('请先填写批次号')
    if (!(await isKnown(line))) return
    const opt = batchesOf(line).find(batch => isSameId(batch.id, id))
    const { stockInId, stockInDetailId } = line
    if (opt) await ask(batchSerials, { opt, stockInId, stockInDetailId, flag: '1' }, serials)
  }

  const { run: delBatchNo, busy } = useSubmit(async (line: StockInLine, batch: StockInBatchRow) => {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    const { stockInDetailId, stockInNo, materialNo } = line
    const { id: batchNoStockId, batchNo, quantity } = batch
    await service.createBatchNoStock([
      { stockInDetailId, batchNoStockId, materialNo, originalState: 10, deleted: true, quantity, batchNo: batchNo!, stockInNo },
    ])
    await renew(stored)
  })

  return { deleting: busy, openBatches, delBatchNo, goToSerial }
}
