import { resultName } from './kinds'
import type { ApproveFile, InspectionTask, TimeSlot } from './records'
import { isOn, entryWithoutDefaults, resultEntry, type ResultEntry, type ProposedResult } from './resultEntry'
import type { TaskBody } from './service'

/** Form data for the result of a task. */
export interface TaskEntry extends ResultEntry {
  /** Whether the result is also saved as the company's template. */
  isSyncTemplate: boolean
  approveFileList: ApproveFile[]
}

/** Form data of a task. `hasDefaults`: missing fields are filled with defaults. */
export function taskEntry(task: Partial<InspectionTask>, hasDefaults: boolean, proposedResult?: ProposedResult): TaskEntry {
  const storedResult = { ...task, checkoutUserName: task.checkoutUserStr, processSchemeName: task.processSchemeIdStr }
  return {
    ...(hasDefaults ? resultEntry(storedResult, proposedResult) : entryWithoutDefaults(storedResult)),
    isSyncTemplate: isOn(task.isSyncTemplate),
    approveFileList: task.approveFileList ?? [],
  }
}

export type WithItems = Pick<InspectionTask, 'taskCheckoutItemJson'>
/** Ids of the items that are NG. */
export const badItems = ({ taskCheckoutItemJson }: WithItems) =>
  Object.values(taskCheckoutItemJson ?? {}).flatMap(group =>
    (group ?? []).filter(({ checkoutResult }) => String(checkoutResult) === '2').map(({ id }) => id),
  )

/** Result proposed for a task: NG if any item is NG. */
export const resultOfItems = (task: WithItems): ProposedResult => (badItems(task).length ? '2' : '1')

/**
 * Replaces the stored result of a task or time slot if its items have a different one by now, and clears its processing scheme.
 */
export function withItemsResult<Task extends Partial<InspectionTask>>(task: Task, result: ProposedResult): Task {
  const isOutdated = resultName(task.checkoutResult) && String(task.checkoutResult) !== result
  return isOutdated ? { ...task, checkoutResult: result, processSchemeId: '', processSchemeIdStr: '' } : task
}

/** A time slot with the field names of a task. */
export const resultOfSlot = (slot: TimeSlot): Partial<InspectionTask> => ({
  ...slot,
  checkoutTime: slot.subCheckoutTime,
  checkoutUser: slot.subCheckoutUser,
  checkoutUserStr: slot.subCheckoutUserStr,
  checkoutResult: slot.subCheckoutResult,
  processSchemeId: slot.subProcessSchemeId,
  processSchemeIdStr: slot.subProcessSchemeIdStr,
})

/**
 * Request body of a task: the stored record, also with the fields that the form does not show, and the form data. `offValue`: how
 * the service is told that the result is not saved as the template.
 */
export const taskBody = (task: InspectionTask, entry: TaskEntry, offValue: '' | '0'): TaskBody => ({
  ...task,
  ...entry,
  checkoutResultName: resultName(entry.checkoutResult),
  isSyncTemplate: entry.isSyncTemplate ? '1' : offValue,
})

/** Whether the result of a task was submitted: the task is done, or waits for approval. */
export const isHandedIn = ({ status }: Pick<InspectionTask, 'status'>) => ['4', '5'].includes(String(status))
