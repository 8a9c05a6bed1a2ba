import type { Ids } from '../ids'
import { timeText } from '../records'
import type { ProductionTask } from './tasks'

export interface Parameter {
  paramName: string
  paramValue: string | number
}
/** Parameter values that were recorded for a task at one time. */
export interface ParameterSet {
  operateTimes: string
  time: string
  detailList: (Parameter & { isNew: boolean })[]
}

/** Parameters of each process with their usual values, if any. Packing (P60) has no parameters. */
const processParameters: Record<string, Record<string, string>> = {
  P10: { '切割速度(mm/min)': '', '气体压力(MPa)': '0.8' },
  P20: { '主轴转速(r/min)': '', '进给量(mm/r)': '' },
  P30: { '主轴转速(r/min)': '', '进给量(mm/r)': '' },
  P40: { '炉温(℃)': '', '保温时间(min)': '' },
  P50: { '砂轮转速(r/min)': '' },
}
/** Additional parameters that the machines of a process offer. */
const machineParameters: Record<string, Record<string, string>> = { P30: { '切削液压力(MPa)': '' } }

/** Process parameters of the production tasks. */
export function createParameters({ newId }: Ids, [firstTask]: ProductionTask[]) {
  const sets = new Map<ProductionTask, ParameterSet[]>()
  /** Tasks that have adopted the additional parameters of their machines. */
  const syncedTasks = new Set<ProductionTask>()

  const setOf = (detailList: Parameter[], time = timeText()): ParameterSet => ({
    operateTimes: newId('operateTimes'),
    time,
    detailList: detailList.map(({ paramName, paramValue }) => ({ paramName, paramValue, isNew: false })),
  })
  const listOf = (values: Record<string, string> = {}): Parameter[] =>
    Object.entries(values).map(([paramName, paramValue]) => ({ paramName, paramValue }))
  const parametersWithMachine = ({ process: { processCode } }: ProductionTask) =>
    listOf({ ...processParameters[processCode], ...machineParameters[processCode] })
  const parametersOf = (task: ProductionTask) =>
    syncedTasks.has(task) ? parametersWithMachine(task) : listOf(processParameters[task.process.processCode])
  const setsOf = (task: ProductionTask) => sets.get(task) ?? []

  const initialValues = [1200, 0.75]
  const initialParameters = parametersOf(firstTask).map((parameter, at) => ({ ...parameter, paramValue: initialValues[at] }))
  sets.set(firstTask, [setOf(initialParameters, firstTask.startTime)])

  return {
    parametersOf,
    parametersWithMachine,
    sync: (task: ProductionTask) => void syncedTasks.add(task),
    setsOf,
    add: (task: ProductionTask, list: Parameter[]) => void sets.set(task, [...setsOf(task), setOf(list)]),
    /** Returns false if no such set exists. */
    remove(task: ProductionTask, operateTimes: string) {
      const remainingSets = setsOf(task).filter(set => set.operateTimes !== operateTimes)
      const isFound = remainingSets.length < setsOf(task).length
      sets.set(task, remainingSets)
      return isFound
    },
  }
}
