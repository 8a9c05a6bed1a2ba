/*
 * Supplies parameters for opening the mould pages in tests. Each entry pairs a link with an async
 * function that asks `first` for a record from a list query and returns the fields that the link
 * takes.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { putaway, repairWork, requestDetail, requestForm, spotCheck, spotCheckHandling, stockDocument, upkeep } from './links'
import type { Id } from './records'

type Listed = { id: Id }
/**
 * The status picks an order that suits the page: "1" can still be edited, "2" can be repaired, and
 * "5" can be accepted by its requester.
 */
const order = async ({ first }: FixtureContext, repairStatus: string) =>
  (await first<Listed>('moldRepair/queryPage', { repairStatus }, 'records')).id

/**
 * Stock-ins and stock-outs share one link, so the address decides which list is queried.
 */
export default [
  linkFixture(requestForm)(async visit => ({ rowId: await order(visit, '1') })),
  linkFixture(requestDetail)(async visit => ({ rowId: await order(visit, '5'), isDetail: 'Y' })),
  linkFixture(repairWork)(async visit => ({ rowId: await order(visit, '2'), type: 'maintain' })),
  linkFixture(spotCheck)(async ({ first }) => ({
    id: (await first<Listed>('routineImplementHead/queryPageIn', { status: '1' })).id,
  })),
  linkFixture(spotCheckHandling)(async ({ first }) => {
    const { id, routineId } = await first<Listed & { routineId: Id }>('routineHandleHead/queryPageIn')
    return { id, routineId }
  }),
  linkFixture(upkeep)(async ({ first }) => ({
    id: (await first<Listed>('maintainExecuteHead/queryPage', { maintainStatus: '2' }, 'records')).id,
  })),
  linkFixture(putaway)(async ({ first }) => ({ id: (await first<Listed>('moldPutaway/queryPage', {}, 'records')).id })),
  linkFixture(stockDocument)(async ({ address, first }) => ({
    id: (await first<Listed>(address.includes('stock-in') ? 'stockInHead/queryPageIn' : 'stockOutHead/queryPage')).id,
  })),
]
