/*
 * Turns inspection results into a text and a type for display.
 */
import type { OrderInspection, WorkOrder } from '../records'

const good = { text: '√ OK', type: 'success' }
const bad = { text: '× NG', type: 'error' }

/** Names of the inspection types. Other types have no name. */
export const inspectionKinds: Record<string, string | undefined> = { 2: '终检', 3: '入库检', 5: '首检' }

export function verdictOf({ result }: OrderInspection) {
  if (!result) return { text: '待检验', type: 'warning' }
  // Only this exact text counts as passed; any other result that is not empty gives NG.
  return result === '成功(OK)' ? good : bad
}

export const firstVerdict = ({ firstCheckResult }: WorkOrder) => (firstCheckResult ? good : bad)
