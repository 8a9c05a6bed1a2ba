import { usePagedList } from '@/kit/pagedList'
import type { InventoryService, ShelfStockQuery } from '../service'

/** Paged list of stock. `getQuery` returns the query. Each row gets its `queryModel`, which determines the fields to show. */
export const useStockList = <Query extends Pick<ShelfStockQuery, 'queryModel'>>(
  service: InventoryService,
  getQuery: () => Query,
) =>
  usePagedList(
    () => ({ ...getQuery(), currentPage: 1, ecid: '', type: 'PURCHASE_IN' as const }),
    async page => {
      const { data } = await service.listShelfStockPage(page)
      return data && { ...data, list: data.list?.map(row => ({ ...row, queryModel: page.queryModel })) }
    },
  )
