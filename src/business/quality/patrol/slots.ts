import { pageLink } from '@/kit/pages/link'
import { formatDate, parseTime } from '@/utils/dates'
import { isSameId } from '@/utils/tool'
import { resultName } from '../kinds'
import type { InspectionTask, TimeSlot } from '../records'
import type { ProposedResult } from '../resultEntry'
import { quality } from '../service'
import { withItemsResult, resultOfSlot, taskEntry, type TaskEntry } from '../taskEntry'

/** Page of a patrol, opened with the result of one of its time slots. */
export const slotResult = pageLink<{ id: string; taskSubId: string; isEdit: string }>('./index', '', {
  id: true,
  taskSubId: true,
  isEdit: true,
})

export const timesOf = ({ startTime, endTime }: Pick<TimeSlot, 'startTime' | 'endTime'>) =>
  `${startTime || '--'} - ${endTime || '--'}`

/**
 * Whether a time slot has begun, by the clock of the phone. It can also be inspected after its end, even past midnight:
 * `createTime` tells the day of the patrol.
 */
export function hasBegun(
  { startTime }: Pick<TimeSlot, 'startTime'>,
  { createTime }: Pick<InspectionTask, 'createTime'> = {},
  now = new Date(),
) {
  const day = parseTime(createTime, '{y}-{m}-{d}')
  if (day && day < formatDate(now)) return true
  const [hour = 0, minute = 0] = (startTime || '').split(':').map(Number)
  return now.getHours() * 60 + now.getMinutes() >= hour * 60 + minute
}

/** Look of a slot in the list. A slot that is done is dimmed, whatever its result. */
export function slotTone({ subCheckStatus, subCheckoutResult }: TimeSlot) {
  const status = String(subCheckStatus)
  const result = resultName(subCheckoutResult)
  if (status === '2') return 'done'
  if (status === '1' && !result) return 'open'
  return result ? (result === 'NG' ? 'bad' : 'good') : 'plain'
}

/** Fields of a slot that every list shows. */
export const slotFigures = (slot: TimeSlot) => ({
  times: timesOf(slot),
  status: slot.subCheckStatusStr,
  result: resultName(slot.subCheckoutResult),
  inspectedAt: slot.subCheckoutTime,
  inspector: slot.subCheckoutUserStr,
})

/** A slot and the task that it belongs to. */
export interface SlotRecord {
  task: InspectionTask
  slot: TimeSlot
}

/** A task without its time slots, which colleagues may change at the same time. */
export const withoutSlots = (task: InspectionTask): InspectionTask => ({
  ...task,
  taskCheckoutSubArr: undefined,
  taskCheckoutSubVO: undefined,
})

export async function findSlot(taskCheckoutId: string, taskSubId: string): Promise<SlotRecord | null> {
  const query = { taskCheckoutId, taskSubId }
  const { data } = await quality.getSlotResult(query)
  // unconfirmed: which slot comes with the result. It may be the one that is currently due.
  const isRequestedSlot = isSameId(data?.taskCheckoutSubVO?.taskSubId, taskSubId)
  const slot = (isRequestedSlot ? data : data && (await quality.getSlot(query)).data)?.taskCheckoutSubVO
  return data && slot ? { task: { ...withoutSlots(data), id: taskCheckoutId }, slot: { ...slot, taskSubId } } : null
}

/**
 * Form data of a slot. `proposedResult`: the result of its items, if they were just inspected. Otherwise none is proposed, and
 * the inspector has to choose the result.
 */
export function slotEntry({ task: { isSyncTemplate }, slot }: SlotRecord, hasDefaults: boolean, proposedResult?: ProposedResult) {
  const slotFields = resultOfSlot(slot)
  const updatedFields = proposedResult === undefined ? slotFields : withItemsResult(slotFields, proposedResult)
  return taskEntry({ ...updatedFields, isSyncTemplate }, hasDefaults, proposedResult ?? '')
}

/** Request body of a slot: the stored record, also with the fields that the form does not show, and the form data. */
export const slotResultBody = ({ task, slot }: SlotRecord, entry: TaskEntry): Parameters<typeof quality.submitSlot>[0] => ({
  ...slot,
  subCheckoutTime: entry.checkoutTime,
  subCheckoutUser: entry.checkoutUser,
  subCheckoutUserStr: entry.checkoutUserName,
  subCheckoutResult: entry.checkoutResult,
  subCheckoutResultStr: resultName(entry.checkoutResult),
  subProcessSchemeId: entry.processSchemeId,
  subProcessSchemeIdStr: entry.processSchemeName,
  fillRemark: entry.fillRemark,
  approveFileList: entry.approveFileList,
  taskCheckoutId: task.id,
  isSyncTemplate: entry.isSyncTemplate ? (1 as const) : (0 as const),
  commitType: '1' as const,
})
