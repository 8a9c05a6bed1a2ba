import { arrivals, type LiveListEdition } from '@/business/warehouse/live/lists'
import type { LiveDocument, LiveService } from '@/business/warehouse/live/service'
import { codeList } from '@/business/warehouse/places'
import type { StockTakeQuery, StockTakeTask } from '@/business/warehouse/service'
import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { slashedDate } from '@/utils/dates'
import { liveStockTake, newStockTake } from '../links'

// unconfirmed: the code of the list
export const categoriesOf = ({ inventory }: LiveService) => codeList(inventory, 'inventoryCategory')

const states: Record<string, string> = { check: '待盘点', counted: '盘点中', confirmed: '已盘点' }
/** Status of a document in the lists, for each state of a stock take. */
const progress: Record<string, string> = { check: 'todo', counted: 'partial', confirmed: 'done' }
function asDocument(stockTake: StockTakeTask): LiveDocument & StockTakeTask {
  // A stock take without a state is still to be counted.
  const state = stockTake.inventoryState || 'check'
  return {
    ...stockTake,
    // The page of a stock take loads the lines itself.
    detailList: undefined,
    status: progress[state] ?? state,
    statusName: stockTake.inventoryStateName || states[state],
  }
}

/** List of stock takes, which shows the open ones at first. */
export const stockTakeList: LiveListEdition = {
  type: 'TAKE_TOCK',
  title: '库存盘点',
  number: 'taskNo',
  caption: '盘点任务单号',
  fields: [
    ['盘点类型', 'inventoryCategoryName'],
    ['厂别', 'factoryName'],
    ['仓库/库区/库位', placeText],
    ['单据日期', stockTake => slashedDate(stockTake.documentTime)],
  ] satisfies Fields<StockTakeTask> as LiveListEdition['fields'],
  async load({ inventory }, query) {
    const reply = await inventory.queryInventoryToList({ ...query, type: 'TAKE_TOCK' } as StockTakeQuery)
    return { ...reply, data: { ...reply.data, list: reply.data?.list?.map(asDocument) } }
  },
  states,
  initialStatuses: ['check', 'counted'],
  clearedStatuses: ['check', 'counted'],
  filters: [{ key: 'inventoryCategory', label: '盘点类型', options: categoriesOf }],
  dayFields: arrivals.dayFields,
  labels: arrivals.labels,
  work: liveStockTake as LiveListEdition['work'],
  detail: './modify',
  add: newStockTake,
}
