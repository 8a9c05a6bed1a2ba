/*
 * Builds two handlers that put manually created inspection tasks into a user's list and take them
 * out again. Adding checks the material and the quantity, looks up the names behind the submitted
 * codes and passes the result to `order`. Deleting changes the array from `tasksOf` in place,
 * after the whole selection has been checked. Input that fails a check is answered with a
 * `refusal` before anything changes.
 */
import type { Handler } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import type { Inspections } from '../../quality'
import type { Task } from '../../quality/tasks'
import { materials } from '../../warehouse/materials'
import { suppliers } from '../../warehouse/suppliers'
import { refusal, messageReply } from './replies'

type NewTaskBody = Partial<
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

/** Handlers to create and delete tasks in their list. `isOpen`: whether the result of a task is not submitted yet. */
export const listedTasks = ({ order, tasksOf }: Inspections, isOpen: (task: Task) => boolean): Record<string, Handler> => ({
  'taskCheckout/add': ({ materCode = '', ...body }: NewTaskBody, { user }) => {
    if (!materials.some(({ materialNo }) => materialNo === materCode)) return refusal('物料不存在')
    // A missing or non-numeric quantity becomes NaN, for which `> 0` is false, so it is refused
    // together with 0 and negative numbers. Testing `<= 0` instead would let NaN through.
    if (!(Number(body.batchNum) > 0)) return refusal('批次数量必须大于0')
    const line = prodLines.find(({ plCode }) => plCode === body.plCode)
    order(user, Number(body.businessScenario), materCode, {
      status: '2',
      dataSourceStr: '手动创建',
      checkoutUser: body.checkoutUser ?? '',
      batchNum: Number(body.batchNum),
      arrivalBillNo: body.arrivalDocNo,
      omDeliverOrder: body.sendOutNo,
      supplierCodeStr: suppliers.find(({ supplyCode }) => supplyCode === body.supplierCode)?.supplyName,
      workshopCode: body.workshopCode,
      workshopCodeStr: workshops.find(({ workshopCode }) => workshopCode === body.workshopCode)?.workshopName,
      productionLineCode: line?.plCode,
      productionLineCodeStr: line?.plDesc,
      productionWorkNo: undefined,
      taskCode: undefined,
    })
    return messageReply('新增成功')
  },
  'taskCheckout/deleteBatch': ({ idArr }: { idArr: string[] }, { user }) => {
    const tasks = tasksOf(user)
    // Unknown ids are ignored as long as at least one id matches a task of the user.
    const selectedTasks = tasks.filter(({ id }) => idArr.includes(id))
    if (!selectedTasks.length) return refusal('任务不存在')
    // This runs before the first removal, so one submitted task blocks the whole batch and no
    // partial deletion occurs.
    if (!selectedTasks.every(task => isOpen(task) || task.status === '3')) return refusal('任务已提交，不能删除')
    // `selectedTasks` is a separate array, so splicing `tasks` doesn't disturb the loop. The index
    // is looked up anew each time because earlier removals shift the positions.
    for (const task of selectedTasks) {
      tasks.splice(tasks.indexOf(task), 1)
      task.onSettled?.()
    }
    return messageReply('删除成功')
  },
})
