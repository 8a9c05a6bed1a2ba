/*
 * Loads one rejection into a draft and lets the user save it, submit it or void it. All three go
 * through `send`, which on a failure loads the rejection again and judges by its state whether the
 * call worked after all. Only then is the draft marked as kept and the page left. Saving and
 * submitting need a complete form first, voiding needs a confirmation instead.
 */
import { ref } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { rejectionForm } from '../links'
import type { RejectionDocument } from '../records'
import { outsourcing } from '../service'
import { rejectionBody, rejectionFault } from './rejection'

/** A rejection as it is filled in, handed in or given up. Only the service knows in which state it takes what. */
export function useRejection() {
  const { query, leaveWith } = usePage(rejectionForm)
  const { id } = query

  const {
    stored,
    draft: form,
    isStored,
    wasKept,
  } = useDraft<RejectionDocument, RejectionDocument>(
    async () => {
      const { data } = await outsourcing.getRejection({ id })
      // Without its head there is no rejection to show. Missing lines become an empty list, since
      // the form and the check go through them.
      return data?.outsourceRejection && { ...data, rejectionDetailList: data.rejectionDetailList ?? [] }
    },
    found => found,
    { start: { outsourceRejection: { id }, rejectionDetailList: [] } },
  )
  // Read from what is stored and not from the draft, so that it changes when the rejection is
  // loaded again.
  const status = () => String(stored.data?.outsourceRejection.rejectionStatus)

  const headFolded = ref(false)
  const linesFolded = ref(false)
  function isComplete() {
    const fault = rejectionFault(form)
    if (!fault) return true
    refuse(fault.text, { duration: 3000 })
    const isFolded = fault.line ? linesFolded : headFolded
    // The part is unfolded before the line is looked for, as a folded one could not be shown.
    isFolded.value = false
    void showLine(String(fault.line?.id))
    return false
  }

  /** After a failure the rejection shows as it is now: it may have worked all the same. */
  async function send(call: () => Promise<unknown>, tookEffect: () => boolean, thanks: string) {
    await sendAndLook(call, async () => (await stored.again()) && tookEffect())
    wasKept()
    await leaveWith(thanks)
  }
  const { run, busy } = useSubmit(
    async (way: 'save' | 'submit' | 'nullify') => {
      // Taken before the call: `stored` may be loaded again by the time `hasMoved` compares. A
      // submitted or voided rejection has another status than before, while a saved one may keep
      // its status and is compared by its content.
      const before = status()
      const hasMoved = () => status() !== before
      if (way === 'nullify') {
        if (!(await askUser('作废后将无法恢复，确定作废吗？'))) return
        return send(() => outsourcing.voidRejection({ id: form.outsourceRejection.id }), hasMoved, '作废成功！')
      }
      if (!isComplete()) return
      const body = rejectionBody(form, way === 'submit')
      const store = () => outsourcing.saveRejection(body)
      await (way === 'submit' ? send(store, hasMoved, '提交成功！') : send(store, isStored, '保存成功！'))
    },
    [stored],
  )

  return { stored, form, headFolded, linesFolded, run, busy }
}
