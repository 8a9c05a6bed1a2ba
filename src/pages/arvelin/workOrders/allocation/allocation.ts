import type { AllocatedProcess, AllocationProcessRecord, AllocationWorker } from '../records'

type Step = AllocationProcessRecord

/**
 * Identifies a worker: by the account, or by all fields if the service sends none, since several workers can have the same name.
 */
export const keyOfWorker = (worker: AllocationWorker) => worker.repWorkAccount || Object.values(worker).join()
const workersOf = ({ userListToShow }: Step) => (userListToShow ?? []).map(keyOfWorker)

const idOrNameOf = ({ processId, id, processCode, processName }: Step) => String(processId || id || processCode || processName)
/**
 * Keys that identify steps independently of their position. `visibleSteps` can be the result of a search, without some of
 * `allSteps` and some of their workers. Steps with the same name and no id are numbered in the order of `allSteps`.
 */
export function keysOf(visibleSteps: Step[], allSteps = visibleSteps): string[] {
  let next = 0
  return visibleSteps.map(step => {
    const isSameStep = (other: Step, at: number) =>
      at >= next && idOrNameOf(other) === idOrNameOf(step) && workersOf(step).every(worker => workersOf(other).includes(worker))
    const at = allSteps.findIndex(isSameStep)
    next = at + 1
    const precedingCount = allSteps.slice(0, Math.max(at, 0)).filter(other => idOrNameOf(other) === idOrNameOf(step)).length
    return precedingCount ? `${idOrNameOf(step)}/${precedingCount}` : idOrNameOf(step)
  })
}

/** Workers who are credited with the good pieces, by the key of the step. */
export type Choices = Record<string, AllocationWorker>

export function choicesIn(allocatedSteps: AllocatedProcess[]): Choices {
  const keys = keysOf(allocatedSteps)
  return Object.fromEntries(allocatedSteps.flatMap(({ userList }, at) => userList.slice(0, 1).map(worker => [keys[at], worker])))
}

/**
 * Choices for the steps: the worker chosen earlier, else the first one. If the earlier worker is no longer available, the user
 * has to choose another one.
 */
export function choicesFor(steps: Step[], earlierChoices: Choices): Choices {
  const keys = keysOf(steps)
  const candidates = ({ userListToShow }: Step, at: number) => {
    const earlierWorker = earlierChoices[keys[at]] as AllocationWorker | undefined
    return (userListToShow ?? []).filter(worker => !earlierWorker || keyOfWorker(worker) === keyOfWorker(earlierWorker))
  }
  return choicesIn(steps.map((step, at) => ({ ...step, userList: candidates(step, at) })))
}

export function allocate(steps: Step[], choices: Choices): AllocatedProcess[] {
  const keys = keysOf(steps)
  return steps.map((step, at) => ({ ...step, userList: keys[at] in choices ? [choices[keys[at]]] : [] }))
}

/** Whether a worker is chosen for each step that has any. */
export const isComplete = (steps: Step[], choices: Choices) =>
  allocate(steps, choices).every(({ userListToShow, userList }) => !userListToShow?.length || userList.length)

/** Steps whose name contains the text, and steps with such workers, reduced to these. */
export const searchSteps = (steps: Step[], text: string): Step[] =>
  steps.flatMap(step => {
    if (step.processName.includes(text)) return step
    const userListToShow = (step.userListToShow ?? []).filter(({ repWorkName }) => repWorkName.includes(text))
    return userListToShow.length ? { ...step, userListToShow } : []
  })
