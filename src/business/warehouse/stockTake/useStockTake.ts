import { toRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { stockTake } from '../links'
import type { InventoryService, StockTakeBatch, StockTakeLine } from '../service'

/** The task in the page's address, with its lines as they are changed here. */
export function useStockTake(service: InventoryService) {
  const { query } = usePage(stockTake)
  const find = async () => (await service.queryInventoryById({ id: query.id })).data
  const {
    stored: task,
    draft,
    isOpen,
    fill,
    wasKept,
  } = useDraft(find, ({ detailList }) => ({ lines: detailList ?? [] }), {
    start: { lines: [] as StockTakeLine[] },
    openAs: ({ inventoryState }) => (inventoryState ?? 'check') === 'check',
    closed: '盘点单已提交，不能再修改',
    // A batch that was found has no id until it is stored.
    keyOf: ({ itemCode, batchNo }: Partial<StockTakeLine & StockTakeBatch>) => (itemCode ? undefined : batchNo),
  })
  return { task, find, draft, lines: toRef(draft, 'lines'), isOpen, fill, wasKept }
}
