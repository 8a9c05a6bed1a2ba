import type { CostLine, LineOrigin, StoredDelivery } from '@/business/sales/deliveries/records'
import type { OrderFile, SalesOrderLine } from '@/business/sales/records'
import type { SentLine } from '@/pages/arvelin/sales/deliveries/records'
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

export interface DeliveryRecord extends StoredDelivery {
  deliverOrderType: LineOrigin
  deliverProductList: SentLine[]
  omDeliverCostsList: CostLine[]
  omDeliverEnclosureList: OrderFile[]
  /** Id and name of the user who created the delivery. */
  createdBy: string
  createdByName: string
  /** "false": only the creator may cancel the delivery. */
  crossUserPermission: string
  /** Stock-out document by which the warehouse issues the delivery. */
  issue?: Issue
}
type Owner = Pick<Person, 'account'>

const isSubmitted = ({ omState }: DeliveryRecord) => omState !== 'draft' && omState !== 'cancel'
const stateByIssueStatus: Record<string, string> = { todo: 'forout', partial: 'outing', done: 'haveout' }

interface Services {
  people: Person[]
  sales: Sales
  issues: Issues
  stock: Stock
  inspections: Inspections
}

/** Deliveries to customers. Each account has its own list, like its orders. */
export function createDeliveries({ newId }: Ids, { people, sales, issues, stock, inspections }: Services) {
  const deliveriesByAccount = new Map<string, DeliveryRecord[]>()
  const shipments = createShipments({ issues, stock })

  /** Newest first. */
  function deliveriesOf(owner: Owner) {
    const existing = deliveriesByAccount.get(owner.account)
    if (existing) return existing
    const deliveries = firstDeliveries(owner, { newId, people, sales, stock })
    deliveriesByAccount.set(owner.account, deliveries)
    for (const delivery of deliveries.filter(({ omState }) => ['forout', 'outing'].includes(omState)).reverse())
      requestShipment(owner, delivery, delivery.omState === 'outing' ? 20 : 0)
    return deliveries
  }

  const setState = (delivery: DeliveryRecord, omState: string) =>
    Object.assign(delivery, { omState, omStatename: nameOf('deliverOrderState', omState) })

  const linesWith = (owner: Owner, omProductinfoid: unknown) =>
    deliveriesOf(owner)
      .filter(isSubmitted)
      .flatMap(delivery =>
        delivery.deliverProductList.flatMap((line, at) =>
          line.omProductinfoid === omProductinfoid ? [{ delivery, line, at }] : [],
        ),
      )
  /** Shipped quantity of a delivery line, in main units. */
  function shippedQuantity({ omState, issue }: DeliveryRecord, line: SentLine, at: number) {
    const issueLine = issue?.lines[at]
    const share = issueLine ? Math.min(1, issueLine.issuedQuantity / issueLine.requestedQuantity) : Number(omState === 'haveout')
    return round(Number(line.omDeliverquantity) * share)
  }
  /** Updates the shipped quantities of the order lines that a delivery contains. */
  function updateOrders(owner: Owner, { deliverProductList }: DeliveryRecord) {
    const lines = sales.ordersOf(owner).flatMap(({ omProductInfoList }) => omProductInfoList)
    for (const { omProductinfoid } of deliverProductList) {
      const orderLine = omProductinfoid && lines.find(line => line.omProductinfoid === omProductinfoid)
      if (!orderLine) continue
      const shipped = sumOf(linesWith(owner, omProductinfoid), ({ delivery, line, at }) => shippedQuantity(delivery, line, at))
      Object.assign(orderLine, { omStockout: shipped, haveDeliveredNumber: shipped })
    }
  }

  /** Requests an inspection for each line of the stock-out document. */
  function inspect({ account }: Owner, { omDeliverorder }: DeliveryRecord, { lines }: Issue) {
    const user = people.find(person => person.account === account)!
    for (const { materialNo, requestedQuantity: batchNum, ...place } of lines) {
      const { warehouseCode, warehouseName } = placeFields(place)
      if (hasNewerInspections(user)) {
        const origin = { standardType: 'OQC', sendOutNo: omDeliverorder, warehouseCode }
        inspections.orderNewer(user, materialNo, { ...origin, batchNum })
      } else inspections.order(user, 3, materialNo, { omDeliverOrder: omDeliverorder, warehouseCode, warehouseName, batchNum })
    }
  }

  /** Hands a delivery to the warehouse. `issuedQuantity`: quantity of the first line that has already been shipped. */
  function requestShipment(owner: Owner, delivery: DeliveryRecord, issuedQuantity = 0) {
    const issue = shipments.add(delivery, issuedQuantity)
    delivery.issue = issue
    issue.onStatusChange = () => {
      setState(delivery, stateByIssueStatus[issue.status])
      updateOrders(owner, delivery)
    }
    setState(delivery, stateByIssueStatus[issue.status])
    if (delivery.omIsinspection === 'true') inspect(owner, delivery, issue)
  }

  /** Withdraws a delivery from the warehouse, and puts shipped goods back into stock. */
  function cancelShipment(user: Person, delivery: DeliveryRecord) {
    inspections.forgetDelivery(user, delivery.omDeliverorder)
    shipments.takeBack(delivery, (line, at) => shippedQuantity(delivery, line, at))
    delivery.issue = undefined
  }

  return {
    deliveriesOf,
    setState,
    requestShipment,
    cancelShipment,
    updateOrders,
    /** Finds a delivery by id or number. */
    find: (owner: Owner, id: unknown) =>
      deliveriesOf(owner).find(({ id: deliveryId, omDeliverorder }) => [deliveryId, omDeliverorder].includes(String(id))),
    /** Quantity of an order line that is in no submitted delivery, in main units. `except`: the delivery that is being edited. */
    openQuantity(owner: Owner, { omProductinfoid, omQuantity }: SalesOrderLine, except?: DeliveryRecord) {
      const submittedLines = linesWith(owner, omProductinfoid).filter(({ delivery }) => delivery !== except)
      return round(Number(omQuantity) - sumOf(submittedLines, ({ line }) => line.omDeliverquantity))
    },
    /** Available stock of a product, in one warehouse or in all. */
    inStock: (materialNo: string, warehouseCode?: string | null) =>
      sumOf(
        stock.at({ warehouseCode: warehouseCode ?? '' }).filter(record => record.materialNo === materialNo),
        stock.available,
      ),
    /** Stock record that shows where a product is usually stored. */
    usualRecord(materialNo: string) {
      const productRecords = stock.records.filter(record => record.materialNo === materialNo)
      return productRecords.find(({ quantity }) => quantity > 0) ?? productRecords[0]
    },
  }
}

export type Deliveries = ReturnType<typeof createDeliveries>
