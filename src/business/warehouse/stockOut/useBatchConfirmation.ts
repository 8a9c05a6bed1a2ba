import { scanCode } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { turnsOf } from '@/kit/turns'
import type { InventoryService, StockOutWorkLine } from '../service'
import { proposeQuantity } from './proposal'
import type { StockOutWorkInHand } from './useStockOutWork'
import { batchTotal, prepareLine } from './work'

const notListed = (batchNo: string) => `当前批次码: ${batchNo}不在批次码列表中`

/** For editions whose service proposes the batches: what it proposes at another place, and the scans that make sure of them. */
export function useBatchConfirmation(service: InventoryService, { readBatch }: StockOutWorkInHand) {
  /** Marks the batches of the line that carry the scanned number. */
  async function confirmBatches(line: StockOutWorkLine) {
    const code = await scanCode()
    const label = code && (await readBatch(code, line, notListed))
    if (!label) return
    const { batchNo } = label
    const named = line.stockOutWorkDetailBatchVoList.filter(batch => batch.batchNo === batchNo)
    if (!named.length) refuse(notListed(batchNo), { duration: 2500 })
    for (const batch of named) batch.checkoutResult = '1'
  }

  /** What is proposed in another warehouse. The batches of the one before lie elsewhere, whatever comes of the question. */
  async function queryWorkInfoAppBatch(line: StockOutWorkLine) {
    const turns = turnsOf(line)
    turns.leave()
    if (line.stockOutWorkDetailBatchVoList.length) line.temporaryStorageStockOutQuantity = ''
    line.stockOutWorkDetailBatchVoList = []
    const { factoryCode, warehouseCode, stockOutDetailId, stockOutId, materialNo } = line
    const { alreadyStockOutQuantity, stockOutQuantity, temporaryStorageStockOutQuantity: before } = line
    const place = { factoryCode, warehouseCode, stockOutDetailId, stockOutId }
    await turns.add(
      async () => {
        const asked = { ...place, alreadyStockOutQuantity, stockOutQuantity, materialNo }
        return (await service.queryWorkInfoAppBatch(asked)).data ?? []
      },
      proposed => {
        // The user may have typed a quantity, or chosen batches or yet another warehouse, since.
        const isTyped = line.temporaryStorageStockOutQuantity !== before
        if (isTyped || line.warehouseCode !== warehouseCode || line.stockOutWorkDetailBatchVoList.length) return
        const { stockOutWorkDetailBatchVoList: batches } = prepareLine({ ...line, stockOutWorkDetailBatchVoList: proposed })
        line.stockOutWorkDetailBatchVoList = batches
        // Goods without batches may come as one that has no number: it says how much of them leaves.
        if (proposed.length) line.temporaryStorageStockOutQuantity = batchTotal(batches.length ? batches : proposed)
        else proposeQuantity(line)
      },
    )
  }

  return { confirmBatches, queryWorkInfoAppBatch }
}
