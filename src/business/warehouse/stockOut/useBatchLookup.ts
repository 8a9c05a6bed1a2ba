import { pickOne } from '@/kit/notices/pickOne'
import { toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { BatchInStock, InventoryService, StockOutBatchEntry, StockOutType, StockOutWorkLine } from '../service'
import type { StockOutEdition } from './edition'
import { typeOfDocument } from './stockOutTypes'
import { batchOf, stilStockOutQuantity } from './work'

/** The batches of a line's material at its place. */
export async function batchesFor(service: InventoryService, line: StockOutWorkLine): Promise<BatchInStock[]> {
  const { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode, id } = line
  const place = { factoryCode, materialNo, shelfAreaCode, shelfCode, warehouseCode }
  return (await service.getbatchNos({ ...place, stockOutCreateRelationId: id })).data ?? []
}

/** Batches by their labels. What a scan does not lead to, the user is told where the edition has words for it. */
export function useBatchLookup({ service, unreadable, elsewhere }: StockOutEdition, type?: StockOutType) {
  /** The number of the batch that a code names for a line; `foreign` is said of a batch of another material. */
  async function batchNoIn(code: string, line: StockOutWorkLine, foreign = (_batchNo: string) => elsewhere) {
    const label = readScan(code)
    if (label.kind === 'function' && type) {
      const { codes } = typeOfDocument(type)
      if (!codes?.types.some(known => label.type.includes(known))) return void toast('不识别此功能二维码')
      const batchNo = (await service.businessRecord(label))?.[codes.batchNo]
      return batchNo || void toast('此物料暂无批次号')
    }
    if (label.kind !== 'record') return void (unreadable && toast(unreadable))
    const { batchNo, materialNo } = label.record
    // Two materials may have batches with the same number.
    if (materialNo && String(materialNo) !== line.materialNo)
      return void toast(foreign(String(batchNo ?? '')), { duration: 2500 })
    return String(batchNo ?? '')
  }

  /** The batch as it lies in stock for the line, with all there is of it. */
  async function findBatch(line: StockOutWorkLine, batchNo: string): Promise<Partial<StockOutBatchEntry> | undefined> {
    const batches = await batchesFor(service, line)
    if (!batches.length) return void toast('此仓库内无可出库批次!')
    const found = batches.find(batch => batch.batchNo === batchNo)
    if (!found) return void toast(elsewhere, { duration: 2500 })
    const asked = { ...line, stilStockOutQuantity: stilStockOutQuantity(line), currentStockOutQuantity: 0, batchNo }
    const stock = { ...batchOf(found), ...(await service.queryAvailableQuantityByBatchNo(asked)).data }
    return { ...stock, quantity: stock.availableQuantity }
  }

  /** Lets the user pick one of the batches in stock for the line. */
  async function pickInStock(line: StockOutWorkLine): Promise<BatchInStock | undefined> {
    const found = await batchesFor(service, line)
    if (!found.length) return void toast('暂无数据')
    const options = found.map(({ batchNo, availableQuantity }, at) => ({
      value: String(at),
      label: `${batchNo}（可用库存：${availableQuantity ?? 0}）`,
    }))
    const chosen = await pickOne('批次号', options)
    return chosen && found[Number(chosen.value)]
  }

  return { batchNoIn, findBatch, pickInStock }
}
