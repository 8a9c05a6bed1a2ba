import { computed, reactive } from 'vue'
import { useBooking } from '@/kit/booking'
import { useAutoSavedWork } from '@/kit/autoSavedWork'
import { showError, toast } from '@/kit/notices/toast'
import { ignoreReportedError } from '@/kit/reportedError'
import { waitForReply } from '@/kit/reply'
import { basketService, type PendingTask } from './service'

/** The tasks that the user has put aside to report them together. The service stores them. */
export function useBasket() {
  const book = useBooking()
  const { work, change, untilLoaded } = useAutoSavedWork<PendingTask[]>(async () => (await basketService.getBasket()).data, [])
  /** Changes that are still being sent, by task: true to add it to the basket, false to remove it. */
  const pendingChanges = reactive(new Map<string, boolean>())
  const isStored = (code: string) => work.data.some(({ productionOrderCode }) => productionOrderCode === code)

  async function send(request: () => Promise<unknown>, successText: string) {
    try {
      await change(request)
    } catch (error) {
      ignoreReportedError(error)
      await untilLoaded()
      return false
    }
    toast(successText)
    await waitForReply(work)
    return true
  }

  /** Adds a task to the basket or removes it. Returns whether the service has done so. */
  async function setInBasket(code: string, isToAdd: boolean, request: () => Promise<unknown>) {
    if (pendingChanges.has(code)) return false
    pendingChanges.set(code, isToAdd)
    const isNeeded = (await untilLoaded()) && isStored(code) !== isToAdd
    const successText = isToAdd ? '添加待生产任务成功！' : '移除待生产任务成功！'
    // After a lost answer, the reloaded basket shows whether the change took effect.
    const isDone = isNeeded && ((await send(request, successText)) || isStored(code) === isToAdd)
    pendingChanges.delete(code)
    return isDone
  }

  return {
    work,
    holds: (code: string) => pendingChanges.get(code) ?? isStored(code),
    isChanging: (code: string) => pendingChanges.has(code),
    /** Whether changes are still being sent. A report would not include them. */
    isBusy: computed(() => pendingChanges.size > 0),
    add: (task: { batchNo: string; productionOrderCode: string; workshopCode?: string }) =>
      setInBasket(task.productionOrderCode, true, () => basketService.add(task)),
    remove: (productionOrderCode: string) =>
      setInBasket(productionOrderCode, false, () => basketService.remove({ productionOrderCode })),
    /** Reports all tasks in the basket. Returns whether that succeeded. */
    async report() {
      if (!work.data.length) {
        showError('暂无待生产任务！')
        return false
      }
      try {
        // The list and the basket use the same name, so that a report whose answer was lost is recognised on both pages.
        return !!(await book(() => basketService.report(), '批量报工'))
      } finally {
        void work.reload()
      }
    },
  }
}
