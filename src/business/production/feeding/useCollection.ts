import { watch } from 'vue'
import type { FedBatch } from '@/api/production'
import { noticeLost } from '@/kit/booking'
import { refuse, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { useSubmit } from '@/kit/submit'
import { bookedOf, feedingIds } from './booked'
import { isOverfed } from './propose'
import type { FeedingInHand } from './useFeeding'

/** Batches that are collected before they are fed with one call. Until then they stand on this page alone. */
export function useCollection(feeding: FeedingInHand) {
  const { work, feedTogether, basis, placesOf, waiting, feedable, collected, known, change } = feeding
  useUnsaved(() => waiting.value.length > 0)

  /** Those whose answer was lost, and what the task had got before. `isTold`: the user knows that they may have to be sent again. */
  let lost: { batches: FedBatch[]; before: Set<string>; isTold?: boolean } | undefined
  /** Others may have been scanned meanwhile. */
  function drop(batches: FedBatch[]) {
    waiting.value = waiting.value.filter(batch => !batches.includes(batch))
  }
  watch(
    () => work.feeding.data,
    detail => lost && drop(bookedOf(lost.batches, lost.before, detail)),
    { flush: 'sync' },
  )

  const isOverPlan = () => feedable().isFixed && [...collected.value].some(([line, own]) => isOverfed(line, own, placesOf))

  return useSubmit(async () => {
    if (!waiting.value.length) return refuse('没有未投料的数据')
    // The service may have been slow to book them.
    if (lost?.isTold) void work.feeding.again()
    if (!(await known())) return
    // Only the answer to the last call was lost.
    if (!waiting.value.length) return toast('操作成功')
    if (lost && !lost.isTold && lost.batches.some(batch => waiting.value.includes(batch))) {
      lost.isTold = true
      return refuse('上次操作没有收到回复，请核对后再投料', { duration: 3000 })
    }
    if (isOverPlan()) return refuse('投入数量已超出计划用量，不允许投料')
    const batches = [...waiting.value]
    const before = feedingIds(work.feeding.data)
    lost = undefined
    await change(async () => {
      await noticeLost(
        () => feedTogether(batches),
        () => (lost = { batches, before }),
      )
      drop(batches)
      toast('操作成功')
    })
  }, [basis, work.feeding])
}
