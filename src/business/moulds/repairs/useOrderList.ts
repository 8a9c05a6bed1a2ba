/*
 * Joins the filters, the search, the paged rows and the ticks of a repair order list into one
 * object for its screens. A changed filter reloads the list, whose query is built from the filters
 * at each request. Changes to orders go through `change`, which refreshes the same list to check a
 * call without a clear answer.
 */
import type { ApiResponse } from '@/api/request'
import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useListTicks } from '@/components/lists/useListTicks'
import { sendAndVerify } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import { isSameId } from '@/utils/tool'
import type { MouldEdition } from '../edition'
import { allTypes, dictionaryOptions, userOptions, useStates } from '../filterRows'
import type { RepairOrder } from '../records'
import type { RepairOrderQuery } from '../service'
import { useMouldList } from '../useMouldList'

type OrderQuery = Required<Omit<RepairOrderQuery, 'keyword' | 'queryStartDate' | 'queryEndDate'>> & { requestDays?: DayRange }
const emptyQuery: OrderQuery = {
  repairStatus: '',
  moldTypeCode: '',
  faultId: '',
  emergencyLevel: '',
  applyRepairUser: '',
  requestDays: undefined,
}

/** List of repair orders, for requesters and for repairers. */
export function useOrderList(edition: MouldEdition, canTick?: (order: RepairOrder) => boolean) {
  const { service } = edition
  // A missing list of faults becomes an empty one, so the filter row then has no options.
  const getFaults = async () =>
    ((await service.getFaults({})).data ?? []).map(({ id, faultName }) => ({ value: String(id), label: faultName }))
  const states = useStates(service, 'repairStatus')
  // `list` is declared further down; the callback may use it because it runs only once a filter
  // changes.
  const filters = useFilters(emptyQuery, () => void list.reload(), {
    rows: [
      { key: 'repairStatus', label: '维修状态', options: states.options },
      { key: 'moldTypeCode', label: '模具分类', options: allTypes(edition) },
      { key: 'faultId', label: '故障类型', options: getFaults },
      { key: 'emergencyLevel', label: '紧急程度', options: dictionaryOptions(service, 'emergencyLevel') },
      { key: 'applyRepairUser', label: '报修人', options: userOptions(service) },
      { key: 'requestDays', label: '报修时间', between: '~' },
    ],
  })
  const { keyWord, list, scan } = useMouldList(() => {
    // The service takes two dates instead of a range. With no range chosen, both are sent as empty
    // texts.
    const { requestDays: [queryStartDate, queryEndDate] = ['', ''], ...query } = filters.query
    return { ...query, queryStartDate, queryEndDate }
  }, service.getRepairs)
  const ticks = useListTicks(list, canTick, { keyOf: ({ id }) => String(id) })

  /**
   * Changes orders and shows a message. `isDone`: whether the change has taken effect on an order. After a failure, it gets the
   * order from the refreshed list, or undefined if it is no longer there.
   */
  async function change(orders: RepairOrder[], send: () => Promise<ApiResponse>, isDone: (storedOrder?: RepairOrder) => boolean) {
    const listedOrder = ({ id }: RepairOrder) => list.rows.find(row => isSameId(row.id, id))
    // Every order must pass: if 1 is done and 25 is not, the change does not count. A failed
    // refresh confirms nothing either.
    const reply = await sendAndVerify(
      send,
      async () => (await list.refresh()) && orders.every(order => isDone(listedOrder(order))),
    )
    toast(reply?.msg || '操作成功', { icon: 'success' })
  }

  return { keyWord, list, scan, filters, ticks, change, stateName: states.nameOf }
}
export type OrderList = ReturnType<typeof useOrderList>
