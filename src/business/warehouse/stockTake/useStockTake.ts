import { ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { stockTake } from '../links'
import type { InventoryService, StockTakeLine, StockTakeTask } from '../service'

/** The task in the page's address, with its lines as they are changed here. */
export function useStockTake(service: InventoryService) {
  const { query } = usePage(stockTake)
  const lines = ref<StockTakeLine[]>([])
  const task = useReply<StockTakeTask | null, string>(
    async id => (await service.queryInventoryById({ id })).data,
    null,
    found => (lines.value = found.detailList ?? []),
  )
  void task.ask(query.id)
  return { task, lines }
}
