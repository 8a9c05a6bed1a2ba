/*
 * Defines the four screens for stock moves: list, form, detail page and selection of stock. The
 * list is described by `moveList`, which tells the shared list screen what to show, how to filter
 * and load, and where a tap leads. All four screens work on the one live service that is passed
 * in.
 */
import { stockMove } from '@/business/warehouse/links'
import { liveList, textOrCode, warehouseFilters, type LiveListEdition } from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import type { StockMoveRecord } from '@/business/warehouse/service'
import type { Fields } from '@/components/cards/fields'
import { screen } from '@/kit/pages/screens'
import { slashedDate } from '@/utils/dates'
import { stockAdjustment } from '../links'
import { stockChoice } from '../stockChoice'
import { placeOn } from './placeOn'

const moveList: LiveListEdition = {
  type: 'STOCK_MOVE',
  title: '库存移动',
  number: 'moveNo',
  fields: [
    ['调前', placeOn('out')],
    ['调后', placeOn('in')],
    ['单据日期', ({ moveDate }) => slashedDate(moveDate)],
  ] satisfies Fields<StockMoveRecord> as LiveListEdition['fields'],
  // `statusList` comes after the spread and so removes whatever the shared list put there. This
  // list offers no states to filter by.
  load: (service, query) => service.stockMoveList({ ...query, statusList: undefined }),
  states: {},
  initialStatuses: [],
  clearedStatuses: [],
  filters: [
    ...warehouseFilters('调前', 'outFactoryCode', 'outWarehouseCode'),
    ...warehouseFilters('调后', 'inFactoryCode', 'inWarehouseCode'),
  ],
  // The day range is sent twice, as a pair and as separate start and end. Without a first day,
  // `orderDate` takes that empty value instead of a pair.
  dayFields: (first, last) => ({ orderDate: first && [first, last], startTime: first, endTime: last }),
  labels: textOrCode,
  work: stockAdjustment as LiveListEdition['work'],
  detail: './moveDetail',
  // Only a document with status "newing" opens in the form. With any other status it opens on the
  // read-only page, found by the same `moveNo`.
  open: ({ moveNo, status }, visit) => visit(stockAdjustment, { moveNo }, status === 'newing' ? './addForm' : './moveDetail'),
  add: stockAdjustment,
}

/** Screens for moves and adjustments of stock by batch. */
export const liveMoves = (service: LiveService) => ({
  'stockMove_G3/index': liveList(service, moveList),
  'stockMove_G3/addForm': screen(() => import('./AdjustmentForm.vue'), { service }),
  'stockMove_G3/moveDetail': screen(() => import('./MoveDetail.vue'), { service }, stockMove),
  'stockMove_G3/selectItem': stockChoice(service),
})
