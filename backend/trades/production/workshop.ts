/*
 * Extends the common task row for the page of a single task, and serves what its tabs share:
 * settings, shifts, workers and machines. `getTaskDetail` finds the task through `taskHandler` and
 * passes it with the user to `workshopTaskView`, which builds on `taskView`. Only `setTaskStart`
 * changes a task. Creating the trade also adds its entry to the shared links.
 */
import { accountOf, type Edition } from '../../accounts'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import { colleaguesOf, type Person } from '../../people'
import { prodLines } from '../../production/machines'
import { switchesOf } from '../../production/switches'
import type { ProductionTask } from '../../production/tasks'
import { shifts } from './classes'
import { taskHandler, taskView } from './tasks'
import { inWorkshops, workerView, workersFor } from './workers'

/** Editions in which a task has one page with tabs. */
export const workshopEditions: Edition[] = ['vantrel', 'lumbrisk']

/** A task as the services of vantrel and lumbrisk return it. Their task list names the status `productionStatus` instead. */
export function workshopTaskView(factory: Factory, task: ProductionTask, user: Person) {
  // The workshop of the task is used to find its line, the process to choose the remark and the
  // characteristic.
  const { order, process, workshopCode } = task
  // Spread first in the result, so that the fields after it replace `status`, `productionStatus`
  // and `modeCavity`.
  const view = taskView(task)
  // The user and the first other worker of the production department. Codes and names are joined
  // from the same list, so their positions correspond.
  const operators = workersFor(factory, user).slice(0, 2)
  // The first line of the workshop. A workshop without lines leaves the code and name of the line
  // undefined.
  const line = prodLines.find(prodLine => prodLine.workshopCode === workshopCode)
  return {
    ...view,
    status: task.isFinished ? '2' : task.status,
    productionStatus: undefined,
    // Empty, since the number of pieces per shot is taken from the mounted mould.
    modeCavity: '',
    processSeq: Number(task.code.split('#')[1]),
    processRemark: process.processCode === 'P30' ? '外圆跳动不大于 0.02' : '',
    opCharacteristic: process.processCode === 'P30' ? JSON.stringify([{ label: '公差', value: '±0.02' }]) : '',
    imgUrl: '',
    factoryCode: 'F1',
    routeCode: `GY-${order.materialNo}`,
    productLineCode: line?.plCode,
    productLineName: line?.plDesc,
    operatorCode: operators.map(({ employeeNo }) => employeeNo).join(','),
    operatorBy: operators.map(({ name }) => name).join(','),
    operatorList: operators,
    ingredientsBatch: `${order.orderCode}-B1`,
    batchPropertyList: [],
    standardWorking: 8,
  }
}

/** Services that all tabs of a task page use. */
export const workshopTasks: Trade = factory => {
  const { links, production, people } = factory
  const { machines } = production
  // Takes the request body, finds the task and answers with a refusal if there is none, so the
  // handlers below need no check of their own.
  const withTask = taskHandler(factory)
  links.push({
    module: 'me',
    name: '生产管理',
    buttons: ['btn_record_remove'],
    links: [['生产报工', 'production-report/index', ...workshopEditions]],
  })

  return {
    'ime/web/KzrWmSystemSetting/query': (_: unknown, { user }) => ({
      upDownMachine: '1',
      controlProcessStock: '0',
      quotaPickNeedTask: '1',
      reportByPickList: people.filter(({ account }) => account === 'vantrel').map(({ id }) => ({ id })),
      uncheckMiddleProcess: '0',
      controlFixedQuantity: '0',
      repUserSingleSelect: '0',
      reportAuthSwitch: accountOf(user).account === 'vantrel' ? '1' : '0',
      reportAuthPersonList: [],
    }),
    'ime/web/KzrWmSystemSetting/queryProcessSystem': ({ processCode }: { processCode: string }) => switchesOf(processCode),
    'ime/web/kzrMeWorkOrderProduction/getTaskDetail': withTask((task, _, { user }) => workshopTaskView(factory, task, user)),
    'ime/web/kzrMeWorkOrderProduction/setTaskStart': withTask(task => {
      // Either sign of completion blocks the start. A paused task passes, so the same service also
      // resumes work.
      if (task.status === '3' || task.isFinished) return refuse(400, '生产任务已完成')
      task.status = '1'
    }),
    'ime/web/basic/queryShiftList': () => shifts,
    'ime/web/kzrMeWorkReportUser/queryReportUserList': (_: unknown, { user }) => {
      // The user is at index 0, which the next statement relies on.
      const ownWorkers = workersFor(factory, user)
      // Lists are assigned by position: the first workshop gets the user and the production
      // department, the second the colleagues except the first, with the user at the end.
      return inWorkshops(ownWorkers, [...colleaguesOf(people).slice(1).map(workerView), ownWorkers[0]])
    },
    'ime/web/kzrMeWorkOrderOperateRecord/getDeviceList': () =>
      machines.map(({ deviceCode, deviceName }) => ({ itemCode: deviceCode, itemName: deviceName })),
  }
}
