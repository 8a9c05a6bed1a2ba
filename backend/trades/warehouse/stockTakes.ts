import type { StockTakeQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import type { NewTake, Take } from '../../warehouse/takes'

export const stockTakes: Trade = ({ takes: takeStore, newId }) => {
  const { takes, takeView, find } = takeStore

  /** Saves a stock take of the older service, which counts by material and can be submitted only once. */
  function update(take: Take, { inventoryState, detailList }: Take) {
    if (take.inventoryState === 'counted') return refuse(400, '盘点任务不存在或已提交')
    const rows = new Map(take.detailList.map(line => [line.id, line.rows]))
    take.inventoryState = inventoryState
    take.detailList = detailList.map(line => ({ ...line, rows: rows.get(line.id) ?? [] }))
    for (const { id: stockDetailId, batchNoList } of take.detailList)
      batchNoList?.forEach(batch => Object.assign(batch, { id: batch.id || newId('inventoryBatch'), stockDetailId }))
    if (inventoryState === 'counted') takeStore.postMaterialCounts(take)
    return undefined
  }

  return {
    'inventoryTask/queryInventoryToList': (query: StockTakeQuery) => {
      const { keyWord, statusList, inventoryCategory, startBillDate, endBillDate, ...page } = query
      const matchingTakes = takes.filter(
        take =>
          take.taskNo.includes(keyWord) &&
          statusList.includes(take.inventoryState) &&
          (!inventoryCategory || take.inventoryCategory === inventoryCategory) &&
          (!startBillDate || (take.documentTime >= startBillDate && take.documentTime <= endBillDate)),
      )
      return pageOf(matchingTakes.map(takeView), page)
    },
    'inventoryTask/queryInventoryById': ({ id }: { id: string }) => {
      const take = find(id)
      return take && takeView(take)
    },
    'inventoryTask/updateInventoryTask': (body: Take | (NewTake & { id?: undefined })) => {
      if (body.id === undefined) return takeStore.create(body)
      const take = find(body.id)
      if (!take || take.inventoryState === 'confirmed') return refuse(400, '盘点任务不存在或已完成')
      return body.inventoryState === 'confirmed' ? takeStore.confirm(take) : update(take, body)
    },
    'inventoryTask/deleteInventoryTaskDetailById': ({ id }: { id: string }) => {
      const take = takes.find(({ detailList }) => detailList.some(line => line.id === id))
      if (!take) return refuse(404, '盘点明细不存在')
      take.detailList = take.detailList.filter(line => line.id !== id)
    },
    'inventoryTask/deleteBatchNoById': ({ id }: { id: string }) => {
      const line = takes
        .flatMap(({ detailList }) => detailList)
        .find(({ batchNoList }) => batchNoList?.some(batch => batch.id === id))
      if (!line) return refuse(404, '批次不存在')
      line.batchNoList = line.batchNoList!.filter(batch => batch.id !== id)
    },
    'inventoryTask/deleteBySerialNo': ({ stockDetailId, batchNo, serialNo }: Record<string, string>) => {
      const line = takes.flatMap(({ detailList }) => detailList).find(({ id }) => id === stockDetailId)
      const batch = line?.batchNoList?.find(other => other.batchNo === batchNo)
      if (!batch?.serialList.includes(serialNo)) return refuse(404, '序列号不存在')
      batch.serialList = batch.serialList.filter(other => other !== serialNo)
    },
  }
}
