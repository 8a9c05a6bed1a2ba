import { usePagedList } from '@/kit/pagedList'
import type { InventoryService, ShelfStockQuery } from '../service'

/** The stock on hand, put together as `wish` says. What a row shows depends on that, so each row says it too. */
export const useStockList = <Wish extends Pick<ShelfStockQuery, 'queryModel'>>(service: InventoryService, wish: () => Wish) =>
  usePagedList(
    () => ({ ...wish(), currentPage: 1, ecid: '', type: 'PURCHASE_IN' as const }),
    async page => {
      const { data } = await service.listShelfStockPage(page)
      return data && { ...data, list: data.list?.map(row => ({ ...row, queryModel: page.queryModel })) }
    },
  )
