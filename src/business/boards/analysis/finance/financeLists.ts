import type { DebtRow, FinanceData } from '../service'

/** The amounts of a month, one row a customer or supplier. `type`: the list behind a row. */
export const financeLists = [
  { title: '应收金额', short: '应收', list: 'financeReceiveList', name: 'customName', type: 'receiveAmount' },
  { title: '超期未收金额', short: '超期未收', list: 'financeOverdueUnpaidList', name: 'customName', type: 'overdueUnpaidAmount' },
  { title: '应付金额', short: '应付', list: 'financePaymentList', name: 'supplierName', type: 'paymentAmount' },
] as const

/** By "金额" as the service orders them, by "时间" what is due first. */
export function orderedRows(data: FinanceData, list: keyof FinanceData, tab: string): DebtRow[] {
  const rows = data[list] ?? []
  const when = ({ dueDate }: DebtRow) => dueDate || '9999'
  return tab === '时间' ? [...rows].sort((a, b) => (when(a) < when(b) ? -1 : Number(when(a) > when(b)))) : rows
}
