import type { Person } from '../people'
import { hasNewerInspections } from '../quality'
import { inspectAll } from '../quality/items'
import { createArrivals, type Arrival, type ArrivalNeeds } from './arrivals'
import { createOrders } from './orders'

/** What the factory has ordered, and what came of it. */
export function createPurchases(needs: ArrivalNeeds, people: Person[]) {
  const orders = createOrders(needs)
  const arrivals = createArrivals(needs, orders)

  /** What was delivered before the day begins, in each state. */
  function seed(status: string, at: number, line: number, quantity: number, more: Partial<Arrival> = {}) {
    const source = orders[at].lines[line]
    const [{ id: purchaserId, realName: purchaser }] = people
    const arrival = arrivals.add({
      vendorCode: orders[at].vendorCode,
      head: { purchaserId, purchaser, storageCode: source.storageCode },
      ...more,
    })
    const sent = { orderNo: orders[at].orderNo, orderRowIndex: source.rowIndex }
    arrivals.takeLines(arrival, [sent], () => quantity)
    arrival.status = status
    return arrival
  }
  seed('nullify', 0, 1, 2)
  const stored = seed('confirmed', 0, 0, 100)
  arrivals.storeGoods(stored)
  seed('delivery', 2, 0, 20)
  seed('delivery', 3, 0, 40)
  seed('delivery', 1, 0, 50.25)
  seed('newing', 1, 1, 30)
  seed('newing', 0, 1, 3, { bySupplier: true })
  const inspected = seed('delivery', 0, 2, 250, { bySupplier: true })
  const [line] = inspected.lines
  const number = needs.newNumber('ZJ')
  Object.assign(line, { inspected: 250, stored: 250, inspection: { number, outcome: () => '1' } })
  // Nobody has the older inspection of it any more.
  for (const user of people.filter(hasNewerInspections)) {
    const done = { standardType: 'IQC', inspDocNo: number, taskStatus: 'YWC', inspResult: 'OK', batchNum: 250 }
    const from = { arrivalDocNo: inspected.arrivalNo, productBatch: inspected.arrivalNo }
    inspectAll(needs.inspections.orderNewer(user, line.materialNo, { ...done, ...from }).items, user.id)
  }

  return { orders, arrivals }
}

export type Purchases = ReturnType<typeof createPurchases>
