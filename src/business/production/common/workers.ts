import { currentUser } from '@/api/userInfo'
import type { Worker } from '../records'

export interface WorkerGroup {
  code: string
  name: string
  workers: Worker[]
}

/** Uses the number as the name of a worker without one. */
const withName = <Known extends Worker>(worker: Known): Known => ({ ...worker, name: worker.name || String(worker.employeeNo) })

/** Workers of all workshops, from a reply whose keys have the form "code#name". */
export const workerGroups = (reply: Record<string, Worker[] | null> | null | undefined): WorkerGroup[] =>
  Object.entries(reply ?? {}).map(([key, workers]) => {
    const [code, ...name] = key.split('#')
    return { code, name: name.join('#'), workers: (workers ?? []).map(withName) }
  })

/** Unique number of a worker. Services send it as a string or as a number. */
export const numberOf = ({ employeeNo }: Worker) => String(employeeNo)

/** Removes duplicates: a worker can belong to several workshops. */
export function uniqueWorkers<Known extends Worker>(workers: Known[]): Known[] {
  const workersByNumber = new Map<string, Known>()
  for (const worker of workers)
    if (!workersByNumber.has(numberOf(worker))) workersByNumber.set(numberOf(worker), withName(worker))
  return [...workersByNumber.values()]
}

/** The signed-in user, if listed in `workers` or if that list is empty. Otherwise an empty list. */
export function signedInWorkers(workers: Worker[]): Worker[] {
  const { userAccount, userName } = currentUser()
  if (!userAccount) return []
  if (!workers.length) return [withName({ employeeNo: userAccount, name: userName ?? '' })]
  const signedInWorker = workers.find(worker => [numberOf(worker), worker.name].includes(userAccount))
  return signedInWorker ? [signedInWorker] : []
}

/** Numbers and names of the workers, joined by "," as services store them. */
export const workersToText = (workers: Worker[]) => ({
  repWorkAccount: workers.map(({ employeeNo }) => employeeNo).join(','),
  repWorkName: workers.map(({ name }) => name).join(','),
})
