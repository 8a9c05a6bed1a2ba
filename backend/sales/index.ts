import type { OrderFile, SalesOrderLine, StoredOrder } from '@/business/sales/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { nameOf } from './customers'
import { firstBook } from './firstBook'

export { createSalesLines, type SalesLine } from './salesLines'

export interface KeptOrder extends StoredOrder {
  omProductInfoList: SalesOrderLine[]
  files: OrderFile[]
  contractFiles: OrderFile[]
}
type Owner = Pick<Person, 'account'>

/** The orders of customers. Each account has its own, since editions keep the figures of an order in different fields. */
export function createSales({ newId }: Ids, people: Person[]) {
  const books = new Map<string, KeptOrder[]>()
  /** The orders that were sent for approval before the day begins: of each account, by their numbers. */
  const firstApprovals = new Map<string, Record<string, Partial<KeptOrder>>>()

  /** Newest first. Most accounts never ask. */
  function ordersOf({ account }: Owner) {
    const known = books.get(account)
    if (known) return known
    const applied = firstApprovals.get(account)
    const book = firstBook(account, { newId }, people).map(order => ({ ...order, ...applied?.[order.omOrder] }))
    books.set(account, book)
    return book
  }

  return {
    ordersOf,
    firstApprovals,
    /** By its id, or by its number. */
    find: (owner: Owner, id: unknown) => ordersOf(owner).find(order => [order.id, order.omOrder].includes(String(id))),
    /** Lines as they are kept. One that was there before has its number within the order already. */
    numbered(lines: SalesOrderLine[], known: SalesOrderLine[] = []) {
      let last = Math.max(0, ...known.map(({ omProductindex }) => Number(omProductindex)))
      return lines.map((line): SalesOrderLine => {
        const before = known.find(({ omProductinfoid }) => omProductinfoid === line.omProductinfoid)
        const { omProductinfoid = newId('salesOrderLine'), omProductindex = String((last += 10)) } = before ?? {}
        return { ...line, index: undefined, omProductinfoid, omProductindex, omGiftTag: String(line.omGiftTag ?? false) }
      })
    },
    /** From one state into another. */
    turn(order: KeptOrder, omState: string) {
      Object.assign(order, { omState, omStateCn: nameOf('omState', omState) })
    },
    /** What a customer has paid last for a main unit. */
    lastPrice(owner: Owner, custCode: string, code: string) {
      const lines = ordersOf(owner)
        .filter(order => order.custCode === custCode && order.omState !== '0')
        .flatMap(({ omProductInfoList }) => omProductInfoList)
      return Number(lines.find(line => line.omProductmodel === code && Number(line.omUnitprice))?.omUnitprice) || undefined
    },
  }
}

export type Sales = ReturnType<typeof createSales>
