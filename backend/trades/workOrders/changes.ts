/*
 * Checks and applies changes to work orders. The handlers look the orders up and compare their
 * status or steps with the request before anything is written, so a refused request leaves them as
 * they were. A change answers with undefined on success, except that deriving answers with the
 * code of the new order.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { lineFields } from '../../production/machines'
import { inProduction, paused, type WorkOrder } from '../../workOrders/orders'
import { unknownOrder } from './orders'

interface OrderKey {
  orderCode: string
}

/** Statuses from which an order can change to each status. */
const previousStatuses: Record<number, number[] | undefined> = { 0: [1], 1: [0, 2], 2: [1, 3], 3: [2], 5: [2] }
const statusChanged = refuse(400, '工单状态已变更，请刷新后重试')

/** Changes of work orders: status, inspections, derived orders and the sequence of steps. */
export const orderChanges: Trade = ({ inspections, workOrders: { findOrder, derive, reports } }) => {
  /**
   * Handler that orders an inspection for each of the given orders, or refuses all. `scenario`: 2 finished goods, 5 first
   * article.
   */
  const inspect =
    (scenario: number) =>
    (codes: string[], { user }: { user: Person }) => {
      const orders = codes.map(findOrder)
      if (!orders.length || !orders.every(order => order)) return unknownOrder
      // Both checks cover the whole list before the loop starts, so one unsuitable order means
      // that no inspection is created for the others either.
      if (orders.some(order => order!.status !== inProduction)) return statusChanged
      for (const order of orders as WorkOrder[]) {
        // A first article is one piece. A final inspection covers the good pieces of the last
        // step, or the planned quantity while there are none: an order of 40 with 6 good pieces
        // gives 6, without reports 40.
        const task = inspections.order(user, scenario, order.materialNo, {
          productionWorkNo: order.orderCode,
          batchNum: scenario === 5 ? 1 : reports.goodOf(order.steps.at(-1)!) || order.quantity,
          ...lineFields(order.workshopCode, order.lineCode),
          // The inspection concerns the whole order, not one process.
          processCode: undefined,
          processCodeStr: undefined,
        })
        order.inspections.unshift(task)
      }
      return undefined
    }

  return {
    'kzrWmWorkOrder/changeStatus': ({ orderCode, orderStatus }: OrderKey & { orderStatus: number }) => {
      const order = findOrder(orderCode)
      if (!order) return unknownOrder
      // Status 1 can be reached from 0 or 2. A status without an entry, such as 4, is refused
      // because the optional call yields undefined.
      if (!previousStatuses[orderStatus]?.includes(order.status)) return statusChanged
      order.status = Number(orderStatus)
      return undefined
    },
    'kzrWmWorkOrder/firstInspection': inspect(5),
    'kzrWmWorkOrder/finalInspection': inspect(2),
    'kzrWmWorkOrder/deriveOrder': ({ orderCode }: OrderKey) => {
      const order = findOrder(orderCode)
      if (!order) return unknownOrder
      if (order.status !== paused) return statusChanged
      return derive(order)?.orderCode ?? refuse(400, '工单已全部完成，无需派生')
    },
    'kzrWmWorkOrder/sortProcessList': ({ orderCode, processIdList }: OrderKey & { processIdList: string[] }) => {
      const order = findOrder(orderCode)
      if (!order) return unknownOrder
      // Unknown ids drop out here. The two sizes below then reveal gaps and duplicates: for steps
      // A, B, C the list A, A, B has only two different steps, and A, B, C, A has four entries.
      const sortedSteps = processIdList.flatMap(id => order.steps.find(step => step.id === id) ?? [])
      if (new Set(sortedSteps).size !== order.steps.length || sortedSteps.length !== order.steps.length)
        return refuse(400, '工序不一致，请刷新')
      // A step with good pieces must keep its index; the steps around it can still be exchanged.
      if (order.steps.some((step, at) => reports.goodOf(step) && sortedSteps[at] !== step))
        return refuse(400, '已报工的工序不能调整顺序')
      order.steps = sortedSteps
      return undefined
    },
  }
}
