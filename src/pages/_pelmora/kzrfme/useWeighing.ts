import { reactive, ref } from 'vue'
import { useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { mayLose, useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useProposals } from '@/kit/proposals'
import { renew } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { firstFailure } from '@/utils/rules'
import { weighing, type Operation, type OperationDetail } from './service'
import { newReport, reportRules, weighingReport } from './weighing'

const lostText = '离开此页面将不记录信息'

/** Form for a new report on an operation, with the current progress. */
export function useWeighing(operation: Operation, whenShown: (handler: () => unknown) => unknown) {
  const { goBack } = usePage()
  const draft = reactive(newReport({}))
  const { isTouched, rest } = touchOf(() => draft)
  const stored = useProposals<OperationDetail>(async () => (await weighing.getDetail(operation)).data, {
    isTouched,
    begin(detail) {
      Object.assign(draft, newReport(detail))
      rest()
    },
    // New initial values do not change the barrel that the user has entered.
    limit: () => {},
    whenShown,
  })
  useUnsaved(isTouched, undefined, `当前报工未保存，确认返回？\n${lostText}`)

  const { orderCode, processCode, opCode } = operation
  const subject = [orderCode, processCode, opCode, '报工'].join(' ')
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await settled(() => draft))) return
    const fault = firstFailure(reportRules, draft)
    if (fault) return refuse(fault, { icon: 'fail', duration: 2000 })
    try {
      if (!(await book(() => weighing.report(weighingReport(draft, operation)), subject))) return
    } catch (error) {
      // The answer may have been lost: the reloaded progress shows whether the report was booked.
      void stored.again()
      throw error
    }
    // The form is reset, so that another tap cannot book the same barrel again.
    rest()
    const nextReport = stored.again().then(isReloaded => isReloaded || stored.ask())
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
    renew: () => renew(stored),
    /** Asks before unsaved input is dropped. Returns whether the user may leave the form. */
    async mayLeave() {
      if (!(await mayLose(isTouched, `当前报工未保存，确认是否离开？\n${lostText}`))) return false
      rest()
      return true
    },
  }
}
export type Weighing = ReturnType<typeof useWeighing>
