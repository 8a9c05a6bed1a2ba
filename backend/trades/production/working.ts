/*
 * Serves single tasks while they are being worked on: sets of parameters, requests for
 * inspections, and the mounting of a mould. Nothing is stored here, as the routes read and change
 * the shared state of `production` and `inspections`. The mould routes depend on each other:
 * `getUpperMoldInfo` hands out a key for the task, and the client sends it back to mount or
 * unload.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { isUsable } from '../../production/moulds'
import type { Parameter } from '../../production/parameters'
import { stateOf, type Task } from '../../quality/tasks'
import { answersOfTask, type OfTask } from './tasks'

/**
 * The keys are the values of `businessScenario`, which is also what `inspect` is given for the
 * kind of inspection.
 */
const scenarioNames: Record<string, string> = { 2: '完工检验', 5: '首件检验' }
const results: Record<string, string> = { 1: '合格', 2: '不合格' }
/**
 * A result shows only in state "4". An inspection with `checkoutResult` 2 reads as failed in that
 * state and as pending in any other.
 */
const resultOf = (task: Task) => (stateOf(task) === '4' && results[task.checkoutResult]) || '待检测'

/** What happens between feeding and reporting: parameters, inspections and moulds. */
export const workOnTasks: Trade = ({ production, inspections, keyOf }) => {
  const { tasks, moulds, parameters } = production
  const ofTask = answersOfTask({ production })
  // The key is not decoded but calculated again for each task and compared. This works only as
  // long as `keyOf` gives the same key for the same task.
  const taskOfMould = (id: string) => tasks.all.find(task => keyOf('taskMould', task.id) === id)

  return {
    'me/kzrMeWorkOrderProduction/paramProduct': ofTask(task => ({
      orderCode: task.order.orderCode,
      processCode: task.process.processCode,
      productionOrderCode: task.code,
      paramList: parameters.of(task),
      recordList: parameters.setsOf(task),
    })),
    'me/kzrMeWorkOrderProduction/paramInsert': ofTask((task, { paramList }: OfTask & { paramList: Parameter[] }) =>
      parameters.add(task, paramList),
    ),
    'me/kzrMeWorkOrderProduction/paramDelete': ofTask((task, { operateTimes }: OfTask & { operateTimes: string }) =>
      parameters.drop(task, operateTimes) ? null : refuse(400, '参数记录不存在'),
    ),

    'me/kzrMeWorkOrderProduction/qualityListByBusiness': (
      { productionOrderCode, businessScenario }: OfTask & { businessScenario: string },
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
    'me/kzrMeWorkOrderProduction/quality': ofTask((task, _, { user }) => {
      // Looks for an earlier inspection of the first piece among those listed for this user.
      // Without one, scenario 5 is requested, and after that each request is for scenario 2.
      const hadFirst = inspections
        .tasksOf(user)
        .some(({ taskCode, businessScenario }) => taskCode === task.code && businessScenario === 5)
      // Production waits for it: its result needs no approval.
      tasks.inspect(user, task, hadFirst ? 2 : 5).isAudit = '1'
    }),

    'me/kzrMeWorkOrderProduction/getUpperMoldInfo': ofTask(task => ({
      id: keyOf('taskMould', task.id),
      moldNo: task.mounted?.moldNo ?? '',
      productCode: task.order.materialNo,
      productionModeNo: task.mould?.moldNo ?? '',
    })),
    'me/kzrMeWorkOrderProduction/upperMold': ({ id, moldId }: { id: string; moldId: string }) => {
      // The task is found by its key, the mould by its plain `id`. Either one missing leads to the
      // same refusal.
      const [task, mould] = [taskOfMould(id), moulds.find(known => known.id === moldId)]
      if (!task || !mould) return refuse(400, '模具不存在')
      // Checked from both sides, since a task holds one mould and a mould must not be in two
      // places. All checks come before the assignment, so a refusal changes nothing.
      if (task.mounted || tasks.isMounted(mould)) return refuse(400, '模具已上模')
      if (!isUsable(mould)) return refuse(400, '模具正在维修或已报废')
      task.mounted = mould
    },
    'me/kzrMeWorkOrderProduction/unloadMold': ({ id, moldNo }: { id: string; moldNo: string }) => {
      const task = taskOfMould(id)
      // The client has to name the mould that it wants to take off. If another one is mounted by
      // now, or none, the request is refused and the task stays as it is.
      if (task?.mounted?.moldNo !== moldNo) return refuse(400, '模具未上模')
      task.mounted = undefined
    },
  }
}
