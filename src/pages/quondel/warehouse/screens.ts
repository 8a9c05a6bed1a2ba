/*
 * Assembles the warehouse pages of one edition by merging groups of screens from shared builders.
 * They work on one service and, for moves and stock queries, one set of place lookups.
 */
import { batchStock } from '@/business/warehouse/links'
import { movesByBatch } from '@/business/warehouse/moves/edition'
import { withConsignee } from '@/business/warehouse/moves/rules'
import { stockMoveScreens } from '@/business/warehouse/moves/screens'
import { placeLookups } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { stockOutWithoutDocumentScreen } from '@/business/warehouse/stockOut/screens'
import { queryWithBatchScan, stockQueryScreens } from '@/business/warehouse/stockQuery/screens'
import { sumFirstChecks } from '@/business/warehouse/stockTake/checks'
import { screen } from '@/kit/pages/screens'
import { startWithStock } from './moveFromStock'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)
/**
 * The entries after the spread replace those of the shared edition with the same name, so new
 * moves begin with startWithStock.
 */
const moves = {
  ...movesByBatch,
  service,
  places,
  start: startWithStock,
  rules: withConsignee(movesByBatch.rules),
  deleteLine: service.deleteStockMoveDetail,
}
const stock = { service, places, fixedFields: { notDisplayZeroStock: true } }

/**
 * Of two equal keys the later one wins, so the order of the spreads matters. For `isStored`, a
 * missing list and an empty one both give false.
 */
export default {
  ...warehouseScreens(service, {
    stockTake: { checks: sumFirstChecks },
    stockIn: { isStored: ({ batchNoStockVOList }) => !!batchNoStockVOList?.length },
  }),
  ...stockMoveScreens(moves, () => import('./MoveWithConsignee.vue')),
  ...stockQueryScreens(stock, queryWithBatchScan),
  'stockCheck/serial': screen(() => import('./BatchesToMove.vue'), { edition: stock }, batchStock),
  'scanOut/index': stockOutWithoutDocumentScreen(service),
}
