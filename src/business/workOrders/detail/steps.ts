import type { OrderReportQuery, WorkOrder, WorkOrderProcess } from '../records'
import { idOf } from '../report/form'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** Whether the previous step has to be reported first. Without a fixed sequence, the service sends nothing or the number 0. */
export const isBlocked = ({ seqControlFlag }: WorkOrderProcess) =>
  seqControlFlag !== 0 && !validatenull(seqControlFlag) && String(seqControlFlag) !== '1'

/** Whether the step can be moved, since nothing was reported on it yet. */
export const isMovable = ({ confirmNumber }: WorkOrderProcess) => decimal(confirmNumber).eq(0)

/** Returns a step with the fields of its order that it may lack. */
export const stepOf = (order: WorkOrder, step: WorkOrderProcess): WorkOrderProcess => ({
  ...step,
  orderCode: order.orderCode,
  productCode: step.productCode || order.productCode,
  workShopCode: step.workShopCode || order.workShopCode,
})

export const reportsOf = ({ orderCode }: WorkOrder, step: WorkOrderProcess): OrderReportQuery => ({
  orderCode,
  orderProcessId: idOf(step),
  processCode: step.processCode,
})
