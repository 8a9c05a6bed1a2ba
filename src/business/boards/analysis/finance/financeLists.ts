import type { DebtRow, FinanceData } from '../service'

/** Lists of amounts in a month, with one row per customer or supplier. `type`: list that a row opens. */
export const financeLists = [
  { title: '应收金额', short: '应收', list: 'financeReceiveList', name: 'customName', type: 'receiveAmount' },
  { title: '超期未收金额', short: '超期未收', list: 'financeOverdueUnpaidList', name: 'customName', type: 'overdueUnpaidAmount' },
  { title: '应付金额', short: '应付', list: 'financePaymentList', name: 'supplierName', type: 'paymentAmount' },
] as const

/** Rows of a list: under "金额" in the order of the service, under "时间" by due date. */
export function orderedRows(data: FinanceData, list: keyof FinanceData, order: string): DebtRow[] {
  const rows = data[list] ?? []
  const dueDateOf = ({ dueDate }: DebtRow) => dueDate || '9999'
  return order === '时间'
    ? [...rows].sort((a, b) => (dueDateOf(a) < dueDateOf(b) ? -1 : Number(dueDateOf(a) > dueDateOf(b))))
    : rows
}
