/*
 * Serves the screen of a task in production: it reads and records process parameters, lists and
 * requests inspections, and mounts or unloads moulds. Most handlers are wrapped by `withTask`,
 * which hands them the task itself. The mould handlers instead receive a derived key and find the
 * task through `taskOfMould`. A mounted mould is held on the task as `mountedMould`, apart from
 * `mould`, which is reported as the production mould number.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { isUsable } from '../../production/moulds'
import type { Parameter } from '../../production/parameters'
import { stateOf, type Task } from '../../quality/tasks'
import { taskHandler, type TaskReference } from './tasks'

/**
 * The keys are the `businessScenario` values that the inspection request below passes on.
 */
const scenarioNames: Record<string, string> = { 2: '完工检验', 5: '首件检验' }
/**
 * Used only for inspections in state '4'. Before that, or without a matching result, `resultOf`
 * shows '待检测'.
 */
const results: Record<string, string> = { 1: '合格', 2: '不合格' }
const resultOf = (task: Task) => (stateOf(task) === '4' && results[task.checkoutResult]) || '待检测'

/** Services for running tasks: process parameters, inspections and moulds. */
export const runningTasks: Trade = ({ production, inspections, keyOf }) => {
  const { tasks, moulds, parameters } = production
  const withTask = taskHandler({ production })
  const taskOfMould = (id: string) => tasks.all.find(task => keyOf('taskMould', task.id) === id)

  return {
    'me/kzrMeWorkOrderProduction/paramProduct': withTask(task => ({
      orderCode: task.order.orderCode,
      processCode: task.process.processCode,
      productionOrderCode: task.code,
      paramList: parameters.parametersOf(task),
      recordList: parameters.setsOf(task),
    })),
    'me/kzrMeWorkOrderProduction/paramInsert': withTask((task, { paramList }: TaskReference & { paramList: Parameter[] }) =>
      parameters.add(task, paramList),
    ),
    'me/kzrMeWorkOrderProduction/paramDelete': withTask((task, { operateTimes }: TaskReference & { operateTimes: string }) =>
      parameters.remove(task, operateTimes) ? null : refuse(400, '参数记录不存在'),
    ),

    'me/kzrMeWorkOrderProduction/qualityListByBusiness': (
      { productionOrderCode, businessScenario }: TaskReference & { businessScenario: string },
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
    // The first request inspects the first piece, later ones the finished products.
    'me/kzrMeWorkOrderProduction/quality': withTask((task, _, { user }) => {
      // Any first-piece inspection of this task among the user's inspection tasks counts, whatever
      // its result. With none, scenario 5 is requested, otherwise 2.
      const hasFirstInspection = inspections
        .tasksOf(user)
        .some(({ taskCode, businessScenario }) => taskCode === task.code && businessScenario === 5)
      // Production waits for the result, so it needs no approval.
      tasks.inspect(user, task, hasFirstInspection ? 2 : 5).isAudit = '1'
    }),

    'me/kzrMeWorkOrderProduction/getUpperMoldInfo': withTask(task => ({
      id: keyOf('taskMould', task.id),
      moldNo: task.mountedMould?.moldNo ?? '',
      productCode: task.order.materialNo,
      productionModeNo: task.mould?.moldNo ?? '',
    })),
    'me/kzrMeWorkOrderProduction/upperMold': ({ id, moldId }: { id: string; moldId: string }) => {
      // `id` is the key given out by `getUpperMoldInfo`. It is not decoded: `taskOfMould` computes
      // the key of each task until one matches.
      const [task, mould] = [taskOfMould(id), moulds.find(candidate => candidate.id === moldId)]
      if (!task || !mould) return refuse(400, '模具不存在')
      // Keeps the pairing one to one: a task holds one mould, and a mould is mounted on one task
      // at a time.
      if (task.mountedMould || tasks.isMounted(mould)) return refuse(400, '模具已上模')
      if (!isUsable(mould)) return refuse(400, '模具正在维修或已报废')
      task.mountedMould = mould
    },
    'me/kzrMeWorkOrderProduction/unloadMold': ({ id, moldNo }: { id: string; moldNo: string }) => {
      const task = taskOfMould(id)
      // The number must be that of the mounted mould, so a request based on an outdated screen
      // does not unload another one. An unknown task or an empty mount is refused the same way.
      if (task?.mountedMould?.moldNo !== moldNo) return refuse(400, '模具未上模')
      // Clearing the field lets the task pass the check in `upperMold` again.
      task.mountedMould = undefined
    },
  }
}
