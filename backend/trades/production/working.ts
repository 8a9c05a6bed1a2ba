import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Parameter } from '../../production/parameters'
import { stateOf, type Task } from '../../quality/tasks'
import { unknownTask } from './tasks'

interface Asked {
  productionOrderCode: string
}
const scenarioNames: Record<string, string> = { 2: '完工检验', 5: '首件检验' }
const results: Record<string, string> = { 1: '合格', 2: '不合格' }
const resultOf = (task: Task) => (stateOf(task) === '4' && results[task.checkoutResult]) || '待检测'

/** What happens between feeding and reporting: parameters, inspections and moulds. */
export const workOnTasks: Trade = ({ production: { tasks, moulds, parameters }, inspections, keyOf }) => {
  const taskOfMould = (id: string) => tasks.all.find(task => keyOf('taskMould', task.id) === id)

  return {
    'me/kzrMeWorkOrderProduction/paramProduct': ({ productionOrderCode }: Asked) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      return {
        orderCode: task.order.orderCode,
        processCode: task.process.processCode,
        productionOrderCode,
        paramList: parameters.of(task),
        recordList: parameters.setsOf(task),
      }
    },
    'me/kzrMeWorkOrderProduction/paramInsert': ({ productionOrderCode, paramList }: Asked & { paramList: Parameter[] }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return unknownTask
      parameters.add(task, paramList)
    },
    'me/kzrMeWorkOrderProduction/paramDelete': ({ productionOrderCode, operateTimes }: Asked & { operateTimes: string }) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task || !parameters.drop(task, operateTimes)) return refuse(400, '参数记录不存在')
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
      if (task.mounted || tasks.isMounted(mould)) return refuse(400, '模具已上模')
      task.mounted = mould
    },
    'me/kzrMeWorkOrderProduction/unloadMold': ({ id, moldNo }: { id: string; moldNo: string }) => {
      const task = taskOfMould(id)
      if (task?.mounted?.moldNo !== moldNo) return refuse(400, '模具未上模')
      task.mounted = undefined
    },
  }
}
