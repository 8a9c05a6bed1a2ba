/*
 * Supplies the page links with queries built from backend records, so that linked pages open with
 * data that belongs together. Each fixture fetches a record through `first` and passes on what its
 * link requires. The order fixtures share one query for an order that has reports.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { batchReport, processRecords, processReport, requestDetail, workOrderDetail } from './links'
import { lineProgress, salesOrderLines } from './progress/links'
import type { SalesOrder, SalesOrderLine, StockRequest, WorkOrder } from './records'

/** Returns an order with reports. */
const reportedOrder = ({ first }: FixtureContext) =>
  first<WorkOrder>('kzrWmWorkOrder/queryPage', { orderStatus: 2, hasRecord: 1 })
const salesOrder = ({ first }: FixtureContext) => first<SalesOrder>('kzrWmOrderProcess/queryOrderPage')

export default [
  linkFixture(workOrderDetail)(async visit => ({ order: (await reportedOrder(visit)).orderCode, show: 0 })),
  linkFixture(processReport)(async visit => {
    // The order found must have at least one step, or there is nothing to pass on.
    const { processList } = await reportedOrder(visit)
    return { list: processList![0] }
  }),
  linkFixture(batchReport)(async visit => ({ order: (await reportedOrder(visit)).orderCode })),
  linkFixture(processRecords)(async visit => {
    const { orderCode, processList } = await reportedOrder(visit)
    // The step's `processId` goes by the name `orderProcessId` in a report query.
    const { processId: orderProcessId, processCode } = processList![0]
    return { list: { orderCode, orderProcessId, processCode }, showBtn: 1 }
  }),
  linkFixture(requestDetail)(async ({ address, first }) => {
    // Both kinds of request share one link, so the address of the visited page decides which list
    // supplies the record.
    const isPicking = address.includes('productionPicking')
    const ending = isPicking ? 'kzrWmStockOut/queryPickingPage' : 'kzrWmStockIn/queryWarehousingPage'
    return { request: await first<StockRequest>(ending) }
  }),
  linkFixture(salesOrderLines)(async visit => ({ item: await salesOrder(visit) })),
  linkFixture(lineProgress)(async visit => {
    const { omOrder: omOrderExact } = await salesOrder(visit)
    return { item: await visit.first<SalesOrderLine>('kzrWmOrderProcess/queryOrderLinePage', { omOrderExact }) }
  }),
]
