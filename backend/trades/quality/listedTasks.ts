import type { Handler } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import type { Inspections } from '../../quality'
import type { Task } from '../../quality/tasks'
import { materials } from '../../warehouse/materials'
import { suppliers } from '../../warehouse/suppliers'
import { no, said } from './said'

type Written = Partial<
  Record<
    | 'businessScenario'
    | 'materCode'
    | 'batchNum'
    | 'supplierCode'
    | 'arrivalDocNo'
    | 'sendOutNo'
    | 'workshopCode'
    | 'plCode'
    | 'checkoutUser',
    string
  >
>

/** Tasks are written by hand and deleted in their list. `isOpen`: its result is not handed in. */
export const listedTasks = ({ order, tasksOf }: Inspections, isOpen: (task: Task) => boolean): Record<string, Handler> => ({
  'taskCheckout/add': ({ materCode = '', ...sent }: Written, { user }) => {
    if (!materials.some(({ materialNo }) => materialNo === materCode)) return no('物料不存在')
    if (!(Number(sent.batchNum) > 0)) return no('批次数量必须大于0')
    const line = prodLines.find(({ plCode }) => plCode === sent.plCode)
    order(user, Number(sent.businessScenario), materCode, {
      status: '2',
      dataSourceStr: '手动创建',
      checkoutUser: sent.checkoutUser ?? '',
      batchNum: Number(sent.batchNum),
      arrivalBillNo: sent.arrivalDocNo,
      omDeliverOrder: sent.sendOutNo,
      supplierCodeStr: suppliers.find(({ supplyCode }) => supplyCode === sent.supplierCode)?.supplyName,
      workshopCode: sent.workshopCode,
      workshopCodeStr: workshops.find(({ workshopCode }) => workshopCode === sent.workshopCode)?.workshopName,
      productionLineCode: line?.plCode,
      productionLineCodeStr: line?.plDesc,
      productionWorkNo: undefined,
      taskCode: undefined,
    })
    return said('新增成功')
  },
  'taskCheckout/deleteBatch': ({ idArr }: { idArr: string[] }, { user }) => {
    const tasks = tasksOf(user)
    const chosen = tasks.filter(({ id }) => idArr.includes(id))
    if (!chosen.length) return no('任务不存在')
    if (!chosen.every(task => isOpen(task) || task.status === '3')) return no('任务已提交，不能删除')
    for (const task of chosen) {
      tasks.splice(tasks.indexOf(task), 1)
      task.settled?.()
    }
    return said('删除成功')
  },
})
