/*
 * Loads a sampled task into a result form, which can then be saved or submitted. Both wait for
 * running uploads first. A submission also has to pass the rules and a confirmation, and is then
 * either handed in directly or saved and taken to the approval page. `isSaved` links saving to
 * later loads, which must not replace a saved result with the proposed one.
 */
import { computed } from 'vue'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import type { LinkFields } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { firstFailure, type Rule } from '@/utils/rules'
import { confirmPass } from '../confirmPass'
import { acknowledgedDefects } from '../acknowledgedDefects'
import type { QualityEdition, SubmitOption } from '../edition'
import { handInTask } from '../handingIn'
import type { SampledKind } from '../kinds'
import { approvalLaunch, checkItems, fromForm, taskForm } from '../links'
import type { InspectionTask } from '../records'
import { isOn, type ProposedResult } from '../resultEntry'
import { findTask, quality } from '../service'
import { badItems, withItemsResult, resultOfItems, taskBody, taskEntry, type TaskEntry } from '../taskEntry'
import { useResultForm } from '../useResultForm'

export interface SubmitSettings {
  /** Result of the samples, if they were just inspected. */
  proposedResult?: ProposedResult
  /**
   * Checked when submitting but not when saving, so an unfinished entry can be saved.
   */
  rules?: Rule<TaskEntry>[]
  /** Returns further fields for the request body. */
  extraFields?: () => object
  /** Called after the submission. Default: shows the message and leaves the page. */
  onSubmitted?: (message: string) => Promise<unknown>
  /** Closes the form, if it is a panel on a page. */
  close?: () => unknown
}

/** Form for the result of a task that is inspected by samples. `linkFields`: the task, if the page is not its form. */
export function useTaskForm(
  kind: SampledKind,
  { submitOptionsFor }: Pick<QualityEdition, 'submitOptionsFor'>,
  linkFields?: LinkFields<typeof taskForm>,
  { proposedResult, rules = [], extraFields, close, onSubmitted }: SubmitSettings = {},
) {
  const { query, openPage, toastAndGoBack } = usePage(taskForm)
  // `linkFields` replaces the page's query as a whole; the two are not merged.
  const { id, isEdit } = linkFields ?? query

  // With a proposed "2" and a stored "1", the form starts with "2" and no processing scheme. If
  // the user then saves "1" on purpose, a reload has to keep it, so `withItemsResult` is skipped
  // from then on.
  let isSaved = false
  const {
    stored: task,
    entry,
    isEditable,
    leave,
    send,
    markSaved,
  } = useResultForm<InspectionTask>({
    ask: () => findTask(id),
    taskOf: loadedTask => loadedTask,
    entryOf: (loadedTask, hasDefaults) =>
      proposedResult === undefined
        ? taskEntry(loadedTask, hasDefaults, resultOfItems(loadedTask))
        : taskEntry(isSaved ? loadedTask : withItemsResult(loadedTask, proposedResult), hasDefaults, proposedResult),
    isToFill: isEdit === 'true',
    close,
  })

  const acknowledgedItems = acknowledgedDefects(
    task,
    () => entry.checkoutResult,
    () => badItems(task.data!),
  )

  async function saveResult() {
    const reply = await send(() => quality.saveTask({ ...taskBody(task.data!, entry, '0'), ...extraFields?.() }))
    markSaved()
    isSaved = true
    return reply
  }

  // `extraFields` is spread last, so it wins over form data of the same name.
  async function handIn() {
    const body = { ...taskBody(task.data!, entry, ''), ...extraFields?.() }
    const reply = await send(() => handInTask(id, () => quality.submitTask(body)))
    markSaved()
    await (onSubmitted ?? toastAndGoBack)(reply?.msg || '提交成功')
  }
  // The approval page gets the id and kind but no form data, so the result is saved first. If an
  // earlier step throws, the page is not opened.
  async function askForApproval() {
    await saveResult()
    await send(() => quality.submitBeforeCheck({ taskCheckoutId: id }))
    await openPage(fromForm(approvalLaunch), { type: kind, id, fromType: 1 })
  }

  // Waits for uploads that are still running, since the files are sent too.
  const { run: save, busy: isSaving } = useSubmit(async () => {
    if (await waitForLookups()) await toastAndGoBack((await saveResult()).msg || '保存成功')
  }, [task])
  const { run: submit, busy: isSubmitting } = useSubmit(
    async ({ isForApproval }: SubmitOption) => {
      // Has to come before the rules and the request body, as both read `entry` and would miss a
      // file that is still uploading.
      if (!(await waitForLookups())) return
      const fault = firstFailure(rules, entry)
      if (fault) return showError(fault)
      if (!(await confirmPass(entry.checkoutResult, task.data!, acknowledgedItems()))) return
      await (isForApproval ? askForApproval() : handIn())
    },
    [task],
  )

  // `isAudit` being on means that no approval is needed. The option that fits the task becomes the
  // primary one, and the others stay available.
  const needsApproval = computed(() => !isOn(task.data?.isAudit))
  return {
    task,
    entry,
    isEditable,
    leave,
    submitOptions: computed(() =>
      submitOptionsFor(needsApproval.value).map(option => ({
        ...option,
        isPrimary: option.isForApproval === needsApproval.value,
      })),
    ),
    openItems: () => openPage(fromForm(checkItems), { taskCheckoutId: id, isEdit: String(isEditable.value) }),
    save,
    submit,
    busy: computed(() => isSaving.value || isSubmitting.value),
  }
}
