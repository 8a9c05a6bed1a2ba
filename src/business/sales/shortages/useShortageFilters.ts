import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { orderedWithin } from '../orders/useOrderFilters'
import type { SalesService } from '../service'

interface Narrowed {
  custCode: string
  ordered?: DayRange
}

/** What the shortages can be narrowed by. `asked`: how the service is told. */
export function useShortageFilters({ queryCustomerInfo }: Pick<SalesService, 'queryCustomerInfo'>, reload: () => unknown) {
  const customers = async () =>
    (await queryCustomerInfo({})).data?.map(({ customerCode, customerName }) => ({ value: customerCode, label: customerName }))
  const filters = useFilters<Narrowed>({ custCode: '', ordered: undefined }, reload, {
    rows: [
      { key: 'custCode', label: '客户', options: customers },
      { key: 'ordered', label: '单据日期' },
    ],
  })
  // unconfirmed
  return { ...filters, asked: () => ({ custCode: filters.query.custCode, ...orderedWithin(filters.query.ordered) }) }
}
