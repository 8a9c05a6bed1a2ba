import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { StockInBatchRow, StockInPendingLine, StockInType } from '../service'
import type { StockInEdition } from './edition'
import { takeBatches, takeSerials, type StockInLine } from './pending'

type Stored = readonly StockInPendingLine[]

/**
 * The batches of lines and their pieces. The service holds them: they are changed on pages of their own, and taken from the
 * pending work again. Nothing may be booked before that has come.
 */
export function useStoredBatches(
  { service, numbers }: StockInEdition,
  load: () => Promise<Stored | null | undefined>,
  document: () => object | undefined,
  changed: (line: StockInLine) => void = () => {},
) {
  const { openForResult } = usePage()
  let changes: ((stored: Stored) => void)[] = []
  const stored = useReply<Stored>(load, [], found => {
    // An answer without lines is none about them.
    if (found.length) changes.forEach(take => take(found))
    changes = []
  })
  const refresh = (take: (stored: Stored) => void) => {
    changes.push(take)
    return stored.ask()
  }
  const refreshBatches = (line: StockInLine) =>
    refresh(found => {
      // What was typed on other lines stays.
      takeBatches([line], found)
      changed(line)
    })

  async function addBatchNum(line: StockInLine, pageType?: StockInType) {
    if (await openForResult('addBatchNo', `${numbers}/batchNumber/modifyBatchNum`, { item: line, pageType }))
      await refreshBatches(line)
  }

  const { run: delBatchNo, busy } = useSubmit(async (line: StockInLine, batch: StockInBatchRow) => {
    if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
    const { stockInDetailId, stockInNo, materialNo } = line
    const { id: batchNoStockId, batchNo, quantity } = batch
    await service.createBatchNoStock([
      { stockInDetailId, batchNoStockId, materialNo, originalState: 10, deleted: true, quantity, batchNo: batchNo!, stockInNo },
    ])
    await refreshBatches(line)
  })

  async function goToSerial(line: StockInLine, batch: StockInBatchRow) {
    if (!batch.batchNo) return toast('请先填写批次号')
    const { stockInDetailId } = line
    const query = { opt: batch, stockInDetailId, item: document(), flag: 1 }
    if (await openForResult('serialNum', `${numbers}/serial/serial`, query)) await refresh(found => takeSerials([line], found))
  }

  return { stored, deleting: busy, addBatchNum, delBatchNo, goToSerial }
}

export type StoredBatches = ReturnType<typeof useStoredBatches>
