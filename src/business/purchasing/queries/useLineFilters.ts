import dayjs from 'dayjs'
import type { DayRange, FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useReply } from '@/kit/reply'
import type { PurchasingService } from '../service'
import { confirmStates, orderStates } from '../status'

export interface LineQuery {
  confirm: string
  status: string
  orderDateRangeList?: DayRange
  planArrivalDateRangeList?: DayRange
}

const rows: FilterRow<LineQuery>[] = [
  { key: 'confirm', label: '确认状态', options: confirmStates },
  { key: 'status', label: '单据状态', options: orderStates },
  { key: 'orderDateRangeList', label: '订单日期' },
  { key: 'planArrivalDateRangeList', label: '计划到货日期' },
]

/** The 30 days up to and including a date. Undefined if the date is invalid. */
export function lastThirtyDays(date: string | number): DayRange | undefined {
  const last = dayjs(date || NaN)
  if (!last.isValid()) return undefined
  return [last.subtract(29, 'day').format('YYYY-MM-DD'), last.format('YYYY-MM-DD')]
}

/** Filters for order lines. Initially, the list shows the orders of the last 30 days by the clock of the service. */
export function useLineFilters(service: Pick<PurchasingService, 'getNewDate'>, reload: () => unknown) {
  const filters = useFilters<LineQuery>(
    { confirm: '', status: '', orderDateRangeList: undefined, planArrivalDateRangeList: undefined },
    reload,
    { rows },
  )
  const today = useReply(async () => (await service.getNewDate()).data, '')
  return {
    ...filters,
    /** Loads the list for the first time. If the service returns no date, orders of all dates are shown. */
    async begin() {
      await today.ask()
      const days = lastThirtyDays(today.data)
      if (!days) return reload()
      filters.choose('orderDateRangeList', days, days.join('至'))
    },
  }
}
