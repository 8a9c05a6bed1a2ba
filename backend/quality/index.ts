import { accountOf } from '../accounts'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { firstInspections, newInspection, type Inspection } from './newer'
import { firstTasks, orderedTask, stateOf, type Task } from './tasks'

/** A bad batch may be taken all the same. */
export const concession = '让步接收'
export const handlings = ['合格入库', concession, '返工', '退货', '报废']

/** What becomes of a batch, for each scenario. */
const firstSchemes = ({ newId }: Ids) =>
  [1, 2, 3, 4, 5].flatMap(businessScenario =>
    handlings.map(processMode => ({
      id: newId('processScheme'),
      businessScenario,
      processMode,
    })),
  )

/** Whose inspections are all newer ones. */
export const hasNewerInspections = (user: Person) => ['vantrel', 'lumbrisk'].includes(accountOf(user).account)

/** The inspections of the factory. Whoever has goods or work to be inspected orders one here. */
export function createInspections(ids: Ids) {
  const schemes = firstSchemes(ids)
  const schemeOf = (scenario: number, handling: string) =>
    schemes.find(({ businessScenario, processMode }) => businessScenario === scenario && processMode === handling)!.id

  /** The tasks of each user who has asked for any. */
  const books = new Map<string, Task[]>()
  function tasksOf(user: Person) {
    const tasks = books.get(user.account) ?? firstTasks(ids, user, schemeOf)
    books.set(user.account, tasks)
    return tasks
  }

  /** The same for the newer inspections. */
  const newerBooks = new Map<string, Inspection[]>()
  function newerOf(user: Person) {
    const found = newerBooks.get(user.account) ?? firstInspections(ids, user)
    newerBooks.set(user.account, found)
    return found
  }

  return {
    schemes,
    tasksOf,
    /** `scenario`: 1 for what arrived, 2 for what is finished, 3 for what leaves, 4 for a patrol, 5 for a first article. */
    order(user: Person, scenario: number, materialNo: string, more: Partial<Task>) {
      const task = orderedTask(ids, scenario, materialNo, more)
      tasksOf(user).unshift(task)
      return task
    },
    newerOf,
    orderNewer(user: Person, materialNo: string, more: Partial<Inspection>) {
      const inspection = newInspection(ids, materialNo, more)
      newerOf(user).unshift(inspection)
      return inspection
    },
    /** The goods of a delivery stay here. What was inspected until then stays on record. */
    forgetDelivery(user: Person, deliveryNo: string) {
      books.set(
        user.account,
        tasksOf(user).filter(task => task.omDeliverOrder !== deliveryNo || ['4', '5'].includes(stateOf(task))),
      )
      newerBooks.set(
        user.account,
        newerOf(user).filter(inspection => inspection.sendOutNo !== deliveryNo || inspection.inspResult),
      )
    },
    /** That with the number, in either book. */
    idOf: (user: Person, number: string) =>
      tasksOf(user).find(({ checkoutCode }) => checkoutCode === number)?.id ??
      newerOf(user).find(({ inspDocNo }) => inspDocNo === number)?.id,
  }
}

export type Inspections = ReturnType<typeof createInspections>
