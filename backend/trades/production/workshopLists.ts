/*
 * Answers the workshop page's list and scan requests from the task, order and request records held
 * by the factory. Tasks are turned into views first and filtered afterwards, so the filters
 * compare the same fields that are sent back. A scanned code is tried against tasks, then orders,
 * then material requests, and the first match decides the reply type. Finishing a task sets a flag
 * on the shared record, which drops it from the open list from then on.
 */
import { envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { processes } from '../../production/processes'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { samplePaths } from '../files'
import { unknownTask } from './tasks'
import { workshopList } from './workplaces'
import { workshopTaskView } from './workshop'

interface TaskQuery {
  pageNo: number
  pageSize: number
  keyword?: string
  processCodeList?: string[]
  productCode?: string
  productName?: string
  startTime?: string
  endTime?: string
  workShopCode?: string
  workShopCodeList?: string[]
  deviceName?: string[]
  operatorsBy?: string[]
}

/**
 * A missing filter matches any text, because both arguments default to an empty string.
 */
const contains = (text = '', part = '') => text.includes(part)
/**
 * An empty or missing list means no restriction, not that nothing matches.
 */
const isIncluded = (code = '', codes: string[] = []) => !codes.length || codes.includes(code)

const documents = Object.entries(samplePaths).map(([name, path]) => {
  const [title, ending] = name.split('.')
  // The file service appends a timestamp to the name.
  return {
    dName: `${title}20260105093000.${ending}`,
    fileUrl: '/backend/files/me/file/DownloadApp/',
    acPic: path.replace('/uploads/', ''),
  }
})

/** Task lists and scanned codes of vantrel and lumbrisk, and the documents of a task. */
export const workshopLists: Trade = factory => {
  const { tasks, orders, requests } = factory.production
  const isOpen = ({ status, isFinished }: ProductionTask) => status !== '3' && !isFinished

  // In the task list, an end date is compared with the first ten characters of the planned start.
  // A task starting at 14:00 on the end date therefore still passes, although its full text would
  // sort after the bare date.
  return {
    'ime/web/kzrMeWorkOrderOperateRecord/queryWorkOrderTaskListApp': (query: TaskQuery, { user }) =>
      pageOf(
        tasks.all
          .filter(isOpen)
          .map(task => ({ ...workshopTaskView(factory, task, user), status: undefined, productionStatus: task.status }))
          .filter(
            task =>
              [task.productionOrderCode, task.productName, task.processName].some(text => contains(text, query.keyword)) &&
              isIncluded(task.processCode, query.processCodeList) &&
              contains(task.productCode, query.productCode) &&
              contains(task.productName, query.productName) &&
              (!query.startTime || task.planStartTime >= query.startTime) &&
              (!query.endTime || task.planStartTime.slice(0, 10) <= query.endTime) &&
              isIncluded(task.workShopCode, query.workShopCodeList) &&
              (!query.workShopCode || task.workShopCode === query.workShopCode) &&
              isIncluded(task.productionEquip, query.deviceName) &&
              (!query.operatorsBy?.length || task.operatorList.some(({ employeeNo }) => query.operatorsBy!.includes(employeeNo))),
          ),
        query,
      ),
    'ime/web/kzrMeWorkOrderOperateRecord/scanCodeSearch': ({ qrCode }: { qrCode: string }) => {
      const task = tasks.byCode(qrCode)
      if (task) return { type: task.status === '0' ? '1' : '11', orderCode: task.order.orderCode }
      if (orders.some(order => order.orderCode === qrCode)) return { type: '2', orderCode: qrCode }
      // A code made of an order code and the suffix -B1 leads back to that order, but with its own
      // reply type.
      const order = orders.find(({ orderCode }) => `${orderCode}-B1` === qrCode)
      if (order) return { type: '3', orderCode: order.orderCode }
      // Number of the request or stock-out document that issues material to a task.
      const request = requests.all.find(({ requestNo, issue }) => [requestNo, issue?.stockOutNo].includes(qrCode))
      // Only the first line of the request is followed to a task. The orderCode of this reply then
      // holds the task code, not the code of the order.
      const requestTask = tasks.byCode(request?.lines[0]?.taskCode ?? '')
      return requestTask ? { type: requestTask.status === '0' ? '4' : '41', orderCode: requestTask.code } : refuse(700, '')
    },
    'ime/web/kzrMeWorkOrderProduction/getProcessTaskList': ({ qrCode }: { qrCode: string }, { user }) => {
      const order = orders.find(({ orderCode }) => orderCode === qrCode)
      if (order?.status === '3') return envelope({ code: 200, msg: '工单已关闭', data: { actionType: '3' } })
      // An unknown code leaves the order undefined, which matches no task and gives an empty list.
      // Finished tasks stay in this list.
      return { detailList: tasks.all.filter(task => task.order === order).map(task => workshopTaskView(factory, task, user)) }
    },
    'ime/web/kzrMeWorkOrderProduction/setTaskFinish': ({ id }: { id: string }) => {
      const task = tasks.all.find(candidate => candidate.id === id)
      if (!task) return unknownTask
      task.isFinished = true
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkShop': () => workshopList,
    'ime/web/kzrMeWorkOrderOperateRecord/getOpselect': () => processes,
    'ime/web/kzrMeWorkOrderProduction/getRouteOpDocumentListByStatus': () => documents,
    'ime/web/kzrMeWorkOrderProduction/getRouteOpDocumentList': () => documents,
  }
}
