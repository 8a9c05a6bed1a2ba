/*
 * Loads a rejection into a draft and saves, submits or voids it. `run` takes the action, checks
 * the draft unless it is to be voided, and passes the call to `send`, which verifies the effect,
 * marks the draft as saved and leaves the page. Whether a call took effect is judged by the stored
 * rejection after a reload: by its status for submitting and voiding, by its content for saving.
 */
import { ref } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { rejectionForm } from '../links'
import type { RejectionDocument } from '../records'
import { outsourcing } from '../service'
import { rejectionBody, rejectionFault } from './rejection'

/** Form of a rejection, to save, submit or void. The service decides which of these its state allows. */
export function useRejection() {
  const { query, toastAndGoBack } = usePage(rejectionForm)
  const { id } = query

  const {
    stored,
    draft: form,
    isStored,
    markSaved,
  } = useDraft<RejectionDocument, RejectionDocument>(
    async () => {
      const { data } = await outsourcing.getRejection({ id })
      // Without a head there is no rejection to show. A missing list becomes empty, since the
      // checks and the body go through the lines.
      return data?.outsourceRejection && { ...data, rejectionDetailList: data.rejectionDetailList ?? [] }
    },
    rejection => rejection,
    { start: { outsourceRejection: { id }, rejectionDetailList: [] } },
  )
  // Status as last loaded, not as in the form. As text, 2 and '2' are the same, so a change of
  // type is not taken for a change of status.
  const status = () => String(stored.data?.outsourceRejection.rejectionStatus)

  const headFolded = ref(false)
  const linesFolded = ref(false)
  function isComplete() {
    const fault = rejectionFault(form)
    if (!fault) return true
    showError(fault.text, { duration: 3000 })
    // A fault without a line belongs to the head. The section is expanded before the line is
    // shown, since it may be collapsed.
    const isFolded = fault.line ? linesFolded : headFolded
    isFolded.value = false
    void showLine(String(fault.line?.id))
    return false
  }

  /** Sends the rejection. After a failure it is reloaded, since the call may have taken effect. */
  async function send(call: () => Promise<unknown>, tookEffect: () => boolean, successText: string) {
    // If the reload fails, `tookEffect` is not asked, because it would judge by old data. An error
    // thrown here skips the steps below, so the user stays on the form with the draft.
    await sendAndVerify(call, async () => (await stored.reload()) && tookEffect())
    markSaved()
    await toastAndGoBack(successText)
  }
  const { run, busy } = useSubmit(
    async (action: 'save' | 'submit' | 'nullify') => {
      // Has to be read before the call: the reload replaces `stored.data`, and the old status
      // would be lost.
      const previousStatus = status()
      const hasNewStatus = () => status() !== previousStatus
      if (action === 'nullify') {
        // Voiding skips the check for completeness, so a rejection with empty quantities can be
        // voided as well.
        if (!(await askUser('作废后将无法恢复，确定作废吗？'))) return
        return send(() => outsourcing.voidRejection({ id: form.outsourceRejection.id }), hasNewStatus, '作废成功！')
      }
      if (!isComplete()) return
      const body = rejectionBody(form, action === 'submit')
      const store = () => outsourcing.saveRejection(body)
      // Saving may leave the status as it was, so here the stored content is compared with the
      // draft instead.
      await (action === 'submit' ? send(store, hasNewStatus, '提交成功！') : send(store, isStored, '保存成功！'))
    },
    [stored],
  )

  return { stored, form, headFolded, linesFolded, run, busy }
}
