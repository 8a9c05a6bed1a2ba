import { ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { QualityEdition } from '../edition'
import { handInSlot, handInTask } from '../handingIn'
import { approvalLaunch, simpleFill } from '../links'
import { withoutSlots } from '../patrol/slots'
import type { InspectionTask, TimeSlot } from '../records'
import { isOn } from '../resultEntry'
import { findTask, quality } from '../service'
import { useResultForm } from '../useResultForm'
import { isStillGood, totalsFault } from './rules'
import { levelSums, savedBody, submittedBody, submittedSlotBody, totalsOf, type DefectLine, type Totals } from './totals'

interface Stored {
  task: InspectionTask
  slot?: TimeSlot
}

/** The result of a task, or of one of its time slots, that is entered as totals. */
export function useTotals(edition: QualityEdition) {
  const { query, openPage, leaveWith } = usePage(simpleFill)
  const { type, id } = query
  const taskSubId = type === 'ipqc' ? query.taskSubId : undefined

  async function load(): Promise<Stored | null | undefined> {
    if (!taskSubId) {
      const task = await findTask(id)
      return task && { task }
    }
    const { data } = await quality.getSlot({ taskCheckoutId: id, taskSubId })
    if (!data?.taskCheckoutSubVO) return null
    // The slot may leave out what only its task says.
    const unitMeasure = edition.quantityPlaces && (data.unitMeasure ?? (await findTask(id))?.unitMeasure)
    return { task: { ...withoutSlots(data), unitMeasure }, slot: data.taskCheckoutSubVO }
  }

  const {
    stored,
    entry: totals,
    isEditable,
    isUnsaved,
    wasKept,
    send: sendResult,
  } = useResultForm<Stored, Totals>({
    ask: load,
    taskOf: ({ task }) => task,
    entryOf: ({ task, slot }, proposes) => totalsOf(task, slot, proposes, edition),
    isToFill: query.isEdit !== 'false',
    keyOf: ({ defectCode }: Partial<DefectLine>) => defectCode,
  })

  /** Saved here: it is not sent again when only the submission failed. */
  const wasSaved = ref(false)
  const isKept = () => wasSaved.value && !isUnsaved()
  async function save() {
    const reply = await sendResult(() => quality.saveTotals(savedBody(totals, id, taskSubId)))
    wasKept()
    wasSaved.value = true
    return reply
  }

  /** Why it was not sent. Then all that is wrong shows at the fields. */
  const fault = ref<string>()
  function handIn() {
    if (!taskSubId) return handInTask(id, () => quality.submitTotals(submittedBody(totals, id)))
    const sent = submittedSlotBody(totals, id, taskSubId)
    // Saved just before, it says all this already.
    const saved = { ...stored.data!.slot, ...sent, fillRemark: totals.fillRemark }
    return handInSlot(id, saved, saved, () => quality.submitSlotTotals(sent))
  }

  const { run: send, busy } = useSubmit(
    async (submits: boolean) => {
      // A photo that is still on its way belongs to what is sent.
      if (!(await settled())) return
      fault.value = totalsFault(totals)
      if (fault.value) return refuse(fault.value, { duration: 2500 })
      const { task, slot } = stored.data!
      const question = `有不合格数量，结果仍为OK，是否${submits ? '提交' : '保存'}？`
      if (isStillGood(totalsOf(task, slot, false), totals) && !(await askUser(question))) return
      if (!submits) return leaveWith((await save()).msg || '填报成功')
      if (!isKept()) await save()
      if (taskSubId || isOn(stored.data!.task.isAudit)) {
        const reply = await sendResult(handIn)
        return leaveWith(reply?.msg || '提交成功')
      }
      await sendResult(() => quality.submitBeforeCheck({ taskCheckoutId: id }))
      // Without lines the task says what was counted, since it was just saved.
      const defectLevelCount = totals.defects.length ? levelSums(totals.defects) : undefined
      return openPage(approvalLaunch, { type, id, defectLevelCount })
    },
    [stored],
  )

  return { type, stored, totals, isEditable, fault, isKept, send, busy }
}
