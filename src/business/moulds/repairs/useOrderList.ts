import type { ApiResponse } from '@/api/request'
import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useListTicks } from '@/components/lists/useListTicks'
import { sendAndLook } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import { isSameId } from '@/utils/tool'
import type { MouldEdition } from '../edition'
import { allTypes, dictionaryOptions, userOptions, useStates } from '../filterRows'
import type { RepairOrder } from '../records'
import type { RepairsAsked } from '../service'
import { useMouldList } from '../useMouldList'

type OrderQuery = Required<Omit<RepairsAsked, 'keyword' | 'queryStartDate' | 'queryEndDate'>> & { applied?: DayRange }
const none: OrderQuery = {
  repairStatus: '',
  moldTypeCode: '',
  faultId: '',
  emergencyLevel: '',
  applyRepairUser: '',
  applied: undefined,
}

/** Repair orders, for those who ask for repairs and for those who do them. */
export function useOrderList(edition: MouldEdition, mayTick?: (order: RepairOrder) => boolean) {
  const { service } = edition
  const getFaults = async () =>
    ((await service.getFaults({})).data ?? []).map(({ id, faultName }) => ({ value: String(id), label: faultName }))
  const states = useStates(service, 'repairStatus')
  const filters = useFilters(none, () => void list.reload(), {
    rows: [
      { key: 'repairStatus', label: '维修状态', options: states.options },
      { key: 'moldTypeCode', label: '模具分类', options: allTypes(edition) },
      { key: 'faultId', label: '故障类型', options: getFaults },
      { key: 'emergencyLevel', label: '紧急程度', options: dictionaryOptions(service, 'emergencyLevel') },
      { key: 'applyRepairUser', label: '报修人', options: userOptions(service) },
      { key: 'applied', label: '报修时间', between: '~' },
    ],
  })
  const { keyWord, list, scan } = useMouldList(() => {
    const { applied: [queryStartDate, queryEndDate] = ['', ''], ...asked } = filters.query
    return { ...asked, queryStartDate, queryEndDate }
  }, service.getRepairs)
  const ticks = useListTicks(list, mayTick, { keyOf: ({ id }) => String(id) })

  /**
   * Changes orders and says so. `isDone`: whether it took effect, by what the list shows of such an order after a failure; nothing:
   * it is not there any more.
   */
  async function change(orders: RepairOrder[], send: () => Promise<ApiResponse>, isDone: (now?: RepairOrder) => boolean) {
    const shown = ({ id }: RepairOrder) => list.rows.find(row => isSameId(row.id, id))
    const reply = await sendAndLook(send, async () => (await list.refresh()) && orders.every(order => isDone(shown(order))))
    toast(reply?.msg || '操作成功', { icon: 'success' })
  }

  return { keyWord, list, scan, filters, ticks, change, stateName: states.nameOf }
}
export type OrderList = ReturnType<typeof useOrderList>
