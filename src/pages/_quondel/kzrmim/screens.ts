/*
 * Assembles the warehouse screens of this edition from shared factories and spreads them into one
 * record by address. A single service, bound to one address prefix, reaches every factory directly
 * or through the settings made from it.
 */
import { movesByBatch, stockMoveScreens, withConsignee } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  stockOutWithoutDocumentScreen,
  pickingList,
  stockOutOfDocument,
  salesList,
  scanOut,
  stockOutList,
  stockOutScreens,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeScreens, sumFirstChecks } from '@/business/warehouse/stockTake'
import { startWithStock } from './handedOver'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)
/**
 * The shared settings are spread first, so the entries below replace those of the same name. A new
 * move therefore begins with startWithStock, which also uses up a batch that was handed over.
 */
const moves = {
  ...movesByBatch,
  service,
  places,
  start: startWithStock,
  rules: withConsignee(movesByBatch.rules),
  deleteLine: service.deleteStockMoveDetail,
}

const stockOut = stockOutOfDocument(service)

/**
 * The three single addresses stand after the spreads and win over a spread screen with the same
 * key.
 */
export default {
  ...stockMoveScreens(moves, () => import('./MoveWithConsignee.vue')),
  ...stockQueryScreens({ service, places, fixed: { notDisplayZeroStock: true } }, () => import('./StockWithBatchScan.vue')),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
  ...stockOutScreens(stockOut),
  ...stockInScreens({ ...plainStockIn(service), isStored: ({ batchNoStockVOList }) => !!batchNoStockVOList?.length }),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, salesList),
  'producePicking/index': stockOutList(service, pickingList),
  'scanOut/index': stockOutWithoutDocumentScreen(scanOut(stockOut)),
}
