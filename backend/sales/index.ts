import type { OrderFile, SalesOrderLine, StoredOrder } from '@/business/sales/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { nameOf } from './customers'
import { initialOrders } from './firstBook'

export { createSalesLines, type SalesLine } from './salesLines'

export interface OrderRecord extends StoredOrder {
  omProductInfoList: SalesOrderLine[]
  files: OrderFile[]
  contractFiles: OrderFile[]
}
type Owner = Pick<Person, 'account'>

/** Sales orders. Each account has its own list, since editions store quantities and prices in different fields. */
export function createSales({ newId }: Ids, people: Person[]) {
  const ordersByAccount = new Map<string, OrderRecord[]>()
  /** Approval fields of the initial orders, by account and order number. */
  const firstApprovals = new Map<string, Record<string, Partial<OrderRecord>>>()

  /** Newest first. The list is created on first use, since most accounts never need it. */
  function ordersOf({ account }: Owner) {
    const existing = ordersByAccount.get(account)
    if (existing) return existing
    const approvalFields = firstApprovals.get(account)
    const orders = initialOrders(account, { newId }, people).map(order => ({ ...order, ...approvalFields?.[order.omOrder] }))
    ordersByAccount.set(account, orders)
    return orders
  }

  return {
    ordersOf,
    firstApprovals,
    /** Finds an order by id or number. */
    find: (owner: Owner, id: unknown) => ordersOf(owner).find(order => [order.id, order.omOrder].includes(String(id))),
    /** Lines with their ids and numbers within the order. Lines that were stored before keep theirs. */
    withIndexes(lines: SalesOrderLine[], storedLines: SalesOrderLine[] = []) {
      let lastIndex = Math.max(0, ...storedLines.map(({ omProductindex }) => Number(omProductindex)))
      return lines.map((line): SalesOrderLine => {
        const storedLine = storedLines.find(({ omProductinfoid }) => omProductinfoid === line.omProductinfoid)
        const { omProductinfoid = newId('salesOrderLine'), omProductindex = String((lastIndex += 10)) } = storedLine ?? {}
        return { ...line, index: undefined, omProductinfoid, omProductindex, omGiftTag: String(line.omGiftTag ?? false) }
      })
    },
    /** Sets the state of an order, with its name. */
    setState(order: OrderRecord, omState: string) {
      Object.assign(order, { omState, omStateCn: nameOf('omState', omState) })
    },
    /** Latest price of a product for a customer, per main unit. */
    lastPrice(owner: Owner, custCode: string, code: string) {
      const lines = ordersOf(owner)
        .filter(order => order.custCode === custCode && order.omState !== '0')
        .flatMap(({ omProductInfoList }) => omProductInfoList)
      return Number(lines.find(line => line.omProductmodel === code && Number(line.omUnitprice))?.omUnitprice) || undefined
    },
  }
}

export type Sales = ReturnType<typeof createSales>
