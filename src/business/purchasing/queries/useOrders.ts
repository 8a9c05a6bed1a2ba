/*
 * Holds the state of a purchase order list: a search text, filters and paged rows, with the fields
 * to show for an order. The filters get a callback that reloads the list, and the list in turn
 * builds its query from the filters and the trimmed search text.
 */
import { ref } from 'vue'
import type { Fields } from '@/components/cards/fields'
import type { DayRange } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { usePagedList } from '@/kit/pagedList'
import type { PurchaseOrder } from '../records'
import { rowsOf, type PurchasingService } from '../service'
import { orderStates, orderStatus } from '../status'
import { usePurchaseTypes } from '../usePurchaseTypes'

interface Query {
  status: string
  segment3: string
  orderDateRangeList?: DayRange
}

/** List of purchase orders with its filters. `status`: initial filter. */
export function useOrders(service: Pick<PurchasingService, 'getPurchaseTypes' | 'getPurchaseOrders'>, status = '') {
  const types = usePurchaseTypes(service)
  const keyWord = ref('')
  // The callback names `list`, which is declared further down, so `useFilters` must not call it
  // while it is still setting up. `clearedValues` holds an empty status, which differs from the
  // initial one when the caller passes a status.
  const filters = useFilters<Query>({ status, segment3: '', orderDateRangeList: undefined }, () => void list.reload(), {
    labels: { status: orderStatus({ status }).text },
    clearedValues: { status: '' },
    rows: [
      { key: 'status', label: '单据状态', options: orderStates },
      { key: 'segment3', label: '采购类型', options: types.types },
      { key: 'orderDateRangeList', label: '订单日期' },
    ],
  })
  const list = usePagedList(
    () => ({ ...filters.query, searchKey: keyWord.value.trim() }),
    async query => rowsOf(await service.getPurchaseOrders(query)),
  )
  const fields: Fields<PurchaseOrder> = [
    ['供应商', 'vendorName'],
    ['采购类型', ({ segment3 }) => types.nameOrCodeOf(segment3)],
    ['采购员', 'purchaserName'],
    ['订单日期', 'orderDate'],
  ]
  return { keyWord, filters, list, statusOf: orderStatus, fields }
}
