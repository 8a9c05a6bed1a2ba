import { scanCode } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import type { InventoryService, StockOutWorkLine } from '../service'
import type { StockOutWorkInHand } from './useStockOutWork'
import { counteBatchToTal, prepareLine, proposeQuantity } from './work'

const notListed = (batchNo: string) => `当前批次码: ${batchNo}不在批次码列表中`

/** For editions whose service proposes the batches: what it proposes at another place, and the scans that make sure of them. */
export function useBatchConfirmation(service: InventoryService, { batchNoIn }: StockOutWorkInHand) {
  /** Marks the batches of the line that carry the scanned number. */
  async function confirmBatches(line: StockOutWorkLine) {
    const code = await scanCode()
    const batchNo = code && (await batchNoIn(code, line, notListed))
    if (!batchNo) return
    const named = line.stockOutWorkDetailBatchVoList.filter(batch => batch.batchNo === batchNo)
    if (!named.length) toast(notListed(batchNo), { duration: 2500 })
    for (const batch of named) batch.checkoutResult = '1'
  }

  /** What is proposed in another warehouse. The batches of the one before lie elsewhere, whatever comes of the question. */
  async function queryWorkInfoAppBatch(line: StockOutWorkLine) {
    if (line.stockOutWorkDetailBatchVoList.length) line.temporaryStorageStockOutQuantity = ''
    line.stockOutWorkDetailBatchVoList = []
    const { factoryCode, warehouseCode, stockOutDetailId, stockOutId, materialNo } = line
    const { alreadyStockOutQuantity, stockOutQuantity } = line
    const place = { factoryCode, warehouseCode, stockOutDetailId, stockOutId }
    const { data } = await service.queryWorkInfoAppBatch({ ...place, alreadyStockOutQuantity, stockOutQuantity, materialNo })
    // The user may have chosen batches, or yet another warehouse, since.
    if (line.warehouseCode !== warehouseCode || line.stockOutWorkDetailBatchVoList.length) return
    const proposed = prepareLine({ ...line, stockOutWorkDetailBatchVoList: data ?? [] })
    line.stockOutWorkDetailBatchVoList = proposed.stockOutWorkDetailBatchVoList
    if (line.stockOutWorkDetailBatchVoList.length) counteBatchToTal(line)
    else proposeQuantity(line)
  }

  return { confirmBatches, queryWorkInfoAppBatch }
}
