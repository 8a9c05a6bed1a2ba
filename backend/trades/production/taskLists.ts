/*
 * Finds the tasks of an order by a scanned code, keeps a basket of collected tasks per user, and
 * returns the unused material of a task. The basket handlers share the `baskets` map: tasks are
 * added and removed one by one, and `batchReport` reports and empties the basket in one go.
 */
import { succeed, envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { round } from '../../warehouse/quantities'
import { taskView } from './tasks'

interface ScanQuery {
  orderCode: string
  code: string
  feedingRecords?: string
}
interface TaskBody {
  productionOrderCode: string
}

/** Finds tasks by a scanned code. Users of arvelin can also collect tasks, and report them together. */
export const taskLists: Trade = ({ production: { orders, tasks, feeding, reports } }) => {
  // Keyed by user id and held in memory for this factory only.
  const baskets = new Map<string, ProductionTask[]>()
  const basketOf = ({ id }: { id: string }) => {
    // The first access fills the basket with one task. An emptied basket keeps its entry, so the
    // task does not come back.
    if (!baskets.has(id)) baskets.set(id, [tasks.byCode('SC2601#30')!])
    return baskets.get(id)!
  }

  return {
    'me/kzrMeWorkOrderProduction/searchProcessList': ({ orderCode, code, feedingRecords }: ScanQuery) => {
      const order = orders.find(candidate => candidate.orderCode === orderCode)
      // The outer code stays 200, and the closed order is signalled by the 301 inside `data`.
      if (order?.status === '3') return envelope({ code: 200, msg: '工单已关闭', data: { code: 301 } })
      // An unknown order matches no task and gives an empty list. Any non-empty `feedingRecords`
      // limits the list to tasks with fed material.
      const orderTasks = tasks.all.filter(task => task.order === order && (!feedingRecords || task.fedBatches.length))
      const batchTasks = orderTasks.filter(({ fedBatches }) => fedBatches.some(({ batchNo }) => batchNo === code))
      // If the code is no fed batch of these tasks, the whole list is shown instead.
      return { code: 200, workShopInfo: {}, detailList: (batchTasks.length ? batchTasks : orderTasks).map(taskView) }
    },
    'me/kzrMeWorkOrderProduction/getPendingProductionList': (_: unknown, { user }) =>
      basketOf(user).map(task => {
        // Three fields are renamed for this list, and taking them out of `view` keeps the old
        // names from being sent too.
        const { needNumber: needNum, confirmNumber: reportNum, planStartTime: startDate, ...view } = taskView(task)
        return { ...view, needNum, reportNum, startDate }
      }),
    'me/kzrMeWorkOrderProduction/addPendingProduction': ({ productionOrderCode }: TaskBody, { user }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task || task.status === '3') return refuse(400, '生产任务不存在或已完成')
      // Adding a task twice has no further effect.
      if (!basketOf(user).includes(task)) basketOf(user).push(task)
    },
    'me/kzrMeWorkOrderProduction/removePendingProduction': ({ productionOrderCode }: TaskBody, { user }) => {
      baskets.set(
        user.id,
        basketOf(user).filter(({ code }) => code !== productionOrderCode),
      )
    },
    /** Reports the remaining quantity of all collected tasks, and puts it into stock. */
    'me/kzrMeWorkOrderProduction/batchReport': (_: unknown, { user }) => {
      // `splice(0)` hands over the tasks and empties the basket at once, so a repeated call finds
      // nothing to report.
      for (const task of basketOf(user).splice(0)) {
        // With 100 needed and 60 reported, 40 are reported now. A task that is already over its
        // quantity gives 0.
        const mainQuantity = Math.max(0, round(task.neededQuantity - task.reportedQuantity))
        const line = { productCode: task.order.materialNo, itemType: '良品', mainQuantity, pushWarehouseCode: 'W102' }
        reports.report(user, task, [line], false)
      }
    },
    'me/kzrMeInputMaterial/returnAlAtList': ({ code }: { code: string }) => {
      const task = tasks.byCode(code)
      if (!task?.fedBatches.length) return refuse(400, '该任务没有可退的物料')
      // Must run before the loop, which returns whatever quantity the batches then have.
      feeding.subtractUsed(task)
      // Takes the first batch each time, as the list shrinks with every return. The loop relies on
      // `returnBatch` removing a batch that is returned in full.
      while (task.fedBatches.length) feeding.returnBatch(task, task.fedBatches[0].id, task.fedBatches[0].quantity)
      return succeed('退料成功')
    },
  }
}
