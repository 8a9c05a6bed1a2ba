/*
 * Sets up mould storage, repairs, spot checks and upkeep on one shared array of moulds, so a state
 * changed by one part is seen by the others. Example documents come before the example repairs,
 * because they collect moulds by their "out" state, which a repair would replace.
 */
import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Mould } from '../production/moulds'
import { createSpotChecks } from './checks'
import { addFirstDocuments } from './firstDocuments'
import { addFirstRepairs } from './firstRepairs'
import { createMouldRepairs } from './repairs'
import { createMouldStore } from './store'
import { createUpkeeps } from './upkeep'

/** Storage, repairs, spot checks and upkeep of the moulds. */
export function createMouldCare(ids: Ids, people: Person[], moulds: Mould[]) {
  const person = (name: string) => people.find(({ account }) => account === name)!
  const store = createMouldStore(ids, moulds)
  addFirstDocuments(ids, store, moulds, person('dengwei'), person('hanxue'))
  const repairs = createMouldRepairs(ids, moulds)
  const repairer = person('dengwei')
  // Seven moulds, indexes 12 to 18, for seven states.
  addFirstRepairs(repairs, moulds.slice(12, 19), ['7', '6', '5', '4', '3', '2', '1'], {
    requester: person('hanxue'),
    repairer,
    hoursAgo: 110,
  })
  const usersWithRepairs = new Set<string>()
  return {
    moulds,
    store,
    repairs,
    /** All repair orders. The first call for a user adds some that this user has requested. */
    repairsFor(user: Person) {
      if (!usersWithRepairs.has(user.id)) {
        // Remembered by id, so later calls return the list without adding the examples again.
        usersWithRepairs.add(user.id)
        // Continues at index 19, past the moulds used above, with five moulds for five states.
        addFirstRepairs(repairs, moulds.slice(19, 24), ['6', '5', '3', '2', '1'], { requester: user, repairer, hoursAgo: 45 })
      }
      return repairs.orders
    },
    ...createSpotChecks(ids, moulds, repairs, people),
    ...createUpkeeps(ids, moulds),
  }
}
