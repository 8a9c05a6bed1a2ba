/*
 * Supplies the filter rows of the shortage list and turns the chosen values into query fields.
 * `toQuery` reads the filters at the time of the call, so it has to be called for each query
 * rather than once.
 */
import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { orderDateQuery } from '../orders/useOrderFilters'
import type { SalesService } from '../service'

interface ShortageFilters {
  custCode: string
  orderDates?: DayRange
}

/** Filters of the shortage list. `toQuery` returns them as query fields. */
export function useShortageFilters({ queryCustomerInfo }: Pick<SalesService, 'queryCustomerInfo'>, reload: () => unknown) {
  // The options are undefined if the reply has no data.
  const customers = async () =>
    (await queryCustomerInfo({})).data?.map(({ customerCode, customerName }) => ({ value: customerCode, label: customerName }))
  const filters = useFilters<ShortageFilters>({ custCode: '', orderDates: undefined }, reload, {
    rows: [
      { key: 'custCode', label: '客户', options: customers },
      { key: 'orderDates', label: '单据日期' },
    ],
  })
  // unconfirmed: the field names of the query
  return { ...filters, toQuery: () => ({ custCode: filters.query.custCode, ...orderDateQuery(filters.query.orderDates) }) }
}
