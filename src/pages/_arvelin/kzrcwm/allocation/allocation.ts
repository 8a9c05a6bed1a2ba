import type { AllocatedProcess, AllocationProcessRecord, AllocationWorker } from '../records'

type Step = Pick<AllocationProcessRecord, 'processId' | 'id' | 'processCode' | 'processName'>
/** Searches leave steps out, so a choice belongs to its step and not to its place in the list. */
export const keyOfStep = ({ processId, id, processCode, processName }: Step) =>
  String(processId || id || processCode || processName)
export const keyOfWorker = ({ repWorkAccount, repWorkName }: AllocationWorker) => String(repWorkAccount || repWorkName)

/** Who gets the good pieces of each step. */
export type Choices = Record<string, AllocationWorker>

export const choicesIn = (allocated: AllocatedProcess[]): Choices =>
  Object.fromEntries(allocated.flatMap(step => step.userList.slice(0, 1).map(worker => [keyOfStep(step), worker])))

/** Whoever got them so far, else the first who can. Somebody who can no longer be chosen has to be replaced by the user. */
export function choicesFor(steps: AllocationProcessRecord[], earlier: Choices): Choices {
  const chosen = (step: AllocationProcessRecord) => {
    const before = earlier[keyOfStep(step)] as AllocationWorker | undefined
    return (step.userListToShow ?? []).filter(worker => !before || keyOfWorker(worker) === keyOfWorker(before))
  }
  return choicesIn(steps.map(step => ({ ...step, userList: chosen(step) })))
}

/** Where nobody can be chosen, nobody has to be. */
export const isComplete = (steps: AllocationProcessRecord[], choices: Choices) =>
  steps.every(step => !step.userListToShow?.length || keyOfStep(step) in choices)

export const allocate = (steps: AllocationProcessRecord[], choices: Choices): AllocatedProcess[] =>
  steps.map(step => ({ ...step, userList: keyOfStep(step) in choices ? [choices[keyOfStep(step)]] : [] }))

/** The steps with such a name, and those with such workers. */
export const matching = (steps: AllocationProcessRecord[], text: string): AllocationProcessRecord[] =>
  steps.flatMap(step => {
    if (step.processName.includes(text)) return step
    const userListToShow = (step.userListToShow ?? []).filter(({ repWorkName }) => repWorkName.includes(text))
    return userListToShow.length ? { ...step, userListToShow } : []
  })
