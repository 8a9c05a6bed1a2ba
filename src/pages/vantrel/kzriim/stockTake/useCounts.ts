import type { LiveService, WorkPlace } from '@/business/warehouse/live/service'
import { useKeptWork } from '@/kit/keptWork'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { wasRefused } from '@/kit/refused'
import { countEntry, type Count } from './count'
import { confirmTake, countedSoFar, isDone, loadTake, rowsOf, type Take, type TakeLine, type TakeRow } from './take'

/** What several people count for a stock take. The service keeps each count at once. */
export function useCounts(service: LiveService, id: string) {
  const { work: take, change, known } = useKeptWork<Take | null>(() => loadTake(service, id), null)
  const book = useBooking()

  return {
    take,
    known,

    /** Keeps a count. True: its panel may close; `done` hears that it was sent. */
    async keep(line: TakeLine, count: Count, place: WorkPlace, done: () => unknown): Promise<boolean> {
      const send = async () => {
        await service.addStockInPendingData(countEntry(line, count, place))
        toast('操作成功')
        done()
      }
      if (!count.row?.stockShelfId) return change(send)
      // Stock that is named is counted anew, however often that is sent.
      try {
        await send()
      } catch (error) {
        // The take may be done by now. Without a network, what is shown stays.
        if (wasRefused(error)) void take.again()
        throw error
      }
      void take.again()
      return true
    },

    async drop({ id: batchNoStockId, stockShelfId }: TakeRow) {
      if (!(await askUser('是否删除此次数据', '温馨提示'))) return
      await change(async () => {
        await service.deleteStockInPendingData({ batchNoStockId, stockShelfId })
        toast('操作成功')
      })
    },

    /** Makes the stock what was counted, by whomever. Nothing: it was not done. */
    async confirm() {
      await take.again()
      const found = take.data
      if (take.state === 'failed' || !found) return undefined
      if (isDone(found)) return void refuse('该盘点任务已完成')
      const lines = found.detailList ?? []
      const { count } = countedSoFar(lines)
      if (!count) return void refuse('请先盘点')
      const left = rowsOf(lines).length - count
      const rest = left ? `，${left}项未盘点的库存不变` : ''
      if (!(await askUser(`已盘点${count}项${rest}，是否更新库存？`))) return undefined
      return book(() => confirmTake(service, found))
    },
  }
}
