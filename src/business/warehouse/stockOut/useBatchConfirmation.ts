import { scanCode } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import type { InventoryService, StockOutWorkLine } from '../service'
import type { StockOutWorkInHand } from './useStockOutWork'
import { counteBatchToTal, prepareLine, proposeQuantity } from './work'

/** For editions whose service proposes the batches: what it proposes at another place, and the scans that make sure of them. */
export function useBatchConfirmation(service: InventoryService, { batchNoIn }: StockOutWorkInHand) {
  /** Marks the batches of the line that carry the scanned number. */
  async function confirmBatches(line: StockOutWorkLine, scanned?: string) {
    const code = scanned ?? (await scanCode())
    const batchNo = code && (await batchNoIn(code, line))
    if (!batchNo) return
    const named = line.stockOutWorkDetailBatchVoList.filter(batch => batch.batchNo === batchNo)
    if (!named.length) toast(`当前批次码: ${batchNo}不在批次码列表中`, { duration: 2500 })
    for (const batch of named) batch.checkoutResult = '1'
  }

  /** The batches chosen before lie elsewhere. */
  async function queryWorkInfoAppBatch(line: StockOutWorkLine) {
    const { factoryCode, warehouseCode, stockOutDetailId, stockOutId, materialNo } = line
    const { alreadyStockOutQuantity, stockOutQuantity } = line
    const place = { factoryCode, warehouseCode, stockOutDetailId, stockOutId }
    const { data } = await service.queryWorkInfoAppBatch({ ...place, alreadyStockOutQuantity, stockOutQuantity, materialNo })
    // Another warehouse may have been chosen since.
    if (line.warehouseCode !== warehouseCode) return
    line.stockOutWorkDetailBatchVoList = prepareLine({
      ...line,
      stockOutWorkDetailBatchVoList: data ?? [],
    }).stockOutWorkDetailBatchVoList
    if (line.stockOutWorkDetailBatchVoList.length) counteBatchToTal(line)
    else proposeQuantity(line)
  }

  return { confirmBatches, queryWorkInfoAppBatch }
}
