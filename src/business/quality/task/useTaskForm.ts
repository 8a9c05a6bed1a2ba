import { computed } from 'vue'
import { useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { QualityEdition, WayToHandIn } from '../edition'
import type { SampledKind } from '../kinds'
import { approvalLaunch, checkItems, fromForm, taskForm } from '../links'
import type { InspectionTask } from '../records'
import { isOn } from '../resultEntry'
import { findTask, quality } from '../service'
import { sentTask, taskEntry } from '../taskEntry'
import { useResultForm } from '../useResultForm'

/** A task whose samples were inspected, and what the inspector says of the whole. */
export function useTaskForm(kind: SampledKind, { waysToHandIn }: QualityEdition) {
  const { query, openPage, leaveWith } = usePage(taskForm)
  const { id } = query

  const {
    stored: task,
    entry,
    isEditable,
    send,
    wasKept,
  } = useResultForm<InspectionTask>({
    ask: () => findTask(id),
    taskOf: itself => itself,
    entryOf: taskEntry,
    isToFill: query.isEdit === 'true',
  })

  async function keep() {
    const reply = await send(() => quality.saveTask(sentTask(task.data!, entry, '0')))
    wasKept()
    return reply
  }

  const book = useBooking()
  async function handIn() {
    const reply = await send(() => book(() => quality.submitTask(sentTask(task.data!, entry, ''))))
    if (reply) await leaveWith(reply.msg || '提交成功')
  }
  async function askForApproval() {
    await keep()
    await send(() => quality.submitBeforeCheck({ taskCheckoutId: id }))
    await openPage(fromForm(approvalLaunch), { type: kind, id, fromType: 1 })
  }

  // A photo that is still on its way belongs to what is sent.
  const { run: save, busy: saves } = useSubmit(async () => {
    if (await settled()) await leaveWith((await keep()).msg || '保存成功')
  }, [task])
  const { run: submit, busy: submits } = useSubmit(
    async ({ asksForApproval }: WayToHandIn) => {
      if (await settled()) await (asksForApproval ? askForApproval() : handIn())
    },
    [task],
  )

  const needsApproval = computed(() => !isOn(task.data?.isAudit))
  return {
    task,
    entry,
    isEditable,
    ways: computed(() =>
      waysToHandIn(needsApproval.value).map(way => ({ ...way, isUsual: way.asksForApproval === needsApproval.value })),
    ),
    openItems: () => openPage(fromForm(checkItems), { taskCheckoutId: id, isEdit: String(isEditable.value) }),
    save,
    submit,
    busy: computed(() => saves.value || submits.value),
  }
}
