import { askUser } from '@/kit/notices/dialog'
import { waitForOpenCalls } from '@/kit/notices/loading'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload, waitOrRetry, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isSameId } from '@/utils/tool'
import { serials as batchSerials, stockInBatches } from '../links'
import type { StockInBatchRow, StockInPendingLine, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { batchesOf, type StockInLine } from './pending'

/**
 * Opens the pages for the batches and pieces of stock-in lines. These pages save to the service themselves, so `storedLines` is
 * loaded again each time the calling page shows. Until it has arrived, nothing can be booked and no further batches can be
 * entered.
 */
export function useStoredBatches(
  { service, batchPage, serialPage }: StockInEdition,
  storedLines: Reply<StockInPendingLine[] | null> & { ask(): Promise<boolean> },
  currentLines: () => readonly (StockInLine | undefined)[],
) {
  const { ask } = usePage()

  /** Whether the line is still on the page after all running requests: they may bring another material. */
  async function isStillOpen(line: StockInLine) {
    await waitForOpenCalls()
    return (await waitOrRetry(storedLines)) && currentLines().includes(line)
  }

  async function openBatches(line: StockInLine, pageType?: StockInType) {
    if (await isStillOpen(line)) await ask(stockInBatches, { item: line, pageType }, batchPage)
  }

  async function goToSerial(line: StockInLine, { id, batchNo }: StockInBatchRow) {
    if (!batchNo) return showError('请先填写批次号')
    if (!(await isStillOpen(line))) return
    const opt = batchesOf(line).find(batch => isSameId(batch.id, id))
    const { stockInId, stockInDetailId } = line
    if (opt) await ask(batchSerials, { opt, stockInId, stockInDetailId, flag: '1' }, serialPage)
  }

  const { run: delBatchNo, busy } = useSubmit(async (line: StockInLine, batch: StockInBatchRow) => {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    const { stockInDetailId, stockInNo, materialNo } = line
    const { id: batchNoStockId, batchNo, quantity } = batch
    await service.createBatchNoStock([
      { stockInDetailId, batchNoStockId, materialNo, originalState: 10, deleted: true, quantity, batchNo: batchNo!, stockInNo },
    ])
    await loadOrReload(storedLines)
  })

  return { isDeleting: busy, openBatches, delBatchNo, goToSerial }
}
