import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Mould } from '../production/moulds'
import { createSpotChecks } from './checks'
import { beginDocuments } from './firstDocuments'
import { raiseFirst } from './firstRepairs'
import { createMouldRepairs } from './repairs'
import { createMouldStore } from './store'
import { createUpkeeps } from './upkeep'

/** What people do with the moulds of the factory, beside working with them. */
export function createMouldCare(ids: Ids, people: Person[], moulds: Mould[]) {
  const person = (name: string) => people.find(({ account }) => account === name)!
  const store = createMouldStore(ids, moulds)
  beginDocuments(ids, store, moulds, person('dengwei'), person('hanxue'))
  const repairs = createMouldRepairs(ids, moulds)
  const repairer = person('dengwei')
  raiseFirst(repairs, moulds.slice(12, 19), ['7', '6', '5', '4', '3', '2', '1'], {
    requester: person('hanxue'),
    repairer,
    hoursAgo: 110,
  })
  const known = new Set<string>()
  return {
    moulds,
    store,
    repairs,
    /** Whoever signs in has asked for repairs before. */
    repairsSeenBy(user: Person) {
      if (!known.has(user.id)) {
        known.add(user.id)
        raiseFirst(repairs, moulds.slice(19, 24), ['6', '5', '3', '2', '1'], { requester: user, repairer, hoursAgo: 45 })
      }
      return repairs.orders
    },
    ...createSpotChecks(ids, moulds, repairs, people),
    ...createUpkeeps(ids, moulds),
  }
}
