import { computed, reactive } from 'vue'
import { useBooking } from '@/kit/booking'
import { useKeptWork } from '@/kit/keptWork'
import { refuse, toast } from '@/kit/notices/toast'
import { ignoreRefusal } from '@/kit/refused'
import { untilSettled } from '@/kit/reply'
import { basketService, type PendingTask } from './service'

/** The tasks that the user has put aside, to report them together. The service keeps them. */
export function useBasket() {
  const book = useBooking()
  const { work, change, known } = useKeptWork<PendingTask[]>(async () => (await basketService.getBasket()).data, [])
  /** What he wants of a task until that is done, or refused. */
  const wanted = reactive(new Map<string, boolean>())
  const isKept = (code: string) => work.data.some(({ productionOrderCode }) => productionOrderCode === code)

  async function send(how: () => Promise<unknown>, told: string) {
    try {
      await change(how)
    } catch (error) {
      ignoreRefusal(error)
      await known()
      return false
    }
    toast(told)
    await untilSettled(work)
    return true
  }

  /** Says whether the service has done it. */
  async function want(code: string, isIn: boolean, how: () => Promise<unknown>) {
    if (wanted.has(code)) return false
    wanted.set(code, isIn)
    const isOpen = (await known()) && isKept(code) !== isIn
    const told = isIn ? '添加待生产任务成功！' : '移除待生产任务成功！'
    // Also where only its answer was lost.
    const isDone = isOpen && ((await send(how, told)) || isKept(code) === isIn)
    wanted.delete(code)
    return isDone
  }

  return {
    work,
    holds: (code: string) => wanted.get(code) ?? isKept(code),
    isChanging: (code: string) => wanted.has(code),
    /** A report now would leave out what is on its way. */
    isBusy: computed(() => wanted.size > 0),
    add: (task: { batchNo: string; productionOrderCode: string; workshopCode?: string }) =>
      want(task.productionOrderCode, true, () => basketService.add(task)),
    remove: (productionOrderCode: string) =>
      want(productionOrderCode, false, () => basketService.remove({ productionOrderCode })),
    /** Says whether all of them were reported. */
    async report() {
      if (!work.data.length) {
        refuse('暂无待生产任务！')
        return false
      }
      try {
        // Where the answer was lost in the list, he may go on in the basket.
        return !!(await book(() => basketService.report(), '批量报工'))
      } finally {
        void work.again()
      }
    },
  }
}
