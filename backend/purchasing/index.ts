/*
 * Builds the starting data of purchasing. The orders are created first and handed to the arrivals,
 * then sample arrivals are added against fixed positions in the order list, so reordering the
 * order seeds changes what the calls below refer to. One arrival has its goods stored, and another
 * gets a finished inspection that also goes into the inspection lists of some users.
 */
import type { Person } from '../people'
import { hasNewerInspections } from '../quality'
import { inspectAll } from '../quality/items'
import { createArrivals, type Arrival, type ArrivalDependencies } from './arrivals'
import { createOrders } from './orders'

/** Purchase orders and their arrivals. */
export function createPurchases(dependencies: ArrivalDependencies, people: Person[]) {
  const orders = createOrders(dependencies)
  const arrivals = createArrivals(dependencies, orders)

  /** Adds an arrival of one order line in the given status. */
  function addFirstArrival(status: string, at: number, line: number, quantity: number, more: Partial<Arrival> = {}) {
    const source = orders[at].lines[line]
    // The first person becomes the purchaser, so `people` must not be empty: the destructuring
    // would throw.
    const [{ id: purchaserId, realName: purchaser }] = people
    const arrival = arrivals.add({
      vendorCode: orders[at].vendorCode,
      head: { purchaserId, purchaser, storageCode: source.storageCode },
      ...more,
    })
    const lineBody = { orderNo: orders[at].orderNo, orderRowIndex: source.rowIndex }
    arrivals.addOrderLines(arrival, [lineBody], () => quantity)
    arrival.status = status
    return arrival
  }
  addFirstArrival('nullify', 0, 1, 2)
  const storedArrival = addFirstArrival('confirmed', 0, 0, 100)
  arrivals.storeGoods(storedArrival)
  addFirstArrival('delivery', 2, 0, 20)
  addFirstArrival('delivery', 3, 0, 40)
  addFirstArrival('delivery', 1, 0, 50.25)
  addFirstArrival('newing', 1, 1, 30)
  addFirstArrival('newing', 0, 1, 3, { isFromSupplier: true })
  const inspectedArrival = addFirstArrival('delivery', 0, 2, 250, { isFromSupplier: true })
  const [line] = inspectedArrival.lines
  // The arrival line and the newer inspections below share this number, which ties them together.
  const number = dependencies.newNumber('ZJ')
  Object.assign(line, { inspectedQuantity: 250, storedQuantity: 250, inspection: { number, outcome: () => '1' } })
  // Only users of the newer inspections find the finished inspection in their list.
  for (const user of people.filter(hasNewerInspections)) {
    const result = { standardType: 'IQC', inspDocNo: number, taskStatus: 'YWC', inspResult: 'OK', batchNum: 250 }
    const origin = { arrivalDocNo: inspectedArrival.arrivalNo, productBatch: inspectedArrival.arrivalNo }
    // The finished status and result do not fill in the samples of a new inspection, so they are
    // passed separately.
    inspectAll(dependencies.inspections.orderNewer(user, line.materialNo, { ...result, ...origin }).items, user.id)
  }

  return { orders, arrivals }
}

export type Purchases = ReturnType<typeof createPurchases>
