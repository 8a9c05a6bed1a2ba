import type { CheckStatus } from '../records'

export const statuses: Record<CheckStatus, { label: string; type: string }> = {
  CHECKING: { label: '检查中', type: 'primary' },
  CONFIRMING: { label: '待确认', type: 'warning' },
  CONFIRMED: { label: '已确认', type: 'success' },
  RETURNED: { label: '已退回', type: 'error' },
}

export const statusTag = (status = '') => {
  const statusInfo = statuses[status as CheckStatus]
  return statusInfo ? { text: statusInfo.label, type: statusInfo.type } : { text: status || '--', type: 'info' }
}

interface Operation {
  label: string
  question?: [title: string, text: string]
  /** Status of the safety check after the operation. */
  status?: CheckStatus
}

/** Operations on a whole safety check. */
export const operations = {
  delete: { label: '删除记录', question: ['删除提醒', '删除后数据将无法恢复，是否删除？'] },
  check: { label: '检查地点' },
  handIn: { label: '提交', status: 'CONFIRMING' },
  return: { label: '退回', question: ['退回提醒', '退回后数据将无法恢复，是否退回？'], status: 'RETURNED' },
  confirm: { label: '确认', status: 'CONFIRMED' },
} satisfies Record<string, Operation>
export type OperationName = keyof typeof operations
export const operationOf = (name: OperationName): Operation => operations[name]

const openOperations: OperationName[] = ['delete', 'check', 'handIn']
const operationsByStatus: Record<CheckStatus, OperationName[]> = {
  CHECKING: openOperations,
  RETURNED: openOperations,
  CONFIRMING: ['return', 'confirm'],
  CONFIRMED: ['return'],
}
/** Operations in the order of their buttons. The last one is the usual next step. */
export const operationsOf = ({ status }: { status?: CheckStatus }): OperationName[] =>
  (status && operationsByStatus[status]) || []

/** Whether the places of a safety check can still be changed. */
export const isOpen = (check: { status?: CheckStatus }) => operationsOf(check) === openOperations
