/*
 * Connects the filters of an order list with its paged loading. The filters hold the values as the
 * panel edits them, and the list converts them into a service query for each page of 20 orders. A
 * reload requested by the filters and the refresh on showing the page both use the values current
 * at that time.
 */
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
  /** Code of a workshop or of one of its lines. */
  productionUnitCode: string
  plannedDays?: DayRange
}
/**
 * Clearing a filter returns to these values and not to those in `start`, which apply only when the
 * list opens.
 */
const emptyFilters: OrderFilters = {
  keyword: '',
  orderStatus: '',
  workShopCode: '',
  productionUnitCode: '',
  plannedDays: undefined,
  ...unsorted,
}

/**
 * The options hold text because the filter does; the query turns it back into a number.
 */
export const statusFilter: FilterRow<OrderFilters> = {
  key: 'orderStatus',
  label: '工单状态',
  options: workOrderStatuses.map(({ value, label }) => ({ value: String(value), label })),
}
const workshopFilter: FilterRow<OrderFilters> = {
  key: 'workShopCode',
  label: '生产车间',
  options: async () =>
    (await workOrders.getWorkShop()).data?.map(({ workshopCode: value, workshopDesc }) => ({
      value,
      label: workshopDesc || value,
    })),
}

/** A list of work orders with its filters. `fixedQuery`: query fields that the user cannot change. */
export function useOrderList({
  plannedWord,
  fixedQuery = {},
  rows = [],
  ...options
}: {
  /** Word for "planned" in the sort panel. */
  plannedWord: string
  fixedQuery?: Partial<Pick<OrderQuery, 'orderStatus' | 'hasRecord'>>
  rows?: FilterRow<OrderFilters>[]
  start?: Partial<OrderFilters>
  labels?: Partial<Record<keyof OrderFilters, string>>
  otherFilters?: { key: string; text(): string; clear(): void }[]
}) {
  // The callback refers to `list`, which is declared further down, so it must not run before this
  // function has reached that declaration.
  const filters: Filters<OrderFilters> = useFilters<OrderFilters>(
    { ...emptyFilters, ...options.start },
    () => void list.reload(),
    {
      rows: [...rows, workshopFilter, { key: 'plannedDays', label: '计划时间' }],
      otherFilters: [
        ...(options.otherFilters ?? []),
        { key: 'sidx', text: () => sortText(filters.query, plannedWord), clear: () => Object.assign(filters.query, unsorted) },
      ],
      labels: options.labels,
      clearedValues: emptyFilters,
    },
  )
  const list = usePagedList(
    (): OrderQuery => {
      // Without planned days both times are sent as empty text. An empty status is kept as it is,
      // since `Number('')` would give 0, while '5' becomes 5. `fixedQuery` is spread last and
      // therefore overrides a filter of the same name.
      const { plannedDays: [planStartTime, planEndTime] = ['', ''], orderStatus, keyword, ...otherFilters } = filters.query
      return {
        ...otherFilters,
        keyword: keyword.trim(),
        orderStatus: orderStatus === '' ? '' : Number(orderStatus),
        planStartTime,
        planEndTime,
        ...fixedQuery,
      }
    },
    async pageQuery => (await workOrders.getOrderList(pageQuery)).data,
    20,
  )
  list.endText = '已经加载全部'
  usePage().onShow(list.refresh)
  return { filters, list }
}
