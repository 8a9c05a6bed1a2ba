import type { StockTakeQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import type { NewTake, Take } from '../../warehouse/takes'

export const stockTakes: Trade = ({ takes: all, newId }) => {
  const { takes, shown, find } = all

  /** The older pages count by material, and submit once. */
  function update(take: Take, { inventoryState, detailList }: Take) {
    if (take.inventoryState === 'counted') return refuse(400, '盘点任务不存在或已提交')
    const rows = new Map(take.detailList.map(line => [line.id, line.rows]))
    take.inventoryState = inventoryState
    take.detailList = detailList.map(line => ({ ...line, rows: rows.get(line.id) ?? [] }))
    for (const { id: stockDetailId, batchNoList } of take.detailList)
      batchNoList?.forEach(batch => Object.assign(batch, { id: batch.id || newId('inventoryBatch'), stockDetailId }))
    if (inventoryState === 'counted') all.bookMaterials(take)
    return undefined
  }

  return {
    'inventoryTask/queryInventoryToList': (query: StockTakeQuery) => {
      const { keyWord, statusList, inventoryCategory, startBillDate, endBillDate, ...page } = query
      const found = takes.filter(
        take =>
          take.taskNo.includes(keyWord) &&
          statusList.includes(take.inventoryState) &&
          (!inventoryCategory || take.inventoryCategory === inventoryCategory) &&
          (!startBillDate || (take.documentTime >= startBillDate && take.documentTime <= endBillDate)),
      )
      return pageOf(found.map(shown), page)
    },
    'inventoryTask/queryInventoryById': ({ id }: { id: string }) => {
      const take = find(id)
      return take && shown(take)
    },
    'inventoryTask/updateInventoryTask': (sent: Take | (NewTake & { id?: undefined })) => {
      if (sent.id === undefined) return all.create(sent)
      const take = find(sent.id)
      if (!take || take.inventoryState === 'confirmed') return refuse(400, '盘点任务不存在或已完成')
      return sent.inventoryState === 'confirmed' ? all.confirm(take) : update(take, sent)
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
