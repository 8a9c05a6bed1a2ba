import type { SentLine } from '@/pages/arvelin/sales/deliveries/records'
import type { Issue, Issues } from '../warehouse/issues'
import { placeFields, placeWithCode } from '../warehouse/places'
import { round, sumOf } from '../warehouse/quantities'
import { newSerials, type Stock } from '../warehouse/stock'
import type { DeliveryRecord } from './deliveries'

const batchesOf = ({ batchNoList }: SentLine) => batchNoList ?? []

/**
 * Quantity that leaves the warehouse for a line, in main units, including free goods. Large packages are ordered by number, but
 * their batches by weight.
 */
function shippingQuantity(line: SentLine) {
  const batches = batchesOf(line)
  const ordered =
    line.saleMethod === 'byLargePackage' ? sumOf(batches, ({ quantity }) => quantity) : Number(line.omDeliverquantity)
  return round(ordered + sumOf(batches, ({ multipleQuantity }) => multipleQuantity))
}

/** Stock-out documents of the deliveries. */
export const createShipments = ({ issues, stock }: { issues: Issues; stock: Stock }) => ({
  /**
   * Creates the stock-out document of a delivery, prefilled with the batches that were chosen. `issuedQuantity`: quantity of the
   * first line that has already been shipped.
   */
  add({ custName: partner, omDeliverorder, deliverProductList: lines }: DeliveryRecord, issuedQuantity: number): Issue {
    const requestedLines = lines.map((line, at): [string, number, number] => [
      line.omProductmodel,
      shippingQuantity(line),
      at ? 0 : issuedQuantity,
    ])
    const issue = issues.add('shipment', requestedLines, { partner, head: { sourceNo: omDeliverorder } })
    lines.forEach((line, at) => {
      const { factoryCode, warehouseCode } = placeWithCode(line.omDeliverstock ?? '') ?? issue.lines[at]
      Object.assign(issue.lines[at], { factoryCode, warehouseCode })
      const batches = batchesOf(line).map(({ batchNo, shelfModelId, quantity, multipleQuantity }) => {
        const record = stock.records.find(({ id }) => id === shelfModelId)
        const quantityWithFree = round(Number(quantity) + Number(multipleQuantity ?? 0))
        return { ...placeFields(record ?? {}), batchNo, shelfModelId: record?.id, quantity: quantityWithFree }
      })
      if (batches.length && !issue.lines[at].issuedQuantity) issue.lines[at].draft = { quantity: shippingQuantity(line), batches }
    })
    return issue
  },

  /** Puts shipped goods back where they were taken from. If that is unknown, they go to the usual place of the product. */
  takeBack(delivery: DeliveryRecord, shippedQuantity: (line: SentLine, at: number) => number) {
    const { issue, omDeliverorder, deliverProductList } = delivery
    deliverProductList.forEach((line, at) => {
      const takenRecords = issue?.lines[at].takenRecords ?? []
      for (const record of takenRecords) stock.put(record, record.materialNo, record.batchNo, record.quantity, record)
      const shipped = issue ? issue.lines[at].issuedQuantity : shippedQuantity(line, at)
      const missing = round(shipped - sumOf(takenRecords, ({ quantity }) => quantity))
      const place = stock.records.find(({ materialNo }) => materialNo === line.omProductmodel)
      const serials = newSerials(line.omProductmodel, omDeliverorder, missing)
      if (missing > 0 && place) stock.put(place, line.omProductmodel, omDeliverorder, missing, { serials })
    })
    if (issue) issues.issues.splice(issues.issues.indexOf(issue), 1)
  },
})
