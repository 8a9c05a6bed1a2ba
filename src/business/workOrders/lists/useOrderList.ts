import type { DayRange, FilterRow } from '@/components/lists/filterRow'
import { useFilters, type Filters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import { workOrders, type OrderQuery } from '../service'
import { workOrderStatuses } from '../statuses'
import { sortText, unsorted, type Sorting } from './sorting'

export interface OrderFilters extends Sorting {
  keyword: string
  orderStatus: string
  workShopCode: string
  /** A workshop or one of its lines. */
  productionUnitCode: string
  planned?: DayRange
}
const none: OrderFilters = {
  keyword: '',
  orderStatus: '',
  workShopCode: '',
  productionUnitCode: '',
  planned: undefined,
  ...unsorted,
}

export const byStatus: FilterRow<OrderFilters> = {
  key: 'orderStatus',
  label: '工单状态',
  options: workOrderStatuses.map(({ value, label }) => ({ value: String(value), label })),
}
const byWorkshop: FilterRow<OrderFilters> = {
  key: 'workShopCode',
  label: '生产车间',
  options: async () =>
    (await workOrders.getWorkShop()).data?.map(({ workshopCode: value, workshopDesc }) => ({
      value,
      label: workshopDesc || value,
    })),
}

/** The work orders that somebody looks through. `only`: those of which he sees none but such. */
export function useOrderList({
  planned,
  only = {},
  rows = [],
  ...how
}: {
  /** What the planned days are called. */
  planned: string
  only?: Partial<Pick<OrderQuery, 'orderStatus' | 'hasRecord'>>
  rows?: FilterRow<OrderFilters>[]
  start?: Partial<OrderFilters>
  labels?: Partial<Record<keyof OrderFilters, string>>
  others?: { key: string; text(): string; clear(): void }[]
}) {
  const filters: Filters<OrderFilters> = useFilters<OrderFilters>({ ...none, ...how.start }, () => void list.reload(), {
    rows: [...rows, byWorkshop, { key: 'planned', label: '计划时间' }],
    others: [
      ...(how.others ?? []),
      { key: 'sidx', text: () => sortText(filters.query, planned), clear: () => Object.assign(filters.query, unsorted) },
    ],
    labels: how.labels,
    cleared: none,
  })
  const list = usePagedList(
    (): OrderQuery => {
      const { planned: [planStartTime, planEndTime] = ['', ''], orderStatus, keyword, ...chosen } = filters.query
      return {
        ...chosen,
        keyword: keyword.trim(),
        orderStatus: orderStatus === '' ? '' : Number(orderStatus),
        planStartTime,
        planEndTime,
        ...only,
      }
    },
    async asked => (await workOrders.getOrderList(asked)).data,
    20,
  )
  list.end = '已经加载全部'
  usePage().onShow(list.refresh)
  return { filters, list }
}
