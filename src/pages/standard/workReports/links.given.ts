/*
 * Supplies parameters with which the linked pages can be opened in tests, asking the backend for
 * existing records instead of relying on fixed ids. Most entries start from a pending to-do or a
 * wage group, and some ask for further details with its ids.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { groupReceipts, confirmation, orderProgress, repairs, stationStaff, wageCoefficients, wageGroup } from './links'
import type { ConfirmedReport, OrderProcess, PendingConfirmation, StationReports, WageGroup, WageGroupForm } from './records'

const pending = ({ first }: FixtureContext) => first<PendingConfirmation>('vqlwr/OperateRecords/getTodoList')
const group = ({ first }: FixtureContext) => first<WageGroup>('vqlwr/wage_comb/getList')

export default [
  linkFixture(orderProgress)(async visit => ({ order: (await pending(visit)).orderCode })),
  linkFixture(confirmation)(async visit => {
    const { orderCode, processId } = await pending(visit)
    return { orderCode, processId }
  }),
  linkFixture(stationStaff)(async visit => {
    const { orderCode, processName } = await pending(visit)
    // The order number is part of the path, so a slash in it has to be encoded.
    const steps = await visit.ask<OrderProcess[]>(`vqlwr/WorkOrders/${encodeURIComponent(orderCode)}/processBySn`)
    // The reports are requested by the id of the order's own step. The to-do's processId is that
    // of the general process, so the step is found by its name.
    const { id: workOrderProcessId } = steps.find(({ name }) => name === processName)!
    const stations = await visit.ask<StationReports[]>('vqlwr/OperateRecords/confirmInfo', { workOrderProcessId })
    return { stations, processName: processName!, good: 12, bad: 1 }
  }),
  linkFixture(repairs)(async ({ first }) => ({
    record: await first<ConfirmedReport>('vqlwr/OperateRecords/getOperateRecordList'),
  })),
  linkFixture(wageGroup)(async visit => ({ combInfoId: (await group(visit)).id })),
  linkFixture(wageCoefficients)(async visit => {
    const { id: combInfoId } = await group(visit)
    const { wageDurationRecordListVOS } = await visit.ask<WageGroupForm>('vqlwr/wage_comb/combDetail', { combInfoId })
    return { members: wageDurationRecordListVOS!, combInfoId }
  }),
  linkFixture(groupReceipts)(async ({ first }) => ({ group: await first<WageGroup>('vqlwr/WageCombInfo/getCurrentDayList') })),
]
