import { ref, watch } from 'vue'
import { bookingOf } from '@/business/production/common/bookings'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { mayLose } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { renew } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { weighing, type Operation } from './service'
import { enter, newReport, refusals, weighingReport } from './weighing'

const lostText = '离开此页面将不记录信息'

/** A new report of an operation, with how far that is. */
export function useWeighing(operation: Operation, whenShown: (handler: () => unknown) => unknown) {
  const { goBack } = usePage()
  const { stored, draft, isUnsaved, wasKept } = useDraft(async () => (await weighing.getDetail(operation)).data, newReport, {
    question: `当前报工未保存，确认返回？\n${lostText}`,
    whenShown,
  })

  // Another weight of a piece may come anew, while what was weighed stays.
  watch(
    () => draft.standardPieceWeight,
    () => isUnsaved() && enter(draft, { operateWeight: draft.operateWeight }),
  )

  const { orderCode, processCode, opCode } = operation
  const book = bookingOf([orderCode, processCode, opCode].join(' '))
  const { run: submit, busy } = useSubmit(async () => {
    if (!(await settled(() => draft))) return
    const fault = firstFailure(refusals, draft)
    if (fault) return refuse(fault, { icon: 'fail', duration: 2000 })
    try {
      if (!(await book(() => weighing.report(weighingReport(draft, operation))))) return
    } catch (error) {
      // Its answer may have been lost: what was reported so far tells whether it was booked.
      void stored.again()
      throw error
    }
    // What is booked must not stand there for another tap. The next barrel is entered at the same place.
    wasKept()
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
      if (!(await mayLose(isUnsaved, `当前报工未保存，确认是否离开？\n${lostText}`))) return false
      wasKept()
      return true
    },
  }
}
export type Weighing = ReturnType<typeof useWeighing>
