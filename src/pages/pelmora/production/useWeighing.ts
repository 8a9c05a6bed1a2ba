import { reactive, ref } from 'vue'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { confirmLoss, useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { loadOrReload } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { firstFailure } from '@/utils/rules'
import { weighing, type Operation, type OperationDetail } from './service'
import { newReport, reportRules, weighingReport } from './weighing'

const lostText = '离开此页面将不记录信息'

/** Form for a new report on an operation, with the current progress. */
export function useWeighing(operation: Operation, registerOnShow: (handler: () => unknown) => unknown) {
  const { goBack } = usePage()
  const draft = reactive(newReport({}))
  const { isTouched, markUnchanged } = trackChanges(() => draft)
  const stored = useProposals<OperationDetail>(async () => (await weighing.getDetail(operation)).data, {
    isTouched,
    applyProposal(detail) {
      Object.assign(draft, newReport(detail))
      markUnchanged()
    },
    // New initial values do not change the barrel that the user has entered.
    updateLimits: () => {},
    registerOnShow,
  })
  useUnsaved(isTouched, undefined, `当前报工未保存，确认返回？\n${lostText}`)

  const { orderCode, processCode, opCode } = operation
  const subject = [orderCode, processCode, opCode, '报工'].join(' ')
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await waitForLookups(() => draft))) return
    const fault = firstFailure(reportRules, draft)
    if (fault) return showError(fault, { icon: 'fail', duration: 2000 })
    try {
      if (!(await book(() => weighing.report(weighingReport(draft, operation)), subject))) return
    } catch (error) {
      // The answer may have been lost: the reloaded progress shows whether the report was booked.
      void stored.reload()
      throw error
    }
    // The form is reset, so that another tap cannot book the same barrel again.
    markUnchanged()
    const nextReport = stored.reload().then(isReloaded => isReloaded || stored.ask())
    if (await askUser('报工成功！是否继续报工？')) await nextReport
    else await goBack()
  }, [stored])

  return {
    stored,
    draft,
    busy,
    submit,
    /** Whether the panel for a sample is open. */
    isCalibrating: ref(false),
    begin: () => stored.ask(),
    renew: () => loadOrReload(stored),
    /** Asks before unsaved input is dropped. Returns whether the user may leave the form. */
    async mayLeave() {
      if (!(await confirmLoss(isTouched, `当前报工未保存，确认是否离开？\n${lostText}`))) return false
      markUnchanged()
      return true
    },
  }
}
export type Weighing = ReturnType<typeof useWeighing>
