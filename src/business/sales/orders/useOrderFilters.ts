import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { SalesService } from '../service'

interface Narrowed {
  omState: string
  ordered?: DayRange
}

/** The days of orders as the service is told. */
// unconfirmed
export const orderedWithin = ([orderStartTime, orderEndTime]: DayRange = ['', '']) => ({ orderStartTime, orderEndTime })

/** What sales orders can be narrowed by. `asked`: how the service is told. */
export function useOrderFilters({ queryDictByCode }: Pick<SalesService, 'queryDictByCode'>, reload: () => unknown) {
  const states = async () =>
    (await queryDictByCode('omState')).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName }))
  const filters = useFilters<Narrowed>({ omState: '', ordered: undefined }, reload, {
    rows: [
      { key: 'omState', label: '订单状态', options: states },
      { key: 'ordered', label: '下单日期' },
    ],
  })
  // unconfirmed
  return { ...filters, asked: () => ({ omState: filters.query.omState, ...orderedWithin(filters.query.ordered) }) }
}
