import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { isNull } from '@/utils/tool'
import type { PurchasingService } from '../service'
import { stateName } from '../status'
import { usePurchaseTypes } from '../usePurchaseTypes'

export interface ArrivalQuery {
  status: string
  segment3: string
  arrivalDateRangeList?: DayRange
  /** Found by its label. */
  arrivalNo: string
}

/** What arrivals and delivery notes can be narrowed by. The states come with how many there are of each. */
export function useArrivalFilters(
  service: Pick<PurchasingService, 'getPurchaseTypes'>,
  countStates: PurchasingService['getStatusCount'],
  reload: () => unknown,
) {
  const types = usePurchaseTypes(service)
  const stateOptions = async () =>
    (await countStates({})).data?.map(({ prop, label, count }) => {
      const name = label || stateName(prop)
      return { value: prop, label: isNull(count) ? name : `${name}（${count}）`, name }
    })
  const none: ArrivalQuery = { status: '', segment3: '', arrivalDateRangeList: undefined, arrivalNo: '' }
  const filters = useFilters(none, reload, {
    rows: [
      { key: 'status', label: '单据状态', options: stateOptions },
      { key: 'segment3', label: '采购类型', options: types.types },
      { key: 'arrivalDateRangeList', label: '到货日期', between: '~' },
    ],
  })
  return { ...filters, typeName: types.shownAs, count: () => filters.renewOptions('status') }
}
