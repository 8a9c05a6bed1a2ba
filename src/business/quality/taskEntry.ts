import { resultName } from './kinds'
import type { ApproveFile, InspectionTask, TimeSlot } from './records'
import { isOn, recordedEntry, resultEntry, type ResultEntry, type UsualResult } from './resultEntry'
import type { SentTask } from './service'

/** What an inspector says of a task. */
export interface TaskEntry extends ResultEntry {
  /** The result becomes that of the company's template too. */
  isSyncTemplate: boolean
  approveFileList: ApproveFile[]
}

/** `proposes`: what is not known yet is filled in as it will be most often. */
export function taskEntry(task: Partial<InspectionTask>, proposes: boolean, usualResult?: UsualResult): TaskEntry {
  const known = { ...task, checkoutUserName: task.checkoutUserStr, processSchemeName: task.processSchemeIdStr }
  return {
    ...(proposes ? resultEntry(known, usualResult) : recordedEntry(known)),
    isSyncTemplate: isOn(task.isSyncTemplate),
    approveFileList: task.approveFileList ?? [],
  }
}

export type WithItems = Pick<InspectionTask, 'taskCheckoutItemJson'>
/** The ids of its bad items. */
export const badItems = ({ taskCheckoutItemJson }: WithItems) =>
  Object.values(taskCheckoutItemJson ?? {}).flatMap(group =>
    (group ?? []).filter(({ checkoutResult }) => String(checkoutResult) === '2').map(({ id }) => id),
  )

/** What a task comes to as long as nobody has judged it: one bad item makes it bad. */
export const resultOfItems = (task: WithItems): UsualResult => (badItems(task).length ? '2' : '1')

/** A task, or one of its time slots, as its items judge it now. What somebody said of the whole before they changed does not count any more. */
export function judgedAnew<Task extends Partial<InspectionTask>>(task: Task, result: UsualResult): Task {
  const isOutdated = resultName(task.checkoutResult) && String(task.checkoutResult) !== result
  return isOutdated ? { ...task, checkoutResult: result, processSchemeId: '', processSchemeIdStr: '' } : task
}

/** A time slot under the names of a task. */
export const resultOfSlot = (slot: TimeSlot): Partial<InspectionTask> => ({
  ...slot,
  checkoutTime: slot.subCheckoutTime,
  checkoutUser: slot.subCheckoutUser,
  checkoutUserStr: slot.subCheckoutUserStr,
  checkoutResult: slot.subCheckoutResult,
  processSchemeId: slot.subProcessSchemeId,
  processSchemeIdStr: slot.subProcessSchemeIdStr,
})

/** The whole task goes back, also the fields that the form does not know. */
export const sentTask = (task: InspectionTask, entry: TaskEntry, withoutTemplate: '' | '0'): SentTask => ({
  ...task,
  ...entry,
  checkoutResultName: resultName(entry.checkoutResult),
  isSyncTemplate: entry.isSyncTemplate ? '1' : withoutTemplate,
})

/** Done, or waiting for its approval. */
export const isHandedIn = ({ status }: Pick<InspectionTask, 'status'>) => ['4', '5'].includes(String(status))
