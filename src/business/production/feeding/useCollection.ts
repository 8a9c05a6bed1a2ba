import { watch } from 'vue'
import type { FedBatch } from '@/api/production'
import { detectLostAnswer } from '@/kit/booking'
import { showError, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { useSubmit } from '@/kit/submit'
import { findFedBatches, feedingIds } from './booked'
import { isOverfed } from './propose'
import type { FeedingState } from './useFeeding'

/** Feeds the collected batches with one request. Until then they exist on this page only. */
export function useCollection(feeding: FeedingState) {
  const { work, feedTogether, basis, placesOf, collectedBatches, feedable, collectedByLine, untilLoaded, change } = feeding
  useUnsaved(() => collectedBatches.value.length > 0)

  /**
   * Batches of a request whose answer was lost. `before`: ids of the earlier feedings. `isUserWarned`: whether the user was asked
   * to check before sending them again.
   */
  let lostRequest: { batches: FedBatch[]; before: Set<string>; isUserWarned?: boolean } | undefined
  /** Removes only these batches, since others may have been scanned in the meantime. */
  function removeCollected(batches: FedBatch[]) {
    collectedBatches.value = collectedBatches.value.filter(batch => !batches.includes(batch))
  }
  watch(
    () => work.feeding.data,
    detail => lostRequest && removeCollected(findFedBatches(lostRequest.batches, lostRequest.before, detail)),
    { flush: 'sync' },
  )

  const isOverPlan = () =>
    feedable().isFixed && [...collectedByLine.value].some(([line, lineBatches]) => isOverfed(line, lineBatches, placesOf))

  return useSubmit(async () => {
    if (!collectedBatches.value.length) return showError('没有未投料的数据')
    // The service may have needed some time to save the batches.
    if (lostRequest?.isUserWarned) void work.feeding.reload()
    if (!(await untilLoaded())) return
    // The last request has fed all batches, only its answer was lost.
    if (!collectedBatches.value.length) return toast('操作成功')
    if (lostRequest && !lostRequest.isUserWarned && lostRequest.batches.some(batch => collectedBatches.value.includes(batch))) {
      lostRequest.isUserWarned = true
      return showError('上次操作没有收到回复，请核对后再投料', { duration: 3000 })
    }
    if (isOverPlan()) return showError('投入数量已超出计划用量，不允许投料')
    const batches = [...collectedBatches.value]
    const before = feedingIds(work.feeding.data)
    lostRequest = undefined
    await change(async () => {
      await detectLostAnswer(
        () => feedTogether(batches),
        () => (lostRequest = { batches, before }),
      )
      removeCollected(batches)
      toast('操作成功')
    })
  }, [basis, work.feeding])
}
