/*
 * Supplies the filters of arrival and delivery note lists, starting from an empty query and three
 * rows. Purchase types come from `usePurchaseTypes`, while the status options are built from the
 * counts of the service. Callers get everything `useFilters` returns, plus a lookup for type names
 * and `count`.
 */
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
  /** Set when an arrival label is scanned. */
  arrivalNo: string
}

/** Filters for lists of arrivals and delivery notes. Each status shows the number of its documents. */
export function useArrivalFilters(
  service: Pick<PurchasingService, 'getPurchaseTypes'>,
  countStates: PurchasingService['getStatusCount'],
  reload: () => unknown,
) {
  const types = usePurchaseTypes(service)
  const stateOptions = async () =>
    (await countStates({})).data?.map(({ prop, label, count }) => {
      // A status without a label takes its name from the code in `prop`. With a count of 3 the
      // label ends in "（3）", while `name` stays free of the number.
      const name = label || stateName(prop)
      return { value: prop, label: isNull(count) ? name : `${name}（${count}）`, name }
    })
  const emptyQuery: ArrivalQuery = { status: '', segment3: '', arrivalDateRangeList: undefined, arrivalNo: '' }
  const filters = useFilters(emptyQuery, reload, {
    rows: [
      { key: 'status', label: '单据状态', options: stateOptions },
      { key: 'segment3', label: '采购类型', options: types.types },
      { key: 'arrivalDateRangeList', label: '到货日期', between: '~' },
    ],
  })
  // `count` renews the status options alone, so the numbers can be refreshed after a document has
  // changed.
  return { ...filters, typeName: types.nameOrCodeOf, count: () => filters.renewOptions('status') }
}
