/*
 * Turns the raw fields of an inspection into its title and its coloured state.
 */
import type { TaskInspection } from './service'

/** Names of the types of inspections. */ // unconfirmed: the codes
const typeNames: Record<string, string> = { IQC: '来料检验', FQC: '完工检验', OQC: '出货检验' }

export const titleOf = ({ standardType = '', checkPointDesc, inspDocNo }: TaskInspection) =>
  `${(standardType === 'PQC' ? checkPointDesc : typeNames[standardType]) ?? ''}·${inspDocNo ?? ''}`

/**
 * A result outranks the status: NG with JYZ is 不合格. Without a result, a status other than JYZ
 * counts as waiting.
 */
export function stateOf({ inspResult, taskStatus }: TaskInspection) {
  if (inspResult === 'OK') return { text: '合格', type: 'success' }
  if (inspResult === 'NG') return { text: '不合格', type: 'error' }
  return taskStatus === 'JYZ' ? { text: '检验中', type: 'primary' } : { text: '待检验', type: 'warning' }
}
