import type { OrderLine, PurchaseArrival, PurchaseOrder } from './records'

export const statusTypes: Record<string, string> = {
  newing: 'primary',
  delivery: 'success',
  confirmed: 'warning',
  nullify: 'error',
}

const stateNames: Record<string, string> = { newing: '新建', delivery: '已送货', confirmed: '已确认', nullify: '已作废' }
/** Name of an arrival status, if the service does not return one. */
export const stateName = (status: string) => stateNames[status] ?? status
export const arrivalStatus = ({ status, statusStr }: PurchaseArrival) => ({
  text: statusStr || stateName(status),
  type: statusTypes[status] ?? 'info',
})

/** Whether the goods count as arrived. With `arrivalConfirm` "Y" they have to be counted first. */
const hasArrived = ({ status, arrivalConfirm }: PurchaseArrival) =>
  status === 'confirmed' || (status === 'delivery' && arrivalConfirm !== 'Y')
export const canInspect = (arrival: PurchaseArrival) => hasArrived(arrival) && String(arrival.wholeCensorship) !== '1'
export const cannotInspect = '此状态无法选择！'

/** Status of a purchase order. */
// unconfirmed: all codes but "checking" and "purchaseing"
export const orderStates = Object.entries({
  newing: '新建',
  checking: '审核中',
  purchaseing: '采购中',
  finish: '已完成',
  nullify: '已作废',
}).map(([value, label]) => ({ value, label }))
export const orderStatus = ({ status = '', statusStr }: Partial<PurchaseOrder>) => ({
  text: statusStr || (orderStates.find(({ value }) => value === status)?.label ?? status),
})

/** Whether the supplier has confirmed an order line. */
export const confirmStates = [
  { value: 'Y', label: '已确认' },
  { value: 'N', label: '待确认' },
]
export const confirmStatus = ({ confirm, confirmName }: OrderLine) => ({
  text: confirmName || confirmStates.find(({ value }) => value === confirm)?.label,
  type: confirm === 'Y' ? 'success' : 'primary',
})

const isPurchasing = ({ status }: OrderLine) => status === 'purchaseing'
export const canConfirm = (line: OrderLine) => isPurchasing(line) && line.confirm === 'N'
export const cannotConfirm = '只有采购中并且待确认的才可操作！'
/** Suppliers can tick both unconfirmed lines, to confirm them, and confirmed lines, to deliver them. */
export const canConfirmOrDeliver = isPurchasing

export const canApprove = ({ status }: PurchaseOrder) => status === 'checking'
export const cannotApprove = '状态为审核中才允许操作！'
