/*
 * Answers requests for stock takes: listing, reading, creating, saving, confirming and deleting
 * parts of them. One update route covers the whole course, and the id and the state in the request
 * decide whether a stock take is created, confirmed or saved by `update`. The stock takes belong
 * to the shared store and are changed in place, so the next query shows the result.
 */
import type { StockTakeQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import type { NewStockTake, StockTake } from '../../warehouse/stockTakes'

export const stockTakes: Trade = ({ stockTakes: stockTakeStore, newId }) => {
  const { all, stockTakeView, findStockTake } = stockTakeStore

  /** Saves a stock take of the older service, which counts by material and can be submitted only once. */
  function update(stockTake: StockTake, { inventoryState, detailList }: StockTake) {
    // Must come before any change: it keeps the counts from being posted a second time.
    if (stockTake.inventoryState === 'counted') return refuse(400, '盘点任务不存在或已提交')
    // Read before `detailList` is replaced. The rows of known lines are taken from the store and
    // not from the request; a line with a new id starts with none.
    const rows = new Map(stockTake.detailList.map(line => [line.id, line.rows]))
    stockTake.inventoryState = inventoryState
    stockTake.detailList = detailList.map(line => ({ ...line, rows: rows.get(line.id) ?? [] }))
    // Batches that were just added have no id and get one here, so that they can be deleted by id
    // later. Existing ids are kept, and the link to the line is set either way.
    for (const { id: stockDetailId, batchNoList } of stockTake.detailList)
      batchNoList?.forEach(batch => Object.assign(batch, { id: batch.id || newId('inventoryBatch'), stockDetailId }))
    // Comes last, because posting needs the counts that were just stored.
    if (inventoryState === 'counted') stockTakeStore.postMaterialCounts(stockTake)
    return undefined
  }

  return {
    'inventoryTask/queryInventoryToList': (query: StockTakeQuery) => {
      const { keyWord, statusList, inventoryCategory, startBillDate, endBillDate, ...page } = query
      // The state must be in `statusList`, so an empty list finds nothing. The date range is
      // inclusive and applies only with a start date.
      const matchingTakes = all.filter(
        stockTake =>
          stockTake.taskNo.includes(keyWord) &&
          statusList.includes(stockTake.inventoryState) &&
          (!inventoryCategory || stockTake.inventoryCategory === inventoryCategory) &&
          (!startBillDate || (stockTake.documentTime >= startBillDate && stockTake.documentTime <= endBillDate)),
      )
      return pageOf(matchingTakes.map(stockTakeView), page)
    },
    'inventoryTask/queryInventoryById': ({ id }: { id: string }) => {
      const stockTake = findStockTake(id)
      return stockTake && stockTakeView(stockTake)
    },
    'inventoryTask/updateInventoryTask': (body: StockTake | (NewStockTake & { id?: undefined })) => {
      if (body.id === undefined) return stockTakeStore.create(body)
      const stockTake = findStockTake(body.id)
      // A confirmed stock take is final and accepts no further update.
      if (!stockTake || stockTake.inventoryState === 'confirmed') return refuse(400, '盘点任务不存在或已完成')
      return body.inventoryState === 'confirmed' ? stockTakeStore.confirm(stockTake) : update(stockTake, body)
    },
    'inventoryTask/deleteInventoryTaskDetailById': ({ id }: { id: string }) => {
      // The request has only the id of the line, so all stock takes are searched for its owner.
      const stockTake = all.find(({ detailList }) => detailList.some(line => line.id === id))
      if (!stockTake) return refuse(404, '盘点明细不存在')
      stockTake.detailList = stockTake.detailList.filter(line => line.id !== id)
    },
    'inventoryTask/deleteBatchNoById': ({ id }: { id: string }) => {
      const line = all
        .flatMap(({ detailList }) => detailList)
        .find(({ batchNoList }) => batchNoList?.some(batch => batch.id === id))
      if (!line) return refuse(404, '批次不存在')
      line.batchNoList = line.batchNoList!.filter(batch => batch.id !== id)
    },
    'inventoryTask/deleteBySerialNo': ({ stockDetailId, batchNo, serialNo }: Record<string, string>) => {
      const line = all.flatMap(({ detailList }) => detailList).find(({ id }) => id === stockDetailId)
      const batch = line?.batchNoList?.find(other => other.batchNo === batchNo)
      // Also covers an unknown line or batch, since the optional chain then gives undefined.
      if (!batch?.serialList.includes(serialNo)) return refuse(404, '序列号不存在')
      batch.serialList = batch.serialList.filter(other => other !== serialNo)
    },
  }
}
