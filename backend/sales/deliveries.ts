import type { CostLine, DeliveredFrom, StoredDelivery } from '@/business/sales/deliveries/records'
import type { OrderFile, SalesOrderLine } from '@/business/sales/records'
import type { SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { hasNewerInspections, type Inspections } from '../quality'
import type { Issue, Issues } from '../warehouse/issues'
import { placeFields } from '../warehouse/places'
import { round, sumOf } from '../warehouse/quantities'
import type { Stock } from '../warehouse/stock'
import { nameOf } from './customers'
import { firstDeliveries } from './firstDeliveries'
import type { Sales } from './index'
import { createShipments } from './shipments'

export interface KeptDelivery extends StoredDelivery {
  deliverOrderType: DeliveredFrom
  deliverProductList: SentLine[]
  omDeliverCostsList: CostLine[]
  omDeliverEnclosureList: OrderFile[]
  /** Who has written it, by his id and by his name. */
  createdBy: string
  createdByName: string
  /** "false": only he may cancel it. */
  crossUserPermission: string
  /** With which document the warehouse issues it. */
  issue?: Issue
}
type Owner = Pick<Person, 'account'>

const isPromised = ({ omState }: KeptDelivery) => omState !== 'draft' && omState !== 'cancel'
const states: Record<string, string> = { todo: 'forout', partial: 'outing', done: 'haveout' }

interface Neighbours {
  people: Person[]
  sales: Sales
  issues: Issues
  stock: Stock
  inspections: Inspections
}

/** What is delivered to customers. Each account has its own, as it has its orders. */
export function createDeliveries({ newId }: Ids, { people, sales, issues, stock, inspections }: Neighbours) {
  const books = new Map<string, KeptDelivery[]>()
  const shipments = createShipments({ issues, stock })

  /** Newest first. */
  function deliveriesOf(owner: Owner) {
    const known = books.get(owner.account)
    if (known) return known
    const book = firstDeliveries(owner, { newId, people, sales, stock })
    books.set(owner.account, book)
    for (const delivery of book.filter(({ omState }) => ['forout', 'outing'].includes(omState)).reverse())
      hand(owner, delivery, delivery.omState === 'outing' ? 20 : 0)
    return book
  }

  const turn = (delivery: KeptDelivery, omState: string) =>
    Object.assign(delivery, { omState, omStatename: nameOf('deliverOrderState', omState) })

  const partsOf = (owner: Owner, omProductinfoid: unknown) =>
    deliveriesOf(owner)
      .filter(isPromised)
      .flatMap(delivery =>
        delivery.deliverProductList.flatMap((line, at) =>
          line.omProductinfoid === omProductinfoid ? [{ delivery, line, at }] : [],
        ),
      )
  /** What has left of a line, in main units. */
  function goneOf({ omState, issue }: KeptDelivery, line: SentLine, at: number) {
    const part = issue?.lines[at]
    const share = part ? Math.min(1, part.issued / part.wanted) : Number(omState === 'haveout')
    return round(Number(line.omDeliverquantity) * share)
  }
  /** Orders say of each line how much of it has left. */
  function tellOrders(owner: Owner, { deliverProductList }: KeptDelivery) {
    const lines = sales.ordersOf(owner).flatMap(({ omProductInfoList }) => omProductInfoList)
    for (const { omProductinfoid } of deliverProductList) {
      const ordered = omProductinfoid && lines.find(line => line.omProductinfoid === omProductinfoid)
      if (!ordered) continue
      const gone = sumOf(partsOf(owner, omProductinfoid), ({ delivery, line, at }) => goneOf(delivery, line, at))
      Object.assign(ordered, { omStockout: gone, haveDeliveredNumber: gone })
    }
  }

  /** What the customer gets after an inspection waits for it. */
  function inspect({ account }: Owner, { omDeliverorder }: KeptDelivery, { lines }: Issue) {
    const user = people.find(person => person.account === account)!
    for (const { materialNo, wanted: batchNum, ...place } of lines) {
      const { warehouseCode, warehouseName } = placeFields(place)
      if (hasNewerInspections(user)) {
        const origin = { standardType: 'OQC', sendOutNo: omDeliverorder, warehouseCode }
        inspections.orderNewer(user, materialNo, { ...origin, batchNum })
      } else inspections.order(user, 3, materialNo, { omDeliverOrder: omDeliverorder, warehouseCode, warehouseName, batchNum })
    }
  }

  /** The warehouse is asked to issue it. `issued`: what has left of its first line by now. */
  function hand(owner: Owner, delivery: KeptDelivery, issued = 0) {
    const issue = shipments.add(delivery, issued)
    delivery.issue = issue
    issue.settled = () => {
      turn(delivery, states[issue.status])
      tellOrders(owner, delivery)
    }
    turn(delivery, states[issue.status])
    if (delivery.omIsinspection === 'true') inspect(owner, delivery, issue)
  }

  /** The warehouse no longer issues it, and what has left comes back. */
  function takeBack(user: Person, delivery: KeptDelivery) {
    inspections.forgetDelivery(user, delivery.omDeliverorder)
    shipments.takeBack(delivery, (line, at) => goneOf(delivery, line, at))
    delivery.issue = undefined
  }

  return {
    deliveriesOf,
    turn,
    hand,
    takeBack,
    tellOrders,
    /** By its id, or by its number. */
    find: (owner: Owner, id: unknown) =>
      deliveriesOf(owner).find(({ id: known, omDeliverorder }) => [known, omDeliverorder].includes(String(id))),
    /** What of an ordered line no delivery has promised, in main units. `besides`: one that is written anew. */
    waiting(owner: Owner, { omProductinfoid, omQuantity }: SalesOrderLine, besides?: KeptDelivery) {
      const promised = partsOf(owner, omProductinfoid).filter(({ delivery }) => delivery !== besides)
      return round(Number(omQuantity) - sumOf(promised, ({ line }) => line.omDeliverquantity))
    },
    /** What is there of a product, in a warehouse or at all. */
    inStock: (materialNo: string, warehouseCode?: string | null) =>
      sumOf(
        stock.at({ warehouseCode: warehouseCode ?? '' }).filter(record => record.materialNo === materialNo),
        stock.available,
      ),
    /** Where it usually lies. */
    usualPlace(materialNo: string) {
      const known = stock.records.filter(record => record.materialNo === materialNo)
      return known.find(({ quantity }) => quantity > 0) ?? known[0]
    },
  }
}

export type Deliveries = ReturnType<typeof createDeliveries>
