import { currentUser, isSameUser } from '@/api/userInfo'
import type { CheckRecord } from '../records'
import { checkService } from '../service'

const isOneOf = (codes: string[], code?: string | null) => codes.includes(code ?? '')

/** Whether the user decides on what others hand in. */
export const isManager = () => Number(currentUser().businessManager) === 1

/** What can be done with a record now. */
export const mayFill = ({ unOperate, taskStatus }: CheckRecord) => !unOperate && !isOneOf(['stayout', 'completed'], taskStatus)
export const mayPassAtOnce = ({ unOperate, taskStatus }: CheckRecord) => !unOperate && taskStatus === 'noStarted'
export const isPending = ({ auditStatus }: CheckRecord) => auditStatus === 'pending'
/** What is done can only be handed in again after it was rejected. */
export const maySubmit = ({ unOperate, taskStatus, auditStatus }: CheckRecord) =>
  !unOperate && !(taskStatus === 'completed' && isOneOf(['', 'passed'], auditStatus))

export const taskTypes: Record<string, string> = { stayout: 'warning', noStarted: 'primary', completed: 'success' }

/** What becomes of bad products, by the state that this is in. */
export const handlingTypes: Record<string, string> = { new: 'warning', pending: 'primary', approve: 'success', rejected: 'error' }
const isClosed = ({ poorHandleStatus }: CheckRecord) => isOneOf(['pending', 'approve'], poorHandleStatus)
export const mayHandle = (record: CheckRecord, userId?: string) => isSameUser(record.executorUserId, userId) && !isClosed(record)
export const maySubmitHandling = (record: CheckRecord) => !isClosed(record)
export const mayApproveHandling = ({ poorHandleStatus }: CheckRecord, manages: boolean) =>
  manages && !isOneOf(['new', 'approve', 'rejected'], poorHandleStatus)
/** A manager says whether it may be so. */
export const judgeHandling = (inspectionId: string) => (isPassed: boolean, rejectRemark: string) =>
  // unconfirmed: the states and the remark
  checkService.changeHandling({
    inspectionId,
    ...(isPassed ? { poorHandleStatus: 'approve' } : { poorHandleStatus: 'rejected', rejectRemark }),
  })

export type TaskAction = '接单' | '派单' | '变更执行人'
/** Anybody can take a task that nobody has; only managers give it to somebody else. */
export function taskActions({ taskStatus }: CheckRecord, manages: boolean): TaskAction[] {
  if (taskStatus === 'stayout') return manages ? ['派单', '接单'] : ['接单']
  return manages && taskStatus !== 'completed' ? ['变更执行人'] : []
}
