import { envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { processes } from '../../production/processes'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { samplePaths } from '../files'
import { unknownTask } from './tasks'
import { workshopList } from './workplaces'
import { workshopTaskView } from './workshop'

interface Asked {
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

const holds = (text = '', part = '') => text.includes(part)
const isAmong = (code = '', codes: string[] = []) => !codes.length || codes.includes(code)

const documents = Object.entries(samplePaths).map(([name, path]) => {
  const [title, ending] = name.split('.')
  // The file service puts the time behind a name.
  return {
    dName: `${title}20260105093000.${ending}`,
    fileUrl: '/backend/files/me/file/DownloadApp/',
    acPic: path.replace('/uploads/', ''),
  }
})

/** How people find the tasks that they work on page by page, and what their cards lead to. */
export const workshopLists: Trade = factory => {
  const { tasks, orders, requests } = factory.production
  const isOpen = ({ status, isFinished }: ProductionTask) => status !== '3' && !isFinished

  return {
    'ime/web/kzrMeWorkOrderOperateRecord/queryWorkOrderTaskListApp': (asked: Asked, { user }) =>
      pageOf(
        tasks.all
          .filter(isOpen)
          .map(task => ({ ...workshopTaskView(factory, task, user), status: undefined, productionStatus: task.status }))
          .filter(
            task =>
              [task.productionOrderCode, task.productName, task.processName].some(text => holds(text, asked.keyword)) &&
              isAmong(task.processCode, asked.processCodeList) &&
              holds(task.productCode, asked.productCode) &&
              holds(task.productName, asked.productName) &&
              (!asked.startTime || task.planStartTime >= asked.startTime) &&
              (!asked.endTime || task.planStartTime.slice(0, 10) <= asked.endTime) &&
              isAmong(task.workShopCode, asked.workShopCodeList) &&
              (!asked.workShopCode || task.workShopCode === asked.workShopCode) &&
              isAmong(task.productionEquip, asked.deviceName) &&
              (!asked.operatorsBy?.length || task.operatorList.some(({ employeeNo }) => asked.operatorsBy!.includes(employeeNo))),
          ),
        asked,
      ),
    'ime/web/kzrMeWorkOrderOperateRecord/scanCodeSearch': ({ qrCode }: { qrCode: string }) => {
      const task = tasks.byCode(qrCode)
      if (task) return { type: task.status === '0' ? '1' : '11', orderCode: task.order.orderCode }
      if (orders.some(order => order.orderCode === qrCode)) return { type: '2', orderCode: qrCode }
      const order = orders.find(({ orderCode }) => `${orderCode}-B1` === qrCode)
      if (order) return { type: '3', orderCode: order.orderCode }
      // The document by which material is issued to a task.
      const request = requests.all.find(({ requestNo, issue }) => [requestNo, issue?.stockOutNo].includes(qrCode))
      const fed = tasks.byCode(request?.lines[0]?.taskCode ?? '')
      return fed ? { type: fed.status === '0' ? '4' : '41', orderCode: fed.code } : refuse(700, '')
    },
    'ime/web/kzrMeWorkOrderProduction/getProcessTaskList': ({ qrCode }: { qrCode: string }, { user }) => {
      const order = orders.find(({ orderCode }) => orderCode === qrCode)
      if (order?.status === '3') return envelope({ code: 200, msg: '工单已关闭', data: { actionType: '3' } })
      return { detailList: tasks.all.filter(task => task.order === order).map(task => workshopTaskView(factory, task, user)) }
    },
    'ime/web/kzrMeWorkOrderProduction/setTaskFinish': ({ id }: { id: string }) => {
      const task = tasks.all.find(each => each.id === id)
      if (!task) return unknownTask
      task.isFinished = true
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkShop': () => workshopList,
    'ime/web/kzrMeWorkOrderOperateRecord/getOpselect': () => processes,
    'ime/web/kzrMeWorkOrderProduction/getRouteOpDocumentListByStatus': () => documents,
    'ime/web/kzrMeWorkOrderProduction/getRouteOpDocumentList': () => documents,
  }
}
