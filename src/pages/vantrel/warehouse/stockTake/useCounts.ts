import type { LiveService, WorkPlace } from '@/business/warehouse/live/service'
import { useAutoSavedWork } from '@/kit/autoSavedWork'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { isRefusedByService } from '@/kit/reportedError'
import { countEntry, type Count } from './count'
import {
  confirmStockTake,
  countSummary,
  isDone,
  loadStockTake,
  rowsOf,
  type StockTake,
  type TakeLine,
  type TakeRow,
} from './take'

/** Counts of a stock take, which several users can enter. The service saves each count at once. */
export function useCounts(service: LiveService, id: string) {
  const { work: stockTake, change, untilLoaded } = useAutoSavedWork<StockTake | null>(() => loadStockTake(service, id), null)
  const book = useBooking()

  return {
    stockTake,
    untilLoaded,

    /** Saves a count. Returns whether the panel can close. `onStored` is called once the count is saved. */
    async saveCount(line: TakeLine, count: Count, place: WorkPlace, onStored: () => unknown): Promise<boolean> {
      const send = async () => {
        await service.addStockInPendingData(countEntry(line, count, place))
        toast('操作成功')
        onStored()
      }
      if (!count.row?.stockShelfId) return change(send)
      // A count with a `stockShelfId` replaces the earlier one, so that sending it twice does no harm.
      try {
        await send()
      } catch (error) {
        // The stock take may have been confirmed meanwhile. After a network error, the page stays as it is.
        if (isRefusedByService(error)) void stockTake.reload()
        throw error
      }
      void stockTake.reload()
      return true
    },

    async removeCount({ id: batchNoStockId, stockShelfId }: TakeRow) {
      if (!(await askUser('是否删除此次数据', '温馨提示'))) return
      await change(async () => {
        await service.deleteStockInPendingData({ batchNoStockId, stockShelfId })
        toast('操作成功')
      })
    },

    /** Confirms the stock take with the counts of all users. Undefined if it was not confirmed. */
    async confirm() {
      await stockTake.reload()
      const currentTake = stockTake.data
      if (stockTake.state === 'failed' || !currentTake) return undefined
      if (isDone(currentTake)) return void showError('该盘点任务已完成')
      const lines = currentTake.detailList ?? []
      const { count } = countSummary(lines)
      if (!count) return void showError('请先盘点')
      const uncountedRows = rowsOf(lines).length - count
      const uncountedText = uncountedRows ? `，${uncountedRows}项未盘点的库存不变` : ''
      if (!(await askUser(`已盘点${count}项${uncountedText}，是否更新库存？`))) return undefined
      return book(() => confirmStockTake(service, currentTake))
    },
  }
}
