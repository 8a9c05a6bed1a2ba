import { scanCode } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { actionQueueOf } from '@/kit/actionQueue'
import type { InventoryService, StockOutWorkLine } from '../service'
import { proposeQuantity } from './proposal'
import type { StockOutWorkState } from './useStockOutWork'
import { batchTotal, prepareLine } from './work'

const notListedText = (batchNo: string) => `当前批次码: ${batchNo}不在批次码列表中`

/** For editions whose service proposes the batches: confirms them by scanning, and requests new ones for another warehouse. */
export function useBatchConfirmation(service: InventoryService, { readBatch }: StockOutWorkState) {
  /** Scans a label, and marks the batches with its number as confirmed. */
  async function confirmBatches(line: StockOutWorkLine) {
    const code = await scanCode()
    const label = code && (await readBatch(code, line, notListedText))
    if (!label) return
    const { batchNo } = label
    const matchingBatches = line.stockOutWorkDetailBatchVoList.filter(batch => batch.batchNo === batchNo)
    if (!matchingBatches.length) showError(notListedText(batchNo), { duration: 2500 })
    for (const batch of matchingBatches) batch.checkoutResult = '1'
  }

  /**
   * Requests the proposal for another warehouse. The batches of the previous one are removed at once, even if the request fails.
   */
  async function proposeBatches(line: StockOutWorkLine) {
    const queue = actionQueueOf(line)
    queue.dropEntries()
    if (line.stockOutWorkDetailBatchVoList.length) line.temporaryStorageStockOutQuantity = ''
    line.stockOutWorkDetailBatchVoList = []
    const { factoryCode, warehouseCode, stockOutDetailId, stockOutId, materialNo } = line
    const { alreadyStockOutQuantity, stockOutQuantity, temporaryStorageStockOutQuantity: previousQuantity } = line
    const place = { factoryCode, warehouseCode, stockOutDetailId, stockOutId }
    await queue.addEntry(
      async () => {
        const query = { ...place, alreadyStockOutQuantity, stockOutQuantity, materialNo }
        return (await service.queryWorkInfoAppBatch(query)).data ?? []
      },
      proposedBatches => {
        // The user may have typed a quantity, or selected batches or another warehouse, in the meantime.
        const isTyped = line.temporaryStorageStockOutQuantity !== previousQuantity
        if (isTyped || line.warehouseCode !== warehouseCode || line.stockOutWorkDetailBatchVoList.length) return
        const { stockOutWorkDetailBatchVoList: batches } = prepareLine({
          ...line,
          stockOutWorkDetailBatchVoList: proposedBatches,
        })
        line.stockOutWorkDetailBatchVoList = batches
        // Goods without batches may be returned as a batch without a number, which holds their quantity.
        if (proposedBatches.length) line.temporaryStorageStockOutQuantity = batchTotal(batches.length ? batches : proposedBatches)
        else proposeQuantity(line)
      },
    )
  }

  return { confirmBatches, proposeBatches }
}
