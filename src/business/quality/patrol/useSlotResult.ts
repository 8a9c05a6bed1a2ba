/*
 * Runs the form for the result of one time slot, from loading to submitting. The loaded slot and
 * its task stay as the stored record beside the editable entry, and the request body is built from
 * both. A page that embeds the form passes the slot itself, and may add rules, fields and its own
 * next step.
 */
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import type { LinkFields } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { firstFailure, type Rule } from '@/utils/rules'
import { confirmPass } from '../confirmPass'
import { acknowledgedDefects } from '../acknowledgedDefects'
import { handInSlot } from '../handingIn'
import { fromForm, slotItems } from '../links'
import { quality } from '../service'
import type { SubmitSettings } from '../task/useTaskForm'
import { badItems, type TaskEntry } from '../taskEntry'
import { useResultForm } from '../useResultForm'
import { findSlot, slotResultBody, slotEntry, slotResult, type SlotRecord } from './slots'

const resultRequired: Rule<TaskEntry> = [({ checkoutResult }) => !checkoutResult, '检验结果不能为空']

/** Form for the result of one time slot of a patrol. `linkFields`: the slot, if the page is not its result page. */
export function useSlotResult(
  linkFields?: LinkFields<typeof slotResult>,
  { proposedResult, rules = [], extraFields, close, onSubmitted }: SubmitSettings = {},
) {
  const { query, openPage, toastAndGoBack } = usePage(slotResult)
  const { id, taskSubId, isEdit } = linkFields ?? query

  const {
    stored: record,
    entry,
    isEditable,
    leave,
    send,
    markSaved,
  } = useResultForm<SlotRecord>({
    ask: () => findSlot(id, taskSubId),
    taskOf: ({ task }) => task,
    entryOf: (slot, hasDefaults) => slotEntry(slot, hasDefaults, proposedResult),
    isToFill: isEdit === 'true',
    close,
  })

  // The result and the items are passed as functions, since the record is not loaded yet at this
  // point.
  const acknowledgedItems = acknowledgedDefects(
    record,
    () => entry.checkoutResult,
    () => badItems(record.data!.task),
  )

  const { run: submit, busy } = useSubmit(async () => {
    // Waits for uploads that are still running, since the files are sent too.
    if (!(await waitForLookups())) return
    // The missing result is reported before the rules of the embedding page.
    const fault = firstFailure([resultRequired, ...rules], entry)
    if (fault) return showError(fault)
    if (!(await confirmPass(entry.checkoutResult, record.data!.task, acknowledgedItems()))) return
    const { slot } = record.data!
    const body = { ...slotResultBody(record.data!, entry), ...extraFields?.() }
    const reply = await send(() => handInSlot(id, body, slot, () => quality.submitSlot(body)))
    // Not reached if sending throws, so the input still counts as unsaved then.
    markSaved()
    await (onSubmitted ?? toastAndGoBack)(reply?.msg || '提交成功')
  }, [record])

  return {
    record,
    entry,
    isEditable,
    // The flag follows what the form allows, not the link, so a slot that is only read opens its
    // items read-only.
    openItems: () => openPage(fromForm(slotItems), { taskId: id, taskSubId, isEdit: isEditable.value ? 'Y' : 'N' }),
    submit,
    leave,
    busy,
  }
}
