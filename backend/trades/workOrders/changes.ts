import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import { lineFields } from '../../production/machines'
import { inProduction, paused, type WorkOrder } from '../../workOrders/orders'
import { unknownOrder } from './orders'

interface Named {
  orderCode: string
}

/** From which states an order gets another one. */
const sources: Record<number, number[] | undefined> = { 0: [1], 1: [0, 2], 2: [1, 3], 3: [2], 5: [2] }
const isStale = refuse(400, '工单状态已变更，请刷新后重试')

/** What becomes of a work order. */
export const orderChanges: Trade = ({ inspections, workOrders: { find, derive, reports } }) => {
  /** `scenario`: 2 for what is finished, 5 for the first piece. All are inspected, or none. */
  const inspect =
    (scenario: number) =>
    (codes: string[], { user }: { user: Person }) => {
      const orders = codes.map(find)
      if (!orders.length || !orders.every(order => order)) return unknownOrder
      if (orders.some(order => order!.status !== inProduction)) return isStale
      for (const order of orders as WorkOrder[]) {
        const task = inspections.order(user, scenario, order.materialNo, {
          productionWorkNo: order.orderCode,
          batchNum: scenario === 5 ? 1 : reports.goodOf(order.steps.at(-1)!) || order.wanted,
          ...lineFields(order.workshopCode, order.lineCode),
          // It is of the whole order.
          processCode: undefined,
          processCodeStr: undefined,
        })
        order.inspections.unshift(task)
      }
      return undefined
    }

  return {
    'kzrWmWorkOrder/changeStatus': ({ orderCode, orderStatus }: Named & { orderStatus: number }) => {
      const order = find(orderCode)
      if (!order) return unknownOrder
      if (!sources[orderStatus]?.includes(order.status)) return isStale
      order.status = Number(orderStatus)
      return undefined
    },
    'kzrWmWorkOrder/firstInspection': inspect(5),
    'kzrWmWorkOrder/finalInspection': inspect(2),
    'kzrWmWorkOrder/deriveOrder': ({ orderCode }: Named) => {
      const order = find(orderCode)
      if (!order) return unknownOrder
      if (order.status !== paused) return isStale
      return derive(order)?.orderCode ?? refuse(400, '工单已全部完成，无需派生')
    },
    'kzrWmWorkOrder/sortProcessList': ({ orderCode, processIdList }: Named & { processIdList: string[] }) => {
      const order = find(orderCode)
      if (!order) return unknownOrder
      const sorted = processIdList.flatMap(id => order.steps.find(step => step.id === id) ?? [])
      if (new Set(sorted).size !== order.steps.length || sorted.length !== order.steps.length)
        return refuse(400, '工序不一致，请刷新')
      if (order.steps.some((step, at) => reports.goodOf(step) && sorted[at] !== step))
        return refuse(400, '已报工的工序不能调整顺序')
      order.steps = sorted
      return undefined
    },
  }
}
