/*
 * Builds the queries with which four linked pages can be opened on example data. The two pages on
 * a product share constants, the form and the list of reports first ask for the routing and take
 * its first step, and the allocation page takes an order from the service.
 */
import { ofProduct } from './records'
import { linkFixture, type FixtureContext } from '@/testing/given'
import type { WorkOrder } from '@/business/workOrders/records'
import { goodAllocation, noOrderRecords, noOrderReport, productCard } from './links'
import type { ProductRouting } from './records'

const product = { itemCode: 'M-3002', itemName: '输送线支架', itemSpec: 'L=2400' }
const routingQuery = { itemCode: product.itemCode, workOrderType: ofProduct }
const subject = { selected: product, itemCodeRR: product.itemCode, workOrderType: ofProduct }

const routing = ({ ask }: FixtureContext) => ask<ProductRouting>('kzrWmNoOrderReport/queryRouting', routingQuery)

export default [
  linkFixture(productCard)(async () => subject),
  linkFixture(noOrderReport)(async visit => {
    // `processList` is optional in the type, so a product without steps makes this fixture fail
    // here.
    const { basicInfo, routingCode, processList } = await routing(visit)
    const [list] = processList!
    return { ...subject, list, routing: { basicInfo: basicInfo!, routingCode, opCode: list.processCode, selected: product } }
  }),
  linkFixture(noOrderRecords)(async visit => {
    const [{ processCode }] = (await routing(visit)).processList!
    return { list: { ...routingQuery, processCode } }
  }),
  linkFixture(goodAllocation)(async ({ first }) => {
    const { orderCode } = await first<WorkOrder>('kzrWmWorkOrder/queryPage', { orderStatus: 2, hasRecord: 1 })
    // An empty array means that nobody has been chosen yet.
    return { orderCode, allocationData: [] }
  }),
]
