import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { SalesService } from '../service'

interface OrderFilters {
  omState: string
  orderDates?: DayRange
}

/** Query fields for a range of order dates. */
// unconfirmed: the field names in the query of the order list
export const orderDateQuery = ([orderStartTime, orderEndTime]: DayRange = ['', '']) => ({ orderStartTime, orderEndTime })

/** Filters of the order list. `toQuery` returns them as query fields. */
export function useOrderFilters({ queryDictByCode }: Pick<SalesService, 'queryDictByCode'>, reload: () => unknown) {
  const states = async () =>
    (await queryDictByCode('omState')).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName }))
  const filters = useFilters<OrderFilters>({ omState: '', orderDates: undefined }, reload, {
    rows: [
      { key: 'omState', label: '订单状态', options: states },
      { key: 'orderDates', label: '下单日期' },
    ],
  })
  // unconfirmed: the field names of the query
  return { ...filters, toQuery: () => ({ omState: filters.query.omState, ...orderDateQuery(filters.query.orderDates) }) }
}
