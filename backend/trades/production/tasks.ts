/*
 * Turns production tasks into the flat rows that clients read, and finds tasks by several kinds of
 * number. `taskHandler` looks the task up before a handler runs, so a wrapped handler is always
 * given a task. `taskView` builds the row for the paged list, and the workshop services extend the
 * same row. The list route filters first, maps the matches next and cuts out the page last. The
 * search route answers with a type and an order code instead of a row.
 */
import { succeed, refuse } from '../../answers'
import type { Factory, Trade, UserCall } from '../../factory'
import { workshops } from '../../production/machines'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'

interface TaskQuery {
  pageNo: number
  pageSize: number
  productionOrderCode?: string
  orderCode?: string
  productionStatusList?: number[]
  /** Only tasks that have been fed. */
  feedingRecords?: string
}

/**
 * Keyed by the status text of a task. The list filter receives the same statuses as numbers.
 */
const statusNames: Record<string, string> = { 0: '未开始', 1: '生产中', 2: '已暂停', 3: '已完成' }

/**
 * One shared answer, returned rather than thrown, both by `taskHandler` and by the inspection
 * route.
 */
export const unknownTask = refuse(400, '生产任务不存在')

/** The number of a task. The field name differs by service. */
export interface TaskReference {
  productionOrderCode?: string
  code?: string
  taskId?: string
}

/** Wraps a handler that needs a task. Fails if the task does not exist. */
export const taskHandler =
  ({ production: { tasks } }: Pick<Factory, 'production'>) =>
  <Body extends TaskReference>(handler: (task: ProductionTask, body: Body, call: UserCall) => unknown) =>
  (body: Body, call: UserCall) => {
    // The first field that is neither null nor undefined decides. An empty `productionOrderCode`
    // is therefore looked up as it is, and `code` is not tried.
    const task = tasks.byCode(body.productionOrderCode ?? body.code ?? body.taskId ?? '')
    return task ? handler(task, body, call) : unknownTask
  }

export function taskView(task: ProductionTask) {
  const {
    id,
    code,
    order,
    process,
    status,
    neededQuantity,
    reportedQuantity,
    startTime,
    endTime,
    workshopCode,
    machine,
    mountedMould,
  } = task
  // A mounted mould takes precedence over the one set for the task. With neither, `modeNo` and
  // `modeName` stay undefined.
  const mould = mountedMould ?? task.mould
  // The order must name a known material. The list maps every match, so one unknown material would
  // fail the whole query.
  const { modelName, modelSpec } = materialOf(order.materialNo)!
  // Batches of 5 and 7 with an issued quantity of 3 give 15. A total of 0 leads to `feedingStatus`
  // "10".
  const feedingNum = round(sumOf(task.fedBatches, ({ quantity }) => quantity) + task.issuedQuantity())
  return {
    id,
    orderCode: order.orderCode,
    productionOrderCode: code,
    productionStatus: status,
    ...process,
    productCode: order.materialNo,
    productName: modelName,
    productSpec: modelSpec,
    needNumber: neededQuantity,
    recordNum: reportedQuantity || null,
    confirmNumber: reportedQuantity,
    feedingNum,
    // "10": nothing fed.
    feedingStatus: feedingNum ? '20' : '10',
    planStartTime: startTime,
    planEndTime: endTime,
    workShopCode: workshopCode,
    workShopName: workshops.find(workshop => workshop.workshopCode === workshopCode)?.workshopName,
    orderStatusCn: statusNames[status],
    productContent: [order.materialNo, modelName, modelSpec].join('/'),
    productionNumber: neededQuantity,
    // Pieces per pallet, pieces per shot, and weight of a shot.
    cartonNum: 12,
    modeCavity: 2,
    modeWeight: 0.5,
    productionEquip: machine?.deviceCode,
    productionEquipName: machine?.deviceName,
    modeNo: mould?.moldNo,
    modeName: mould?.moldName,
  }
}

/** Lists and finds production tasks. */
export const productionTasks: Trade = ({ production: { orders, tasks } }) => ({
  'me/kzrMeWorkOrderProduction/queryByPage': (query: TaskQuery) => {
    const { productionOrderCode = '', orderCode, productionStatusList, feedingRecords, ...page } = query
    // The task number matches on any part, the order code only as a whole. Any non-empty
    // `feedingRecords` switches its filter on, whatever the text says. An empty
    // `productionStatusList` is still a filter and lets no task through.
    const matchingTasks = tasks.all.filter(
      ({ code, order, status, fedBatches }) =>
        code.includes(productionOrderCode) &&
        (!orderCode || order.orderCode === orderCode) &&
        (!feedingRecords || fedBatches.length) &&
        (!productionStatusList || productionStatusList.includes(Number(status))),
    )
    return pageOf(matchingTasks.map(taskView), page)
  },
  'me/kzrMeWorkOrderProduction/search': ({ code }: { code: string }) => {
    // The order of the lookups decides the type: "SC2601" as an order gives "2", while "SC2601#20"
    // as a task gives "1" when its status is "0" and "11" otherwise.
    if (orders.some(({ orderCode }) => orderCode === code)) return { type: '2', orderCode: code }
    const matchingTask = tasks.byCode(code)
    if (matchingTask) return { type: matchingTask.status === '0' ? '1' : '11', orderCode: matchingTask.order.orderCode }
    // Number of a fed batch, or of the batch that is being produced.
    const task = tasks.all.find(
      ({ order, fedBatches }) => `${order.orderCode}-B1` === code || fedBatches.some(({ batchNo }) => batchNo === code),
    )
    // A number that matches nothing is not refused: the answer has an empty type and no order
    // code.
    return task ? { type: '3', orderCode: task.order.orderCode } : { type: '' }
  },
  'me/kzrMeWorkOrderProduction/postQrProcessInspectSend': ({ id, sendType }: { id: string; sendType: string }, { user }) => {
    // The request carries the `id` of the task and not its number, so `taskHandler` cannot do this
    // lookup.
    const matchingTask = tasks.all.find(task => task.id === id)
    if (!matchingTask) return unknownTask
    // Scenario 5 is the inspection of the first piece and 2 the one of finished work. Any
    // `sendType` other than "0" leads to 2.
    tasks.inspect(user, matchingTask, sendType === '0' ? 5 : 2)
    return succeed('送检成功')
  },
})
