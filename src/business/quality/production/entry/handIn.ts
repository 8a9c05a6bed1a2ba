import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import type { Rule } from '@/utils/rules'
import { askToSubmitPatrol } from '../../entry/askToSubmitPatrol'
import type { EntryStep } from '../../entry/steps'
import { handInSlot, handInTask } from '../../handingIn'
import type { InspectionKind } from '../../kinds'
import { approvalLaunch, fromForm } from '../../links'
import { findSlot, slotResultBody, slotEntry } from '../../patrol/slots'
import type { InspectionTask, TimeSlot } from '../../records'
import { isOn, type ProposedResult } from '../../resultEntry'
import { findTask, quality } from '../../service'
import { withItemsResult, taskBody, taskEntry, type TaskEntry } from '../../taskEntry'

export const handInRules: Rule<TaskEntry>[] = [
  [({ checkoutResult }) => !checkoutResult, '检验结果不能为空'],
  [({ checkoutResult, processSchemeId }) => checkoutResult === '2' && !processSchemeId, '请选择处理结果'],
]

/** Overall result of the items. Empty if some are not inspected yet. */
export function resultOfSteps(steps: EntryStep[]): ProposedResult {
  if (steps.some(({ result }) => result === '2')) return '2'
  return steps.every(({ isDone }) => isDone) ? '1' : ''
}

export const isInspected = ({ subCheckoutResult }: TimeSlot) => ['1', '2'].includes(String(subCheckoutResult))

/**
 * Submits without a form: a task or time slot whose items are all OK, or a patrol whose time slots already have their results.
 */
export function useHandIn(kind: InspectionKind, id: string) {
  const { ask, goBack, toastAndGoBack } = usePage()

  /**
   * Submits a task, or a whole patrol without changes. `no` and `yes`: the values that the service expects for the template flag.
   */
  async function submitTask([no, yes]: readonly ['', '1'] | readonly [0, 1] = [0, 1]) {
    const task = await findTask(id)
    if (!task) return
    const entry = kind !== 'ipqc' && taskEntry(withItemsResult(task, '1'), true)
    if (isOn(task.isAudit)) {
      const body = entry ? taskBody(task, entry, '') : { ...task, taskCheckoutId: id }
      const isSyncTemplate = isOn(task.isSyncTemplate) ? yes : no
      const reply = await handInTask(id, () => quality.submitTask({ ...body, isSyncTemplate }))
      return toastAndGoBack(reply?.msg || '提交成功')
    }
    if (entry) await quality.saveTask(taskBody(task, entry, '0'))
    await quality.submitBeforeCheck({ taskCheckoutId: id })
    await ask(fromForm(approvalLaunch), { type: kind, id, ...(entry && { fromType: 1 as const }) })
  }

  /** Continues after a time slot was submitted: after the last one, the user can submit the whole patrol. */
  async function onSlotSubmitted(message: string) {
    try {
      const task = await findTask(id)
      if (!task?.taskCheckoutSubArr?.every(isInspected)) return await toastAndGoBack(message)
      if (await askToSubmitPatrol()) await submitTask()
    } catch (error) {
      ignoreReportedError(error)
    }
    // The time slot is submitted in any case, and the patrol can be submitted later.
    return goBack()
  }

  /** Submits a time slot whose items are all OK. The template flag is taken from `patrol`, since time slots have none. */
  async function submitSlot(taskSubId: string, patrol: InspectionTask) {
    const slot = (await findSlot(id, taskSubId))?.slot
    if (!slot) return
    const record = { task: patrol, slot }
    const body = slotResultBody(record, slotEntry(record, true, '1'))
    const reply = await handInSlot(id, body, slot, () => quality.submitSlot(body))
    await onSlotSubmitted(reply?.msg || '提交成功')
  }

  return { submitTask, submitSlot, onSlotSubmitted }
}
