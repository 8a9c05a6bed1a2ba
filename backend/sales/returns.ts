import type { LineOrigin } from '@/business/sales/deliveries/records'
import type { Quantity, SalesOrderLine } from '@/business/sales/records'
import type { ReturnLine, StoredReturn } from '@/pages/vantrel/sales/returns/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { placeWithCode } from '../warehouse/places'
import { sumOf } from '../warehouse/quantities'
import type { Receipt, Receipts } from '../warehouse/receipts'
import { nameOf } from './customers'
import type { Deliveries } from './deliveries'
import { firstReturns } from './firstReturns'
import type { Sales } from './index'

export interface ReturnRecord extends StoredReturn {
  omReturnType: string
  omReturndiMension: LineOrigin
  returnProductList: ReturnLine[]
  /** Totals of the lines. */
  omReturnQuantity: Quantity
  omReturnAmount: Quantity
  omTaxReturnAmount: Quantity
  /** Id and name of the user who created the return. */
  createdBy: string
  createdByName: string
  /** Stock-in document by which the warehouse receives the return. */
  receipt?: Receipt
}
type Owner = Pick<Person, 'account'>

interface Services {
  people: Person[]
  sales: Sales
  deliveries: Deliveries
  receipts: Receipts
}

const stateByReceiptStatus: Record<string, string> = { todo: 'warehousing', partial: 'warehousing', done: 'havein' }

/** Returns from customers. Each account has its own list, like its orders. */
export function createReturns({ newId }: Ids, { people, sales, deliveries, receipts }: Services) {
  const returnsByAccount = new Map<string, ReturnRecord[]>()

  /** Newest first. */
  function returnsOf(owner: Owner) {
    const existing = returnsByAccount.get(owner.account)
    if (existing) return existing
    const returns = firstReturns(owner, { newId, people, sales, deliveries })
    returnsByAccount.set(owner.account, returns)
    for (const entry of returns) if (entry.omState === 'warehousing') requestReceipt(entry)
    return returns
  }

  const setState = (entry: ReturnRecord, omState: string) =>
    Object.assign(entry, { omState, omStatename: nameOf('returnOrderState', omState) })

  /** Hands a return to the warehouse, which gets a stock-in document for it. */
  function requestReceipt(entry: ReturnRecord) {
    const { custName: partner, omReturnNo, returnProductList: lines } = entry
    const requestedLines = lines.map((line): [string, number] => [line.omProductmodel, Number(line.omReturnQuantity)])
    const receipt = receipts.add('ORDER_RETURN_IN', requestedLines, { partner, head: { sourceNo: omReturnNo } })
    lines.forEach(({ omReturnStock = '' }, at) =>
      receipts.propose({ lines: [receipt.lines[at]] }, placeWithCode(omReturnStock) ?? {}),
    )
    entry.receipt = receipt
    receipt.onStatusChange = () => setState(entry, stateByReceiptStatus[receipt.status])
    setState(entry, 'warehousing')
  }

  return {
    returnsOf,
    setState,
    requestReceipt,
    /** Finds a return by id or number. */
    find: (owner: Owner, id: unknown) =>
      returnsOf(owner).find(({ id: returnId, omReturnNo }) => [returnId, omReturnNo].includes(String(id))),
    /** Quantity of an order line in submitted returns, in main units. `except`: the return that is being edited. */
    returnedQuantity: (owner: Owner, { omProductinfoid }: Pick<SalesOrderLine, 'omProductinfoid'>, except?: ReturnRecord) =>
      sumOf(
        returnsOf(owner)
          .filter(entry => entry !== except && entry.omState !== 'draft')
          .flatMap(({ returnProductList }) => returnProductList)
          .filter(line => line.omProductinfoid === omProductinfoid),
        ({ omReturnQuantity }) => omReturnQuantity,
      ),
  }
}
