import type { AllocatedProcess, AllocationProcessRecord, AllocationWorker } from '../records'

type Step = AllocationProcessRecord

/** Some have the same name, and a service may give no account: then all that it says of them tells them apart. */
export const keyOfWorker = (worker: AllocationWorker) => worker.repWorkAccount || Object.values(worker).join()
const workersOf = ({ userListToShow }: Step) => (userListToShow ?? []).map(keyOfWorker)

const nameOf = ({ processId, id, processCode, processName }: Step) => String(processId || id || processCode || processName)
/**
 * A choice belongs to its step and not to its place in what is shown: of `all` steps, a search leaves some out, and some of their
 * workers. Steps of one name without an id follow one another as in `all`.
 */
export function keysOf(shown: Step[], all = shown): string[] {
  let next = 0
  return shown.map(step => {
    const isIt = (other: Step, at: number) =>
      at >= next && nameOf(other) === nameOf(step) && workersOf(step).every(worker => workersOf(other).includes(worker))
    const at = all.findIndex(isIt)
    next = at + 1
    const before = all.slice(0, Math.max(at, 0)).filter(other => nameOf(other) === nameOf(step)).length
    return before ? `${nameOf(step)}/${before}` : nameOf(step)
  })
}

/** Who gets the good pieces of each step. */
export type Choices = Record<string, AllocationWorker>

export function choicesIn(allocated: AllocatedProcess[]): Choices {
  const keys = keysOf(allocated)
  return Object.fromEntries(allocated.flatMap(({ userList }, at) => userList.slice(0, 1).map(worker => [keys[at], worker])))
}

/** Whoever got them so far, else the first who can. Somebody who can no longer be chosen has to be replaced by the user. */
export function choicesFor(steps: Step[], earlier: Choices): Choices {
  const keys = keysOf(steps)
  const chosen = ({ userListToShow }: Step, at: number) => {
    const before = earlier[keys[at]] as AllocationWorker | undefined
    return (userListToShow ?? []).filter(worker => !before || keyOfWorker(worker) === keyOfWorker(before))
  }
  return choicesIn(steps.map((step, at) => ({ ...step, userList: chosen(step, at) })))
}

export function allocate(steps: Step[], choices: Choices): AllocatedProcess[] {
  const keys = keysOf(steps)
  return steps.map((step, at) => ({ ...step, userList: keys[at] in choices ? [choices[keys[at]]] : [] }))
}

/** Where nobody can be chosen, nobody has to be. */
export const isComplete = (steps: Step[], choices: Choices) =>
  allocate(steps, choices).every(({ userListToShow, userList }) => !userListToShow?.length || userList.length)

/** The steps with such a name, and those with such workers. */
export const matching = (steps: Step[], text: string): Step[] =>
  steps.flatMap(step => {
    if (step.processName.includes(text)) return step
    const userListToShow = (step.userListToShow ?? []).filter(({ repWorkName }) => repWorkName.includes(text))
    return userListToShow.length ? { ...step, userListToShow } : []
  })
