import { currentUser, isSameUser } from '@/api/userInfo'
import type { CheckRecord } from '../records'
import { checkService } from '../service'

const isOneOf = (codes: string[], code?: string | null) => codes.includes(code ?? '')

/** Whether the user can approve the results of others. */
export const isManager = () => Number(currentUser().businessManager) === 1

export const mayFill = ({ unOperate, taskStatus }: CheckRecord) => !unOperate && !isOneOf(['stayout', 'completed'], taskStatus)
export const mayPassAtOnce = ({ unOperate, taskStatus }: CheckRecord) => !unOperate && taskStatus === 'noStarted'
export const isPending = ({ auditStatus }: CheckRecord) => auditStatus === 'pending'
/** A completed record can only be submitted again after it was rejected. */
export const maySubmit = ({ unOperate, taskStatus, auditStatus }: CheckRecord) =>
  !unOperate && !(taskStatus === 'completed' && isOneOf(['', 'passed'], auditStatus))

export const taskTypes: Record<string, string> = { stayout: 'warning', noStarted: 'primary', completed: 'success' }

/** Badge colour by status of the handling. */
export const handlingTypes: Record<string, string> = { new: 'warning', pending: 'primary', approve: 'success', rejected: 'error' }
const isClosed = ({ poorHandleStatus }: CheckRecord) => isOneOf(['pending', 'approve'], poorHandleStatus)
export const mayHandle = (record: CheckRecord, userId?: string) => isSameUser(record.executorUserId, userId) && !isClosed(record)
export const maySubmitHandling = (record: CheckRecord) => !isClosed(record)
export const mayApproveHandling = ({ poorHandleStatus }: CheckRecord, canApprove: boolean) =>
  canApprove && !isOneOf(['new', 'approve', 'rejected'], poorHandleStatus)
/** Returns a function that approves or rejects the handling of bad products. */
export const judgeHandling = (inspectionId: string) => (isPassed: boolean, rejectRemark: string) =>
  // unconfirmed: the status codes and the field of the remark
  checkService.changeHandling({
    inspectionId,
    ...(isPassed ? { poorHandleStatus: 'approve' } : { poorHandleStatus: 'rejected', rejectRemark }),
  })

export type TaskAction = '接单' | '派单' | '变更执行人'
/** Actions for a task. Everybody can take an unassigned task; only managers can assign it to others. */
export function taskActions({ taskStatus }: CheckRecord, canAssign: boolean): TaskAction[] {
  if (taskStatus === 'stayout') return canAssign ? ['派单', '接单'] : ['接单']
  return canAssign && taskStatus !== 'completed' ? ['变更执行人'] : []
}
