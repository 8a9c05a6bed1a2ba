import { currentUser } from '@/api/userInfo'
import type { Worker } from '../records'

export interface WorkerGroup {
  code: string
  name: string
  workers: Worker[]
}

/** Some have no name yet. */
const named = <Known extends Worker>(worker: Known): Known => ({ ...worker, name: worker.name || String(worker.employeeNo) })

/** The workers of all workshops, out of a reply that has each workshop as "code#name". */
export const workerGroups = (reply: Record<string, Worker[] | null> | null | undefined): WorkerGroup[] =>
  Object.entries(reply ?? {}).map(([key, workers]) => {
    const [code, ...name] = key.split('#')
    return { code, name: name.join('#'), workers: (workers ?? []).map(named) }
  })

/** Their numbers tell workers apart, and come as texts or as numbers. */
export const numberOf = ({ employeeNo }: Worker) => String(employeeNo)

/** Some belong to several workshops. */
export function eachOnce<Known extends Worker>(workers: Known[]): Known[] {
  const known = new Map<string, Known>()
  for (const worker of workers) if (!known.has(numberOf(worker))) known.set(numberOf(worker), named(worker))
  return [...known.values()]
}

/** Whoever has signed in, if he is one of them, or if nobody is known. */
export function signedIn(workers: Worker[]): Worker[] {
  const { userAccount, userName } = currentUser()
  if (!userAccount) return []
  if (!workers.length) return [named({ employeeNo: userAccount, name: userName ?? '' })]
  const own = workers.find(worker => [numberOf(worker), worker.name].includes(userAccount))
  return own ? [own] : []
}

/** As services keep them: side by side in two texts. */
export const joinedWorkers = (workers: Worker[]) => ({
  repWorkAccount: workers.map(({ employeeNo }) => employeeNo).join(','),
  repWorkName: workers.map(({ name }) => name).join(','),
})
