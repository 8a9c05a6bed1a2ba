import { pageLink } from '@/kit/pages/link'
import { formatDate, parseTime } from '@/utils/dates'
import { isSameId } from '@/utils/tool'
import { resultName } from '../kinds'
import type { InspectionTask, TimeSlot } from '../records'
import type { UsualResult } from '../resultEntry'
import { quality } from '../service'
import { judgedAnew, resultOfSlot, taskEntry, type TaskEntry } from '../taskEntry'

/** The page of a patrol, with the result of one of its time slots. */
export const slotResult = pageLink<{ id: string; taskSubId: string; isEdit: string }>('./index', '', {
  id: true,
  taskSubId: true,
  isEdit: true,
})

export const timesOf = ({ startTime, endTime }: Pick<TimeSlot, 'startTime' | 'endTime'>) =>
  `${startTime || '--'} - ${endTime || '--'}`

/**
 * Whether a part of the day on which a patrol was made has begun by the clock of the phone. It may be made up for after its end, also
 * past midnight.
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

/** How a slot stands out in the list. What is done steps back, whatever came of it. */
export function slotTone({ subCheckStatus, subCheckoutResult }: TimeSlot) {
  const status = String(subCheckStatus)
  const result = resultName(subCheckoutResult)
  if (status === '2') return 'done'
  if (status === '1' && !result) return 'open'
  return result ? (result === 'NG' ? 'bad' : 'good') : 'plain'
}

/** What every list shows of a slot. */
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

/** What is known of a task, but for its time slots: colleagues go on with the others. */
export const withoutSlots = (task: InspectionTask): InspectionTask => ({
  ...task,
  taskCheckoutSubArr: undefined,
  taskCheckoutSubVO: undefined,
})

export async function findSlot(taskCheckoutId: string, taskSubId: string): Promise<SlotRecord | null> {
  const asked = { taskCheckoutId, taskSubId }
  const { data } = await quality.getSlotResult(asked)
  // unconfirmed: which slot comes with these figures. It may be the one that is due now.
  const isIt = isSameId(data?.taskCheckoutSubVO?.taskSubId, taskSubId)
  const slot = (isIt ? data : data && (await quality.getSlot(asked)).data)?.taskCheckoutSubVO
  return data && slot ? { task: { ...withoutSlots(data), id: taskCheckoutId }, slot: { ...slot, taskSubId } } : null
}

/**
 * What an inspector says of a slot. `usualResult`: what its items say, where they were just inspected; without them no result is
 * proposed, since nobody has judged the slot before he does.
 */
export function slotEntry({ task: { isSyncTemplate }, slot }: SlotRecord, proposes: boolean, usualResult?: UsualResult) {
  const known = resultOfSlot(slot)
  const judged = usualResult === undefined ? known : judgedAnew(known, usualResult)
  return taskEntry({ ...judged, isSyncTemplate }, proposes, usualResult ?? '')
}

/** The whole slot goes back, also the fields that the form does not know. */
export const sentSlot = ({ task, slot }: SlotRecord, entry: TaskEntry): Parameters<typeof quality.submitSlot>[0] => ({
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
