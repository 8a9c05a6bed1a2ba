import { isSameUser } from '@/api/userInfo'
import type { ListedTask } from '../records'
import { isHandedIn } from '../taskEntry'

type TaskState = Pick<ListedTask, 'status' | 'approvalStatus' | 'checkoutUser'>
export type TaskAction = '指派/变更' | '认领' | '提交审批' | '简单填报' | '检验填报' | '删除'

const isOneOf = (codes: string[], code: unknown) => codes.includes(String(code))

export const mayAssign = ({ status }: ListedTask) => isOneOf(['2', '3'], status)

/** Next actions for a task. The last one is the primary action. */
export function nextActions({ status }: ListedTask, mayFillTotals: boolean): TaskAction[] {
  if (isOneOf(['3'], status)) return ['认领']
  return ['提交审批', ...(mayFillTotals ? (['简单填报'] as const) : []), '检验填报']
}

/** Whether the user can only read a task: its result was submitted, or other inspectors are assigned to it. */
export function isReadOnly({ status, approvalStatus, checkoutUser }: TaskState, userId = '') {
  const inspectors = checkoutUser ? String(checkoutUser).split(',') : []
  return (
    isHandedIn({ status }) ||
    isOneOf(['1', '2'], approvalStatus) || // unconfirmed: the codes of the approval status
    (inspectors.length > 0 && !inspectors.some(id => isSameUser(id, userId)))
  )
}

/** Whether the user can fill in the result of a task. */
export const mayFill = (task: TaskState, userId?: string) => !isOneOf(['3'], task.status) && !isReadOnly(task, userId)
