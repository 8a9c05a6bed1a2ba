import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import type { GivenTo } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { firstFailure, type Rule } from '@/utils/rules'
import { agreesToPass } from '../agreesToPass'
import { badWhenChosen } from '../badWhenChosen'
import { handInSlot } from '../handingIn'
import { fromForm, slotItems } from '../links'
import { quality } from '../service'
import type { HandingIn } from '../task/useTaskForm'
import { badItems, type TaskEntry } from '../taskEntry'
import { useResultForm } from '../useResultForm'
import { findSlot, sentSlot, slotEntry, slotResult, type SlotRecord } from './slots'

const resultGiven: Rule<TaskEntry> = [({ checkoutResult }) => !checkoutResult, '检验结果不能为空']

/** What an inspector says of one time slot of a patrol. `given`: where the page is not that of its result. */
export function useSlotResult(
  given?: GivenTo<typeof slotResult>,
  { usualResult, rules = [], more, close, done }: HandingIn = {},
) {
  const { query, openPage, leaveWith } = usePage(slotResult)
  const { id, taskSubId, isEdit } = given ?? query

  const {
    stored: record,
    entry,
    isEditable,
    leave,
    send,
    wasKept,
  } = useResultForm<SlotRecord>({
    ask: () => findSlot(id, taskSubId),
    taskOf: ({ task }) => task,
    entryOf: (slot, proposes) => slotEntry(slot, proposes, usualResult),
    isToFill: isEdit === 'true',
    close,
  })

  const known = badWhenChosen(
    record,
    () => entry.checkoutResult,
    () => badItems(record.data!.task),
  )

  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const fault = firstFailure([resultGiven, ...rules], entry)
    if (fault) return refuse(fault)
    if (!(await agreesToPass(entry.checkoutResult, record.data!.task, known()))) return
    const { slot } = record.data!
    const sent = { ...sentSlot(record.data!, entry), ...more?.() }
    const reply = await send(() => handInSlot(id, sent, slot, () => quality.submitSlot(sent)))
    wasKept()
    await (done ?? leaveWith)(reply?.msg || '提交成功')
  }, [record])

  return {
    record,
    entry,
    isEditable,
    openItems: () => openPage(fromForm(slotItems), { taskId: id, taskSubId, isEdit: isEditable.value ? 'Y' : 'N' }),
    submit,
    leave,
    busy,
  }
}
