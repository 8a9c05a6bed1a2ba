import { toRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { isAlike } from '@/kit/typed'
import { isSameId } from '@/utils/tool'
import { stockTake } from '../links'
import type { InventoryService, StockTakeBatch, StockTakeLine, StockTakeTask } from '../service'
import { takeResult } from './checks'

/** Where the service does not say how far a task is, it waits. */
export const isWaiting = ({ inventoryState }: StockTakeTask) => (inventoryState || 'check') === 'check'

/** The task in the page's address, with its lines as they are changed here. */
export function useStockTake(service: InventoryService) {
  const { query } = usePage(stockTake)
  const find = async () => (await service.queryInventoryById({ id: query.id })).data
  const {
    stored: task,
    draft,
    isOpen,
    fill,
    dropOld,
    wasKept,
  } = useDraft(find, ({ detailList }) => ({ lines: detailList ?? [] }), {
    start: { lines: [] as StockTakeLine[] },
    phaseOf: isWaiting,
    closed: '盘点单已提交，不能再修改',
    taken: compareAnew,
    // What lies there by now of each batch, which other pages show.
    besides: ['batchNoStockVOList'],
    // A batch that was found has no id until it is stored.
    keyOf: ({ itemCode, batchNo }: Partial<StockTakeLine & StockTakeBatch>) => (itemCode ? undefined : batchNo),
  })
  /** What was counted here has to be compared with what the books say by now. */
  function compareAnew({ detailList }: StockTakeTask): void {
    for (const line of draft.lines) {
      const stored = detailList?.find(({ id }) => isSameId(id, line.id))
      if (stored && !isAlike(line.checkQuantity, stored.checkQuantity))
        line.inventoryResults = takeResult(line.checkQuantity, line.availableQuantity)
    }
  }

  return { task, find, draft, lines: toRef(draft, 'lines'), isOpen, fill, dropOld, wasKept }
}
