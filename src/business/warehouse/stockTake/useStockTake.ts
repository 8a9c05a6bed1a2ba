import { toRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { stockTake } from '../links'
import type { InventoryService, StockTakeLine } from '../service'

/** The task in the page's address, with its lines as they are changed here. */
export function useStockTake(service: InventoryService) {
  const { query } = usePage(stockTake)
  const {
    stored: task,
    draft,
    fill,
    wasKept,
  } = useDraft(
    async () => (await service.queryInventoryById({ id: query.id })).data,
    ({ detailList }) => ({ lines: detailList ?? [] }),
    { start: { lines: [] as StockTakeLine[] } },
  )
  return { task, lines: toRef(draft, 'lines'), fill, wasKept }
}
