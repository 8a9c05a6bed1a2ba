import { watch } from 'vue'
import type { FedBatch } from '@/api/production'
import { refuse, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { useSubmit } from '@/kit/submit'
import { decimal, sumOf } from '@/utils/decimal'
import type { FeedingInHand } from './useFeeding'

/** Batches that are collected before they are fed with one call. Until then they stand on this page alone. */
export function useCollection(feeding: FeedingInHand) {
  const { work, edition, basis, waiting, lines, isPlanned, feedable, isAllFed, known, change } = feeding
  work.holdStep(isAllFed)
  useUnsaved(() => waiting.value.length > 0)

  /** Those whose answer was lost, and how much the task had got before, until it is known what came of it. */
  let sent: { batches: FedBatch[]; before: number } | undefined
  /** Others may have been scanned meanwhile. */
  function drop(batches: FedBatch[]) {
    waiting.value = waiting.value.filter(batch => !batches.includes(batch))
  }
  const fedNow = () => sumOf(lines.value, ({ feedingQuantity }) => feedingQuantity)
  watch(
    () => work.feeding.data,
    () => {
      if (sent && fedNow() > sent.before) drop(sent.batches)
      sent = undefined
    },
    { flush: 'sync' },
  )

  const isOverPlan = () =>
    isPlanned.value &&
    feedable().isFixed &&
    lines.value.some(({ productCode, feedingQuantity, needQuantity }) => {
      const own = waiting.value.filter(batch => batch.productCode === productCode)
      const collected = sumOf(own, batch => batch.feedingQuantity)
      return decimal(feedingQuantity).plus(decimal(collected)).gt(decimal(needQuantity))
    })

  return useSubmit(async () => {
    if (!waiting.value.length) return refuse('没有未投料的数据')
    if (!(await known())) return
    // Only the answer to the last call was lost.
    if (!waiting.value.length) return toast('操作成功')
    if (isOverPlan()) return refuse('投入数量已超出计划用量，不允许投料')
    const batches = [...waiting.value]
    const before = fedNow()
    try {
      await change(async () => {
        await edition.feedTogether!(batches)
        drop(batches)
        toast('操作成功')
      })
    } catch (error) {
      sent = { batches, before }
      throw error
    }
  }, [basis, work.feeding])
}
