import type { Ids } from '../ids'
import { timeText } from '../records'
import type { ProductionTask } from './tasks'

export interface Parameter {
  paramName: string
  paramValue: string | number
}
/** What a task ran with at a time. */
export interface ParameterSet {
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
/** What the machines of a process can tell beyond that. */
const offered: Record<string, Record<string, string>> = { P30: { '切削液压力(MPa)': '' } }

/** What tasks run with. */
export function createParameters({ newId }: Ids, [first]: ProductionTask[]) {
  const sets = new Map<ProductionTask, ParameterSet[]>()
  /** Those that have taken over what their machine offers. */
  const synced = new Set<ProductionTask>()

  const setOf = (detailList: Parameter[], time = timeText()): ParameterSet => ({
    operateTimes: newId('operateTimes'),
    time,
    detailList: detailList.map(({ paramName, paramValue }) => ({ paramName, paramValue, isNew: false })),
  })
  const listOf = (values: Record<string, string> = {}): Parameter[] =>
    Object.entries(values).map(([paramName, paramValue]) => ({ paramName, paramValue }))
  const offeredTo = ({ process: { processCode } }: ProductionTask) => listOf({ ...watched[processCode], ...offered[processCode] })
  const of = (task: ProductionTask) => (synced.has(task) ? offeredTo(task) : listOf(watched[task.process.processCode]))
  const setsOf = (task: ProductionTask) => sets.get(task) ?? []

  const begun = [1200, 0.75]
  const ranWith = of(first).map((parameter, at) => ({ ...parameter, paramValue: begun[at] }))
  sets.set(first, [setOf(ranWith, first.startTime)])

  return {
    of,
    offeredTo,
    sync: (task: ProductionTask) => void synced.add(task),
    setsOf,
    add: (task: ProductionTask, list: Parameter[]) => void sets.set(task, [...setsOf(task), setOf(list)]),
    /** False: there is none. */
    drop(task: ProductionTask, operateTimes: string) {
      const left = setsOf(task).filter(set => set.operateTimes !== operateTimes)
      const isThere = left.length < setsOf(task).length
      sets.set(task, left)
      return isThere
    },
  }
}
