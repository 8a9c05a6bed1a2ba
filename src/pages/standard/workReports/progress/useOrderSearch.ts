/*
 * Takes a typed part of an order number through the search request and the pick dialog to the
 * lookup of the chosen order.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickEntry, withdrawChoice } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { optionOf, type OrderWork } from '../orders/useOrder'
import type { WorkOrder } from '../records'
import { workReports } from '../service'

/** Searches orders by a part of their number, and opens the one that the user picks. */
export function useOrderSearch({ code, clear, lookUp }: OrderWork) {
  // Reads `code` when the request runs, so the part must be stored there first. ' BG ' is sent as
  // 'BG'.
  const matches = useReply<WorkOrder[]>(async () => (await workReports.findOrders(code.value.trim())).data, [])
  const matchesToPick = usePickList(matches, () => showError('没有相关单号！'))

  return async (part: string) => {
    clear()
    code.value = part
    matches.reset()
    if (!part.trim()) return withdrawChoice()
    const pickedOrder = await pickEntry('选择工单', await matchesToPick(), optionOf)
    if (pickedOrder) await lookUp(pickedOrder.orderCode)
  }
}
