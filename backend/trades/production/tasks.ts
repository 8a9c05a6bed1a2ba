import { done, refuse } from '../../answers'
import type { Factory, Trade, UserCall } from '../../factory'
import { workshops } from '../../production/machines'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'

interface Asked {
  pageNo: number
  pageSize: number
  productionOrderCode?: string
  orderCode?: string
  productionStatusList?: number[]
  /** Only those that were fed. */
  feedingRecords?: string
}

const statusNames: Record<string, string> = { 0: '未开始', 1: '生产中', 2: '已暂停', 3: '已完成' }

export const unknownTask = refuse(400, '生产任务不存在')

/** The number of a task. Services name it each in their own way. */
export interface OfTask {
  productionOrderCode?: string
  code?: string
  taskId?: string
}

/** Answers what is asked of a task that there is. */
export const answersOfTask =
  ({ production: { tasks } }: Pick<Factory, 'production'>) =>
  <Sent extends OfTask>(answer: (task: ProductionTask, sent: Sent, call: UserCall) => unknown) =>
  (sent: Sent, call: UserCall) => {
    const task = tasks.byCode(sent.productionOrderCode ?? sent.code ?? sent.taskId ?? '')
    return task ? answer(task, sent, call) : unknownTask
  }

export function taskView(task: ProductionTask) {
  const { id, code, order, process, status, needed, reported, startTime, endTime, workshopCode, machine, mounted } = task
  const mould = mounted ?? task.mould
  const { modelName, modelSpec } = materialOf(order.materialNo)!
  const feedingNum = round(sumOf(task.fed, ({ quantity }) => quantity) + task.issued())
  return {
    id,
    orderCode: order.orderCode,
    productionOrderCode: code,
    productionStatus: status,
    ...process,
    productCode: order.materialNo,
    productName: modelName,
    productSpec: modelSpec,
    needNumber: needed,
    recordNum: reported || null,
    confirmNumber: reported,
    feedingNum,
    // "10": nothing.
    feedingStatus: feedingNum ? '20' : '10',
    planStartTime: startTime,
    planEndTime: endTime,
    workShopCode: workshopCode,
    workShopName: workshops.find(workshop => workshop.workshopCode === workshopCode)?.workshopName,
    orderStatusCn: statusNames[status],
    productContent: [order.materialNo, modelName, modelSpec].join('/'),
    productionNumber: needed,
    // How many go on a pallet, how many pieces a shot makes, and what it weighs.
    cartonNum: 12,
    modeCavity: 2,
    modeWeight: 0.5,
    productionEquip: machine?.deviceCode,
    productionEquipName: machine?.deviceName,
    modeNo: mould?.moldNo,
    modeName: mould?.moldName,
  }
}

/** The tasks of production. */
export const productionTasks: Trade = ({ production: { orders, tasks } }) => ({
  'me/kzrMeWorkOrderProduction/queryByPage': (asked: Asked) => {
    const { productionOrderCode = '', orderCode, productionStatusList, feedingRecords, ...page } = asked
    const found = tasks.all.filter(
      ({ code, order, status, fed }) =>
        code.includes(productionOrderCode) &&
        (!orderCode || order.orderCode === orderCode) &&
        (!feedingRecords || fed.length) &&
        (!productionStatusList || productionStatusList.includes(Number(status))),
    )
    return pageOf(found.map(taskView), page)
  },
  'me/kzrMeWorkOrderProduction/search': ({ code }: { code: string }) => {
    if (orders.some(({ orderCode }) => orderCode === code)) return { type: '2', orderCode: code }
    const found = tasks.byCode(code)
    if (found) return { type: found.status === '0' ? '1' : '11', orderCode: found.order.orderCode }
    // A batch that was fed, or the one that is being made.
    const task = tasks.all.find(
      ({ order, fed }) => `${order.orderCode}-B1` === code || fed.some(({ batchNo }) => batchNo === code),
    )
    return task ? { type: '3', orderCode: task.order.orderCode } : { type: '' }
  },
  'me/kzrMeWorkOrderProduction/postQrProcessInspectSend': ({ id, sendType }: { id: string; sendType: string }, { user }) => {
    const found = tasks.all.find(task => task.id === id)
    if (!found) return unknownTask
    tasks.inspect(user, found, sendType === '0' ? 5 : 2)
    return done('送检成功')
  },
})
