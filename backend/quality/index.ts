import { accountOf } from '../accounts'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { firstInspections, newInspection, type Inspection } from './newer'
import { firstTasks, orderedTask, stateOf, type Task } from './tasks'

/** Acceptance of a bad batch. */
export const concession = '让步接收'
export const handlings = ['合格入库', concession, '返工', '退货', '报废']

/** Ways to handle a batch, for each scenario. */
const firstSchemes = ({ newId }: Ids) =>
  [1, 2, 3, 4, 5].flatMap(businessScenario =>
    handlings.map(processMode => ({
      id: newId('processScheme'),
      businessScenario,
      processMode,
    })),
  )

/** Whether a user works with the newer inspections only. */
export const hasNewerInspections = (user: Person) => ['vantrel', 'lumbrisk'].includes(accountOf(user).account)

/** Inspections of the factory. Other parts of the backend order inspections here. */
export function createInspections(ids: Ids) {
  const schemes = firstSchemes(ids)
  const schemeOf = (scenario: number, handling: string) =>
    schemes.find(({ businessScenario, processMode }) => businessScenario === scenario && processMode === handling)!.id

  /** Inspection tasks by account, created at the first access. */
  const tasksByAccount = new Map<string, Task[]>()
  function tasksOf(user: Person) {
    const tasks = tasksByAccount.get(user.account) ?? firstTasks(ids, user, schemeOf)
    tasksByAccount.set(user.account, tasks)
    return tasks
  }

  /** Newer inspections by account, created at the first access. */
  const newerByAccount = new Map<string, Inspection[]>()
  function newerOf(user: Person) {
    const inspections = newerByAccount.get(user.account) ?? firstInspections(ids, user)
    newerByAccount.set(user.account, inspections)
    return inspections
  }

  return {
    schemes,
    tasksOf,
    /** Orders an inspection. `scenario`: 1 incoming goods, 2 finished goods, 3 outgoing goods, 4 patrol, 5 first article. */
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
    /** Removes the inspections of a delivery that the warehouse no longer issues, except those with a submitted result. */
    forgetDelivery(user: Person, deliveryNo: string) {
      tasksByAccount.set(
        user.account,
        tasksOf(user).filter(task => task.omDeliverOrder !== deliveryNo || ['4', '5'].includes(stateOf(task))),
      )
      newerByAccount.set(
        user.account,
        newerOf(user).filter(inspection => inspection.sendOutNo !== deliveryNo || inspection.inspResult),
      )
    },
    /** Id of the inspection with this number, older or newer. */
    idOf: (user: Person, number: string) =>
      tasksOf(user).find(({ checkoutCode }) => checkoutCode === number)?.id ??
      newerOf(user).find(({ inspDocNo }) => inspDocNo === number)?.id,
  }
}

export type Inspections = ReturnType<typeof createInspections>
