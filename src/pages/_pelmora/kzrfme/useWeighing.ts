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
import { newReport, refusals, weighingReport } from './weighing'

const lostText = '离开此页面将不记录信息'

/** A new report of an operation, with how far that is. */
export function useWeighing(operation: Operation, whenShown: (handler: () => unknown) => unknown) {
  const { goBack } = usePage()
  const draft = reactive(newReport({}))
  const { isTouched, rest } = touchOf(() => draft)
  const stored = useProposals<OperationDetail>(async () => (await weighing.getDetail(operation)).data, {
    isTouched,
    begin(found) {
      Object.assign(draft, newReport(found))
      rest()
    },
    // What is said of the barrel on the scales stays as it is.
    limit: () => {},
    whenShown,
  })
  useUnsaved(isTouched, undefined, `当前报工未保存，确认返回？\n${lostText}`)

  const { orderCode, processCode, opCode } = operation
  const subject = [orderCode, processCode, opCode, '报工'].join(' ')
  const book = useBooking()
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await settled(() => draft))) return
    const fault = firstFailure(refusals, draft)
    if (fault) return refuse(fault, { icon: 'fail', duration: 2000 })
    try {
      if (!(await book(() => weighing.report(weighingReport(draft, operation)), subject))) return
    } catch (error) {
      // Its answer may have been lost: what was reported so far tells whether it was booked.
      void stored.again()
      throw error
    }
    // What is booked must not stand there for another tap. The next barrel is entered at the same place.
    rest()
    const begun = stored.again().then(came => came || stored.ask())
    if (await askUser('报工成功！是否继续报工？')) await begun
    else await goBack()
  }, [stored])

  return {
    stored,
    draft,
    busy,
    submit,
    /** A sample is being weighed. */
    isCalibrating: ref(false),
    begin: () => stored.ask(),
    renew: () => renew(stored),
    /** Whether the user may turn to something else: what he has typed is lost then. */
    async mayLeave() {
      if (!(await mayLose(isTouched, `当前报工未保存，确认是否离开？\n${lostText}`))) return false
      rest()
      return true
    },
  }
}
export type Weighing = ReturnType<typeof useWeighing>
