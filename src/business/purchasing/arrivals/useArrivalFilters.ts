import { usePickList } from '@/components/form/usePickList'
import type { DayRange, FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { ApiResponse } from '@/api/request'
import { renew, useReply } from '@/kit/reply'
import { isNull } from '@/utils/tool'
import type { StatusCount } from '../records'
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
  countStates: (asked: object) => Promise<ApiResponse<StatusCount[]>>,
  reload: () => unknown,
) {
  const filters = useFilters<ArrivalQuery>({ status: '', segment3: '', arrivalDateRangeList: undefined, arrivalNo: '' }, reload)
  const types = usePurchaseTypes(service)
  const states = useReply<StatusCount[]>(async () => (await countStates({})).data, [])
  const pickState = usePickList(states)
  const stateOptions = async () =>
    (await pickState()).map(({ prop, label, count }) => {
      const name = label || stateName(prop)
      return { value: prop, label: isNull(count) ? name : `${name}（${count}）`, name }
    })

  const rows: FilterRow<ArrivalQuery>[] = [
    { key: 'status', label: '单据状态', options: stateOptions },
    { key: 'segment3', label: '采购类型', options: types.choose },
    { key: 'arrivalDateRangeList', label: '到货日期', between: '~' },
  ]
  return { ...filters, rows, typeName: types.shownAs, count: () => renew(states) }
}
