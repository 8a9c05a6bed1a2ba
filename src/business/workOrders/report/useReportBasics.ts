import { toValue, type MaybeRefOrGetter } from 'vue'
import { Refused } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import type { Quantity, ReportingUser, ReportUnit } from '../records'
import { workOrders } from '../service'
import { getSettingData, type WmSystemSetting } from '../settings'
import { isMain } from './units'

interface Hours {
  diff?: Quantity
}

/** What all reports on a product are filled in with. `workShopCode`: whose people alone report there; nothing: everybody. */
export function useReportBasics(productCode: MaybeRefOrGetter<string | undefined>, workShopCode?: () => string | undefined) {
  const settings = useReply<WmSystemSetting>(async () => (await getSettingData()).data, {})
  const units = useReply<ReportUnit[]>(async () => {
    const itemCode = toValue(productCode)
    return itemCode ? (await workOrders.getUnitsByItemCodes({ itemCodes: [itemCode], status: 'Y' })).data : []
  }, [])
  const users = useReply<ReportingUser[]>(async () => (await workOrders.getUserList({ workShopCode: workShopCode?.() })).data, [])
  /** The ones listed by the service. The user may name others. */
  const reasons = useReply<string[]>(async () => (await workOrders.getReasonList()).data?.filter(Boolean), [])
  const ask = () => Promise.all([settings.ask(), units.ask(), users.ask(), reasons.ask()])

  /** All steps of an order begin with the same times. */
  const spans = new Map<string, Promise<Hours>>()
  function hoursBetween(startTime: string, endTime: string): Promise<Hours> {
    const span = `${startTime}/${endTime}`
    const known = spans.get(span)
    if (known) return known
    const asked = workOrders.getTimeDiff({ startTime, endTime, type: 1, scale: 1 }).then(({ data }) => ({ diff: data?.diff }))
    spans.set(span, asked)
    asked.catch(() => spans.delete(span))
    return asked
  }

  /** Somebody has tapped the button that sends what he reports. */
  const isSending = usePageBusy()
  /**
   * For what the service may not have, such as a price that nobody has set up yet: whoever is told so at his tap goes on `without` it.
   * A lost call, or one after whose answer he has to sign in again, says nothing of that.
   */
  async function unlessRefused<Data>(call: Promise<{ data: Data }>, without: Data): Promise<Data> {
    try {
      return (await call).data
    } catch (error) {
      const isRefusal = error instanceof Refused && ![undefined, 401].includes(error.code)
      if (isRefusal && isSending()) return without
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
