import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { stateOf, type Task } from '../../quality/tasks'
import { timeText } from '../../records'
import { unknownTask } from './tasks'

interface Asked {
  productionOrderCode: string
}
interface Parameter {
  paramName: string
  paramValue: string | number
}
interface ParameterSet {
  operateTimes: string
  time: string
  detailList: (Parameter & { isNew: boolean })[]
}

/** What is watched while a process runs, with the usual value where there is one. Packing has nothing of the kind. */
const watched: Record<string, Record<string, string>> = {
  P10: { '切割速度(mm/min)': '', '气体压力(MPa)': '0.8' },
  P20: { '主轴转速(r/min)': '', '进给量(mm/r)': '' },
  P30: { '主轴转速(r/min)': '', '进给量(mm/r)': '' },
  P40: { '炉温(℃)': '', '保温时间(min)': '' },
  P50: { '砂轮转速(r/min)': '' },
}

const scenarioNames: Record<string, string> = { 2: '完工检验', 5: '首件检验' }
const results: Record<string, string> = { 1: '合格', 2: '不合格' }
const resultOf = (task: Task) => (stateOf(task) === '4' && results[task.checkoutResult]) || '待检测'

/** What happens between feeding and reporting: parameters, inspections and moulds. */
export const workOnTasks: Trade = ({ production: { tasks, moulds }, inspections, newId, keyOf }) => {
  const sets = new Map<ProductionTask, ParameterSet[]>()
  const setOf = (detailList: Parameter[], time = timeText()): ParameterSet => ({
    operateTimes: newId('operateTimes'),
    time,
    detailList: detailList.map(({ paramName, paramValue }) => ({ paramName, paramValue, isNew: false })),
  })
  const usual = ({ process }: ProductionTask): Parameter[] =>
    Object.entries(watched[process.processCode] ?? {}).map(([paramName, paramValue]) => ({ paramName, paramValue }))
  const [first] = tasks.all
  const begun = [1200, 0.75]
  sets.set(first, [
    setOf(
      usual(first).map((parameter, at) => ({ ...parameter, paramValue: begun[at] })),
      first.startTime,
    ),
  ])

  const taskOfMould = (id: string) => tasks.all.find(task => keyOf('taskMould', task.id) === id)

  return {
    'me/kzrMeWorkOrderProduction/paramProduct': ({ productionOrderCode }: Asked) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      return {
        orderCode: task.order.orderCode,
        processCode: task.process.processCode,
        productionOrderCode,
        paramList: usual(task),
        recordList: sets.get(task) ?? [],
      }
    },
    'me/kzrMeWorkOrderProduction/paramInsert': ({ productionOrderCode, paramList }: Asked & { paramList: Parameter[] }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      sets.set(task, [...(sets.get(task) ?? []), setOf(paramList)])
    },
    'me/kzrMeWorkOrderProduction/paramDelete': ({ productionOrderCode, operateTimes }: Asked & { operateTimes: string }) => {
      const task = tasks.byCode(productionOrderCode)
      const known = (task && sets.get(task)) ?? []
      if (!task || !known.some(set => set.operateTimes === operateTimes)) return refuse(400, '参数记录不存在')
      sets.set(
        task,
        known.filter(set => set.operateTimes !== operateTimes),
      )
    },

    'me/kzrMeWorkOrderProduction/qualityListByBusiness': (
      { productionOrderCode, businessScenario }: Asked & { businessScenario: string },
      { user },
    ) =>
      inspections
        .tasksOf(user)
        .filter(task => task.taskCode === productionOrderCode && task.businessScenario === Number(businessScenario))
        .map(task => ({
          checkoutCode: task.checkoutCode,
          businessScenarioStr: scenarioNames[businessScenario],
          checkoutResultStr: resultOf(task),
        })),
    // The first piece comes first, then all that is finished.
    'me/kzrMeWorkOrderProduction/quality': ({ productionOrderCode }: Asked, { user }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      const hadFirst = inspections
        .tasksOf(user)
        .some(({ taskCode, businessScenario }) => taskCode === productionOrderCode && businessScenario === 5)
      // Production waits for it: its result needs no approval.
      tasks.inspect(user, task, hadFirst ? 2 : 5).isAudit = '1'
    },

    'me/kzrMeWorkOrderProduction/getUpperMoldInfo': ({ productionOrderCode }: Asked) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      return {
        id: keyOf('taskMould', task.id),
        moldNo: task.mounted?.moldNo ?? '',
        productCode: task.order.materialNo,
        productionModeNo: task.mould?.moldNo ?? '',
      }
    },
    'me/kzrMeWorkOrderProduction/upperMold': ({ id, moldId }: { id: string; moldId: string }) => {
      const [task, mould] = [taskOfMould(id), moulds.find(known => known.id === moldId)]
      if (!task || !mould) return refuse(400, '模具不存在')
      if (task.mounted || tasks.all.some(({ mounted }) => mounted === mould)) return refuse(400, '模具已上模')
      task.mounted = mould
    },
    'me/kzrMeWorkOrderProduction/unloadMold': ({ id, moldNo }: { id: string; moldNo: string }) => {
      const task = taskOfMould(id)
      if (task?.mounted?.moldNo !== moldNo) return refuse(400, '模具未上模')
      task.mounted = undefined
    },
  }
}
