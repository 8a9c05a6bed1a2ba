import type { DeliveredFrom } from '@/business/sales/deliveries/records'
import type { Quantity, SalesOrderLine } from '@/business/sales/records'
import type { ReturnLine, StoredReturn } from '@/pages/vantrel/kzriom/returns/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { placeWithCode } from '../warehouse/places'
import { sumOf } from '../warehouse/quantities'
import type { Receipt, Receipts } from '../warehouse/receipts'
import { nameOf } from './customers'
import type { Deliveries } from './deliveries'
import { firstReturns } from './firstReturns'
import type { Sales } from './index'

export interface KeptReturn extends StoredReturn {
  omReturnType: string
  omReturndiMension: DeliveredFrom
  returnProductList: ReturnLine[]
  /** What its lines come to. */
  omReturnQuantity: Quantity
  omReturnAmount: Quantity
  omTaxReturnAmount: Quantity
  /** Who has written it, by his id and by his name. */
  createdBy: string
  createdByName: string
  /** With which document the warehouse takes it in. */
  receipt?: Receipt
}
type Owner = Pick<Person, 'account'>

interface Neighbours {
  people: Person[]
  sales: Sales
  deliveries: Deliveries
  receipts: Receipts
}

const states: Record<string, string> = { todo: 'warehousing', partial: 'warehousing', done: 'havein' }

/** What customers give back. Each account has its own, as it has its orders. */
export function createReturns({ newId }: Ids, { people, sales, deliveries, receipts }: Neighbours) {
  const books = new Map<string, KeptReturn[]>()

  /** Newest first. */
  function returnsOf(owner: Owner) {
    const known = books.get(owner.account)
    if (known) return known
    const book = firstReturns(owner, { newId, people, sales, deliveries })
    books.set(owner.account, book)
    for (const entry of book) if (entry.omState === 'warehousing') hand(entry)
    return book
  }

  const turn = (entry: KeptReturn, omState: string) =>
    Object.assign(entry, { omState, omStatename: nameOf('returnOrderState', omState) })

  /** The warehouse is asked to take it in. */
  function hand(entry: KeptReturn) {
    const { custName: partner, omReturnNo, returnProductList: lines } = entry
    const wanted = lines.map((line): [string, number] => [line.omProductmodel, Number(line.omReturnQuantity)])
    const receipt = receipts.add('ORDER_RETURN_IN', wanted, { partner, head: { sourceNo: omReturnNo } })
    lines.forEach(({ omReturnStock = '' }, at) =>
      receipts.propose({ lines: [receipt.lines[at]] }, placeWithCode(omReturnStock) ?? {}),
    )
    entry.receipt = receipt
    receipt.settled = () => turn(entry, states[receipt.status])
    turn(entry, 'warehousing')
  }

  return {
    returnsOf,
    turn,
    hand,
    /** By its id, or by its number. */
    find: (owner: Owner, id: unknown) =>
      returnsOf(owner).find(({ id: known, omReturnNo }) => [known, omReturnNo].includes(String(id))),
    /** How much of an ordered line comes back or has come back, in main units. `besides`: a return that is written anew. */
    returned: (owner: Owner, { omProductinfoid }: Pick<SalesOrderLine, 'omProductinfoid'>, besides?: KeptReturn) =>
      sumOf(
        returnsOf(owner)
          .filter(entry => entry !== besides && entry.omState !== 'draft')
          .flatMap(({ returnProductList }) => returnProductList)
          .filter(line => line.omProductinfoid === omProductinfoid),
        ({ omReturnQuantity }) => omReturnQuantity,
      ),
  }
}
