import type { ReportsAsked, WorkOrder, WorkOrderProcess } from '../records'
import { idOf } from '../report/form'
import { decimal } from '@/utils/decimal'
import { validatenull } from '@/utils/tool'

/** The step before has to be reported first. Where nobody keeps to an order of steps, a service writes nothing or the number 0. */
export const isBlocked = ({ seqControlFlag }: WorkOrderProcess) =>
  seqControlFlag !== 0 && !validatenull(seqControlFlag) && String(seqControlFlag) !== '1'

/** Nothing of it is done yet, so that it can still be done earlier or later. */
export const isMovable = ({ confirmNumber }: WorkOrderProcess) => decimal(confirmNumber).eq(0)

/** A step on its own: what it leaves out, its order says. */
export const stepOf = (order: WorkOrder, step: WorkOrderProcess): WorkOrderProcess => ({
  ...step,
  orderCode: order.orderCode,
  productCode: step.productCode || order.productCode,
  workShopCode: step.workShopCode || order.workShopCode,
})

export const reportsOf = ({ orderCode }: WorkOrder, step: WorkOrderProcess): ReportsAsked => ({
  orderCode,
  orderProcessId: idOf(step),
  processCode: step.processCode,
})
