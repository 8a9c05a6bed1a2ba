/*
 * Builds sample parameters for page links out of records that the service holds at the time. Each
 * entry pairs a link with a function that asks for the records and returns what that page expects.
 */
import { given, type Visit } from '@/testing/given'
import { groupReceipts, confirmation, orderProgress, repairs, stationStaff, wageCoefficients, wageGroup } from './links'
import type { ConfirmedReport, OrderProcess, PendingConfirmation, StationReports, WageGroup, WageGroupForm } from './records'

const pending = ({ first }: Visit) => first<PendingConfirmation>('vqlwr/OperateRecords/getTodoList')
const group = ({ first }: Visit) => first<WageGroup>('vqlwr/wage_comb/getList')

export default [
  given(orderProgress)(async visit => ({ order: (await pending(visit)).orderCode })),
  given(confirmation)(async visit => {
    const { orderCode, processId } = await pending(visit)
    return { orderCode, processId }
  }),
  given(stationStaff)(async visit => {
    const { orderCode, processName } = await pending(visit)
    // The code goes into the path, so a slash in it must not split the address.
    const steps = await visit.ask<OrderProcess[]>(`vqlwr/WorkOrders/${encodeURIComponent(orderCode)}/processBySn`)
    // Reports are asked for by the id of the order's own step, which a to-do lacks; its name leads
    // there. With no step of that name, this throws.
    const { id: workOrderProcessId } = steps.find(({ name }) => name === processName)!
    const stations = await visit.ask<StationReports[]>('vqlwr/OperateRecords/confirmInfo', { workOrderProcessId })
    return { stations, processName: processName!, good: 12, bad: 1 }
  }),
  given(repairs)(async ({ first }) => ({
    record: await first<ConfirmedReport>('vqlwr/OperateRecords/getOperateRecordList'),
  })),
  given(wageGroup)(async visit => ({ combInfoId: (await group(visit)).id })),
  given(wageCoefficients)(async visit => {
    const { id: combInfoId } = await group(visit)
    const { wageDurationRecordListVOS } = await visit.ask<WageGroupForm>('vqlwr/wage_comb/combDetail', { combInfoId })
    // `members` is required here, though the record's type lets the list be null or left out.
    return { members: wageDurationRecordListVOS!, combInfoId }
  }),
  given(groupReceipts)(async ({ first }) => ({ group: await first<WageGroup>('vqlwr/WageCombInfo/getCurrentDayList') })),
]
