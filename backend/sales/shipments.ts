import type { SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import type { Issue, Issues } from '../warehouse/issues'
import { placeFields, placeWithCode } from '../warehouse/places'
import { round, sumOf } from '../warehouse/quantities'
import { newSerials, type Stock } from '../warehouse/stock'
import type { KeptDelivery } from './deliveries'

const batchesOf = ({ batchNoList }: SentLine) => batchNoList ?? []

/** What leaves of a line in main units, with what is given on top. Large packages are counted, but their batches are weighed. */
function leavingOf(line: SentLine) {
  const batches = batchesOf(line)
  const counted =
    line.saleMethod === 'byLargePackage' ? sumOf(batches, ({ quantity }) => quantity) : Number(line.omDeliverquantity)
  return round(counted + sumOf(batches, ({ multipleQuantity }) => multipleQuantity))
}

/** Deliveries as the warehouse sees them: documents by which goods leave. */
export const createShipments = ({ issues, stock }: { issues: Issues; stock: Stock }) => ({
  /** `issued`: what has left of the first line by now. The keeper finds the batches that were chosen entered. */
  add({ custName: partner, omDeliverorder, deliverProductList: lines }: KeptDelivery, issued: number): Issue {
    const wanted = lines.map((line, at): [string, number, number] => [line.omProductmodel, leavingOf(line), at ? 0 : issued])
    const issue = issues.add('shipment', wanted, { partner, head: { sourceNo: omDeliverorder } })
    lines.forEach((line, at) => {
      const { factoryCode, warehouseCode } = placeWithCode(line.omDeliverstock ?? '') ?? issue.lines[at]
      Object.assign(issue.lines[at], { factoryCode, warehouseCode })
      const batches = batchesOf(line).map(({ batchNo, shelfModelId, quantity, multipleQuantity }) => {
        const record = stock.records.find(({ id }) => id === shelfModelId)
        const leaving = round(Number(quantity) + Number(multipleQuantity ?? 0))
        return { ...placeFields(record ?? {}), batchNo, shelfModelId: record?.id, quantity: leaving }
      })
      if (batches.length && !issue.lines[at].issued) issue.lines[at].draft = { quantity: leavingOf(line), batches }
    })
    return issue
  },

  /** What has left lies again where it was, or, where nobody knows that any more, where the product usually lies. */
  takeBack(delivery: KeptDelivery, goneOf: (line: SentLine, at: number) => number) {
    const { issue, omDeliverorder, deliverProductList } = delivery
    deliverProductList.forEach((line, at) => {
      const taken = issue?.lines[at].taken ?? []
      for (const record of taken) stock.put(record, record.materialNo, record.batchNo, record.quantity, record)
      const gone = issue ? issue.lines[at].issued : goneOf(line, at)
      const rest = round(gone - sumOf(taken, ({ quantity }) => quantity))
      const place = stock.records.find(({ materialNo }) => materialNo === line.omProductmodel)
      const serials = newSerials(line.omProductmodel, omDeliverorder, rest)
      if (rest > 0 && place) stock.put(place, line.omProductmodel, omDeliverorder, rest, { serials })
    })
    if (issue) issues.issues.splice(issues.issues.indexOf(issue), 1)
  },
})
