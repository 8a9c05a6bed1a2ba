import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import type { Rule } from '@/utils/rules'
import { askToSubmitPatrol } from '../../entry/askToSubmitPatrol'
import type { EntryStep } from '../../entry/steps'
import { handInSlot, handInTask } from '../../handingIn'
import type { InspectionKind } from '../../kinds'
import { approvalLaunch, fromForm } from '../../links'
import { findSlot, sentSlot, slotEntry } from '../../patrol/slots'
import type { InspectionTask, TimeSlot } from '../../records'
import { isOn, type UsualResult } from '../../resultEntry'
import { findTask, quality } from '../../service'
import { judgedAnew, sentTask, taskEntry, type TaskEntry } from '../../taskEntry'

export const handInRules: Rule<TaskEntry>[] = [
  [({ checkoutResult }) => !checkoutResult, '检验结果不能为空'],
  [({ checkoutResult, processSchemeId }) => checkoutResult === '2' && !processSchemeId, '请选择处理结果'],
]

/** What the items say of the whole. Nothing: some are still to be inspected. */
export function resultOfSteps(steps: EntryStep[]): UsualResult {
  if (steps.some(({ result }) => result === '2')) return '2'
  return steps.every(({ isDone }) => isDone) ? '1' : ''
}

export const isInspected = ({ subCheckoutResult }: TimeSlot) => ['1', '2'].includes(String(subCheckoutResult))

/** Hands in without asking the inspector for more: a task or slot of which all is good, or a patrol whose slots were judged before. */
export function useHandIn(kind: InspectionKind, id: string) {
  const { ask, goBack, leaveWith } = usePage()

  /** A whole patrol goes back as it is. `no` and `yes`: how the service is told whether its result becomes that of the template. */
  async function submitTask([no, yes]: readonly ['', '1'] | readonly [0, 1] = [0, 1]) {
    const task = await findTask(id)
    if (!task) return
    const entry = kind !== 'ipqc' && taskEntry(judgedAnew(task, '1'), true)
    if (isOn(task.isAudit)) {
      const sent = entry ? sentTask(task, entry, '') : { ...task, taskCheckoutId: id }
      const isSyncTemplate = isOn(task.isSyncTemplate) ? yes : no
      const reply = await handInTask(id, () => quality.submitTask({ ...sent, isSyncTemplate }))
      return leaveWith(reply?.msg || '提交成功')
    }
    if (entry) await quality.saveTask(sentTask(task, entry, '0'))
    await quality.submitBeforeCheck({ taskCheckoutId: id })
    await ask(fromForm(approvalLaunch), { type: kind, id, ...(entry && { fromType: 1 as const }) })
  }

  /** After the last slot comes the whole patrol. */
  async function slotDone(message: string) {
    try {
      const task = await findTask(id)
      if (!task?.taskCheckoutSubArr?.every(isInspected)) return await leaveWith(message)
      if (await askToSubmitPatrol()) await submitTask()
    } catch (error) {
      ignoreRefusal(error)
    }
    // The slot is handed in all the same, and the patrol can be later.
    return goBack()
  }

  /** Whether its result becomes that of the template, only its `patrol` says. */
  async function submitSlot(taskSubId: string, patrol: InspectionTask) {
    const slot = (await findSlot(id, taskSubId))?.slot
    if (!slot) return
    const record = { task: patrol, slot }
    const sent = sentSlot(record, slotEntry(record, true, '1'))
    const reply = await handInSlot(id, sent, slot, () => quality.submitSlot(sent))
    await slotDone(reply?.msg || '提交成功')
  }

  return { submitTask, submitSlot, slotDone }
}
