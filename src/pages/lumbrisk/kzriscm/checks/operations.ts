import type { CheckStatus } from '../records'

export const statuses: Record<CheckStatus, { label: string; type: string }> = {
  CHECKING: { label: '检查中', type: 'primary' },
  CONFIRMING: { label: '待确认', type: 'warning' },
  CONFIRMED: { label: '已确认', type: 'success' },
  RETURNED: { label: '已退回', type: 'error' },
}

export const statusTag = (status = '') => {
  const known = statuses[status as CheckStatus]
  return known ? { text: known.label, type: known.type } : { text: status || '--', type: 'info' }
}

interface Operation {
  label: string
  question?: [title: string, text: string]
  /** What the safety check becomes. */
  status?: CheckStatus
}

/** What can be done with a whole safety check. */
export const operations = {
  delete: { label: '删除记录', question: ['删除提醒', '删除后数据将无法恢复，是否删除？'] },
  check: { label: '检查地点' },
  handIn: { label: '提交', status: 'CONFIRMING' },
  return: { label: '退回', question: ['退回提醒', '退回后数据将无法恢复，是否退回？'], status: 'RETURNED' },
  confirm: { label: '确认', status: 'CONFIRMED' },
} satisfies Record<string, Operation>
export type OperationName = keyof typeof operations
export const operationOf = (name: OperationName): Operation => operations[name]

const whileOpen: OperationName[] = ['delete', 'check', 'handIn']
const offered: Record<CheckStatus, OperationName[]> = {
  CHECKING: whileOpen,
  RETURNED: whileOpen,
  CONFIRMING: ['return', 'confirm'],
  CONFIRMED: ['return'],
}
/** In the order of the buttons: the one to do next is the last. */
export const operationsOf = ({ status }: { status?: CheckStatus }): OperationName[] => (status && offered[status]) || []

/** Whether its places may still be changed. */
export const isOpen = (check: { status?: CheckStatus }) => operationsOf(check) === whileOpen
