import { done, envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { round } from '../../warehouse/quantities'
import { taskView } from './tasks'

interface Scanned {
  orderCode: string
  code: string
  feedingRecords?: string
}
interface OfTask {
  productionOrderCode: string
}

/** How people find their tasks. Those of arvelin put some aside, to report them together. */
export const taskLists: Trade = ({ production: { orders, tasks, feeding, reports } }) => {
  const baskets = new Map<string, ProductionTask[]>()
  const basketOf = ({ id }: { id: string }) => {
    if (!baskets.has(id)) baskets.set(id, [tasks.byCode('SC2601#30')!])
    return baskets.get(id)!
  }

  return {
    'me/kzrMeWorkOrderProduction/searchProcessList': ({ orderCode, code, feedingRecords }: Scanned) => {
      const order = orders.find(each => each.orderCode === orderCode)
      if (order?.status === '3') return envelope({ code: 200, msg: '工单已关闭', data: { code: 301 } })
      const ofOrder = tasks.all.filter(task => task.order === order && (!feedingRecords || task.fed.length))
      const ofBatch = ofOrder.filter(({ fed }) => fed.some(({ batchNo }) => batchNo === code))
      return { code: 200, workShopInfo: {}, detailList: (ofBatch.length ? ofBatch : ofOrder).map(taskView) }
    },
    'me/kzrMeWorkOrderProduction/getPendingProductionList': (_: unknown, { user }) =>
      basketOf(user).map(task => {
        const { needNumber: needNum, confirmNumber: reportNum, planStartTime: startDate, ...view } = taskView(task)
        return { ...view, needNum, reportNum, startDate }
      }),
    'me/kzrMeWorkOrderProduction/addPendingProduction': ({ productionOrderCode }: OfTask, { user }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task || task.status === '3') return refuse(400, '生产任务不存在或已完成')
      if (!basketOf(user).includes(task)) basketOf(user).push(task)
    },
    'me/kzrMeWorkOrderProduction/removePendingProduction': ({ productionOrderCode }: OfTask, { user }) => {
      baskets.set(
        user.id,
        basketOf(user).filter(({ code }) => code !== productionOrderCode),
      )
    },
    /** All that is still to be made of them is done, and lies in stock. */
    'me/kzrMeWorkOrderProduction/batchReport': (_: unknown, { user }) => {
      for (const task of basketOf(user).splice(0)) {
        const mainQuantity = Math.max(0, round(task.needed - task.reported))
        const line = { productCode: task.order.materialNo, itemType: '良品', mainQuantity, pushWarehouseCode: 'W102' }
        reports.report(user, task, [line], false)
      }
    },
    'me/kzrMeInputMaterial/returnAlAtList': ({ code }: { code: string }) => {
      const task = tasks.byCode(code)
      if (!task?.fed.length) return refuse(400, '该任务没有可退的物料')
      feeding.useUp(task)
      while (task.fed.length) feeding.giveBack(task, task.fed[0].id, task.fed[0].quantity)
      return done('退料成功')
    },
  }
}
