import { toRef } from 'vue'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { isAlike } from '@/kit/mergeForm'
import { isSameId } from '@/utils/tool'
import { stockTake } from '../links'
import type { InventoryService, StockTakeBatch, StockTakeLine, StockTakeTask } from '../service'
import { countResult } from './checks'

/** Whether a task can still be counted. A task without a state can. */
export const isWaiting = ({ inventoryState }: StockTakeTask) => (inventoryState || 'check') === 'check'

/** Draft of the stock take whose id is in the address of the page. */
export function useStockTake(service: InventoryService) {
  const { query } = usePage(stockTake)
  const loadTask = async () => (await service.queryInventoryById({ id: query.id })).data
  const {
    stored: task,
    draft,
    isOpen,
    fill,
    forgetDeleted,
    markSaved,
  } = useDraft(loadTask, ({ detailList }) => ({ lines: detailList ?? [] }), {
    start: { lines: [] as StockTakeLine[] },
    phaseOf: isWaiting,
    closedMessage: '盘点单已提交，不能再修改',
    onLoaded: updateResults,
    // Current stock of each batch, which only other pages show.
    ignoredFields: ['batchNoStockVOList'],
    // A new batch has no id until it is stored.
    keyOf: ({ itemCode, batchNo }: Partial<StockTakeLine & StockTakeBatch>) => (itemCode ? undefined : batchNo),
  })
  /** Compares the user's counts with the book quantities again, which may have changed. */
  function updateResults({ detailList }: StockTakeTask): void {
    for (const line of draft.lines) {
      const storedLine = detailList?.find(({ id }) => isSameId(id, line.id))
      if (storedLine && !isAlike(line.checkQuantity, storedLine.checkQuantity))
        line.inventoryResults = countResult(line.checkQuantity, line.availableQuantity)
    }
  }

  return { task, loadTask, draft, lines: toRef(draft, 'lines'), isOpen, fill, forgetDeleted, markSaved }
}
