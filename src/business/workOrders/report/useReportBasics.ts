import { toValue, type MaybeRefOrGetter } from 'vue'
import { ReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import type { Quantity, ReportingUser, ReportUnit } from '../records'
import { workOrders } from '../service'
import { getSettingData, type WmSystemSetting } from '../settings'
import { isMain } from './units'

interface Hours {
  diff?: Quantity
}

/** Data that all reports on a product need. `workShopCode`: workshop of the users to list. Without one, all users are listed. */
export function useReportBasics(productCode: MaybeRefOrGetter<string | undefined>, workShopCode?: () => string | undefined) {
  const settings = useReply<WmSystemSetting>(async () => (await getSettingData()).data, {})
  const units = useReply<ReportUnit[]>(async () => {
    const itemCode = toValue(productCode)
    return itemCode ? (await workOrders.getUnitsByItemCodes({ itemCodes: [itemCode], status: 'Y' })).data : []
  }, [])
  const users = useReply<ReportingUser[]>(async () => (await workOrders.getUserList({ workShopCode: workShopCode?.() })).data, [])
  /** Reasons for bad pieces. The user can add others. */
  const reasons = useReply<string[]>(async () => (await workOrders.getReasonList()).data?.filter(Boolean), [])
  const ask = () => Promise.all([settings.ask(), units.ask(), users.ask(), reasons.ask()])

  /** Requests by period: all steps of an order start with the same times, which are sent only once. */
  const requests = new Map<string, Promise<Hours>>()
  function hoursBetween(startTime: string, endTime: string): Promise<Hours> {
    const period = `${startTime}/${endTime}`
    const existingRequest = requests.get(period)
    if (existingRequest) return existingRequest
    const request = workOrders.getTimeDiff({ startTime, endTime, type: 1, scale: 1 }).then(({ data }) => ({ diff: data?.diff }))
    requests.set(period, request)
    request.catch(() => requests.delete(period))
    return request
  }

  /** Whether the user is submitting a report. */
  const isSending = usePageBusy()
  /**
   * Waits for data that the service may not have, such as a price that is not set up yet. If the service refuses the call during a
   * submission, the user sees the message, and the report goes on with `fallback`. A lost call or an expired session still fails.
   */
  async function unlessRefused<Data>(call: Promise<{ data: Data }>, fallback: Data): Promise<Data> {
    try {
      return (await call).data
    } catch (error) {
      const isRefusal = error instanceof ReportedError && ![undefined, 401].includes(error.code)
      if (isRefusal && isSending()) return fallback
      throw error
    }
  }

  return {
    settings,
    units,
    users,
    reasons,
    ask,
    hoursBetween,
    mainUnit: () => [...units.data].reverse().find(isMain),
    unlessRefused,
  }
}
export type ReportBasics = ReturnType<typeof useReportBasics>
