import { ref } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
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
import { levelSums, saveBody, submitBody, submitSlotBody, totalsOf, type DefectLine, type Totals } from './totals'

interface StoredResult {
  task: InspectionTask
  slot?: TimeSlot
}

/** Form for the result of a task, or of one of its time slots, that is entered as totals. */
export function useTotals(edition: QualityEdition) {
  const { query, openPage, toastAndGoBack } = usePage(simpleFill)
  const { type, id } = query
  const taskSubId = type === 'ipqc' ? query.taskSubId : undefined

  async function load(): Promise<StoredResult | null | undefined> {
    if (!taskSubId) {
      const task = await findTask(id)
      return task && { task }
    }
    const { data } = await quality.getSlot({ taskCheckoutId: id, taskSubId })
    if (!data?.taskCheckoutSubVO) return null
    // The number of decimal places may only be sent with the task.
    const unitMeasure = edition.quantityPlaces && (data.unitMeasure ?? (await findTask(id))?.unitMeasure)
    return { task: { ...withoutSlots(data), unitMeasure }, slot: data.taskCheckoutSubVO }
  }

  const {
    stored,
    entry: totals,
    isEditable,
    isUnsaved,
    markSaved,
    send: sendResult,
  } = useResultForm<StoredResult, Totals>({
    ask: load,
    taskOf: ({ task }) => task,
    entryOf: ({ task, slot }, hasDefaults) => totalsOf(task, slot, hasDefaults, edition),
    isToFill: query.isEdit !== 'false',
    keyOf: ({ defectCode }: Partial<DefectLine>) => defectCode,
  })

  /** Whether the result was saved on this page. It is not saved again if only the submission has failed. */
  const hasSaved = ref(false)
  const isSaved = () => hasSaved.value && !isUnsaved()
  async function save() {
    const reply = await sendResult(() => quality.saveTotals(saveBody(totals, id, taskSubId)))
    markSaved()
    hasSaved.value = true
    return reply
  }

  /** Fault that kept the form from being sent. As long as it is set, all faults are shown at their fields. */
  const fault = ref<string>()
  function handIn() {
    if (!taskSubId) return handInTask(id, () => quality.submitTotals(submitBody(totals, id)))
    const slotBody = submitSlotBody(totals, id, taskSubId)
    // The slot was just saved with the same values, so only a change of its status shows whether it was submitted.
    const savedSlot = { ...stored.data!.slot, ...slotBody, fillRemark: totals.fillRemark }
    return handInSlot(id, savedSlot, savedSlot, () => quality.submitSlotTotals(slotBody))
  }

  const { run: send, busy } = useSubmit(
    async (shouldSubmit: boolean) => {
      // Waits for uploads that are still running, since the files are sent too.
      if (!(await waitForLookups())) return
      fault.value = totalsFault(totals)
      if (fault.value) return showError(fault.value, { duration: 2500 })
      const { task, slot } = stored.data!
      const question = `有不合格数量，结果仍为OK，是否${shouldSubmit ? '提交' : '保存'}？`
      if (isStillGood(totalsOf(task, slot, false), totals) && !(await askUser(question))) return
      if (!shouldSubmit) return toastAndGoBack((await save()).msg || '填报成功')
      if (!isSaved()) await save()
      if (taskSubId || isOn(stored.data!.task.isAudit)) {
        const reply = await sendResult(handIn)
        return toastAndGoBack(reply?.msg || '提交成功')
      }
      await sendResult(() => quality.submitBeforeCheck({ taskCheckoutId: id }))
      // Without defect lines, the next page reads the numbers from the task, which was just saved.
      const defectLevelCount = totals.defects.length ? levelSums(totals.defects) : undefined
      return openPage(approvalLaunch, { type, id, defectLevelCount })
    },
    [stored],
  )

  return { type, stored, totals, isEditable, fault, isSaved, send, busy }
}
