import { computed } from 'vue'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import type { GivenTo } from '@/kit/pages/link'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { firstFailure, type Rule } from '@/utils/rules'
import { agreesToPass } from '../agreesToPass'
import { badWhenChosen } from '../badWhenChosen'
import type { QualityEdition, WayToHandIn } from '../edition'
import { handInTask } from '../handingIn'
import type { SampledKind } from '../kinds'
import { approvalLaunch, checkItems, fromForm, taskForm } from '../links'
import type { InspectionTask } from '../records'
import { isOn, type UsualResult } from '../resultEntry'
import { findTask, quality } from '../service'
import { badItems, judgedAnew, resultOfItems, sentTask, taskEntry, type TaskEntry } from '../taskEntry'
import { useResultForm } from '../useResultForm'

export interface HandingIn {
  /** What the samples say, where they were just inspected. */
  usualResult?: UsualResult
  rules?: Rule<TaskEntry>[]
  /** What else is sent. */
  more?: () => object
  /** Goes on once it is handed in. */
  done?: (message: string) => Promise<unknown>
  /** Leaves the form, where it is only a panel on a page. */
  close?: () => unknown
}

/** A task whose samples were inspected, and what the inspector says of the whole. `given`: where the page is not that of its form. */
export function useTaskForm(
  kind: SampledKind,
  { waysToHandIn }: Pick<QualityEdition, 'waysToHandIn'>,
  given?: GivenTo<typeof taskForm>,
  { usualResult, rules = [], more, close, done }: HandingIn = {},
) {
  const { query, openPage, leaveWith } = usePage(taskForm)
  const { id, isEdit } = given ?? query

  let isKept = false
  const {
    stored: task,
    entry,
    isEditable,
    leave,
    send,
    wasKept,
  } = useResultForm<InspectionTask>({
    ask: () => findTask(id),
    taskOf: itself => itself,
    entryOf: (itself, proposes) =>
      usualResult === undefined
        ? taskEntry(itself, proposes, resultOfItems(itself))
        : taskEntry(isKept ? itself : judgedAnew(itself, usualResult), proposes, usualResult),
    isToFill: isEdit === 'true',
    close,
  })

  const known = badWhenChosen(
    task,
    () => entry.checkoutResult,
    () => badItems(task.data!),
  )

  async function keep() {
    const reply = await send(() => quality.saveTask({ ...sentTask(task.data!, entry, '0'), ...more?.() }))
    wasKept()
    isKept = true
    return reply
  }

  async function handIn() {
    const sent = { ...sentTask(task.data!, entry, ''), ...more?.() }
    const reply = await send(() => handInTask(id, () => quality.submitTask(sent)))
    wasKept()
    await (done ?? leaveWith)(reply?.msg || '提交成功')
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
      if (!(await settled())) return
      const fault = firstFailure(rules, entry)
      if (fault) return refuse(fault)
      if (!(await agreesToPass(entry.checkoutResult, task.data!, known()))) return
      await (asksForApproval ? askForApproval() : handIn())
    },
    [task],
  )

  const needsApproval = computed(() => !isOn(task.data?.isAudit))
  return {
    task,
    entry,
    isEditable,
    leave,
    ways: computed(() =>
      waysToHandIn(needsApproval.value).map(way => ({ ...way, isUsual: way.asksForApproval === needsApproval.value })),
    ),
    openItems: () => openPage(fromForm(checkItems), { taskCheckoutId: id, isEdit: String(isEditable.value) }),
    save,
    submit,
    busy: computed(() => saves.value || submits.value),
  }
}
