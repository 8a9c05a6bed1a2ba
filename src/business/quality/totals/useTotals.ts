import { computed, ref } from 'vue'
import { useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { QualityEdition } from '../edition'
import { approvalLaunch, simpleFill } from '../links'
import type { InspectionTask, TimeSlot } from '../records'
import { isOn } from '../resultEntry'
import { findTask, quality } from '../service'
import { totalsFault } from './rules'
import { levelSums, savedBody, submittedBody, submittedSlotBody, totalsOf, type Totals } from './totals'

interface Stored {
  task: InspectionTask
  slot?: TimeSlot
  totals: Totals
}

/** The result of a task, or of one of its time slots, that is entered as totals. */
export function useTotals(edition: QualityEdition) {
  const { query, openPage, leaveWith } = usePage(simpleFill)
  const { type, id } = query
  const taskSubId = type === 'ipqc' ? query.taskSubId : undefined
  const isEditable = query.isEdit !== 'false'

  async function load(): Promise<Omit<Stored, 'totals'> | null | undefined> {
    if (!taskSubId) {
      const task = await findTask(id)
      return task && { task }
    }
    const { data } = await quality.getSlot({ taskCheckoutId: id, taskSubId })
    if (!data?.taskCheckoutSubVO) return null
    // The slot may leave out what only its task says.
    const unitMeasure = edition.quantityPlaces && (data.unitMeasure ?? (await findTask(id))?.unitMeasure)
    return { task: { ...data, unitMeasure }, slot: data.taskCheckoutSubVO }
  }

  const stored = useReply<Stored | null>(
    async () => {
      const found = await load()
      return found && { ...found, totals: totalsOf(found.task, found.slot, isEditable, edition) }
    },
    null,
    () => (known.value = JSON.stringify(body())),
  )
  void stored.ask()
  /** Only there once the record has come. */
  const totals = computed(() => stored.data!.totals)

  const body = () => savedBody(totals.value, id, taskSubId)
  /** What the service has of it. */
  const known = ref('')
  const isUnsaved = () => !!stored.data && known.value !== JSON.stringify(body())
  useUnsaved(() => isEditable && isUnsaved())

  /** Saved here: it is not sent again when only the submission failed. */
  const wasSaved = ref(false)
  const isKept = computed(() => wasSaved.value && !isUnsaved())
  async function save() {
    const sent = body()
    const reply = await quality.saveTotals(sent)
    known.value = JSON.stringify(sent)
    wasSaved.value = true
    return reply
  }

  /** Why it was not sent. Then all that is wrong shows at the fields. */
  const fault = ref<string>()
  const book = useBooking()
  function handIn() {
    if (taskSubId) return quality.submitSlotTotals(submittedSlotBody(totals.value, id, taskSubId))
    return quality.submitTotals(submittedBody(totals.value, id))
  }

  const { run: send, busy } = useSubmit(
    async (submits: boolean) => {
      // A photo that is still on its way belongs to what is sent.
      if (!(await settled())) return
      fault.value = totalsFault(totals.value)
      if (fault.value) return refuse(fault.value, { duration: 2500 })
      if (!submits) return leaveWith((await save()).msg || '填报成功')
      if (!isKept.value) await save()
      if (taskSubId || isOn(stored.data!.task.isAudit)) {
        const reply = await book(handIn)
        return reply && leaveWith(reply.msg || '提交成功')
      }
      await quality.submitBeforeCheck({ taskCheckoutId: id })
      return openPage(approvalLaunch, { type, id, defectLevelCount: levelSums(totals.value.defects) })
    },
    [stored],
  )

  return { type, stored, totals, isEditable, fault, isKept, send, busy }
}
