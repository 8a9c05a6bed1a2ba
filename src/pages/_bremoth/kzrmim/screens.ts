/*
 * Builds a map from page paths to warehouse screens, all working on one inventory service. The
 * three paths written out stand after the two spreads, so they win wherever a spread brings the
 * same path.
 */
import { movesByBatch } from '@/business/warehouse/moves'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import {
  ignoringUnreadable,
  pickingList,
  salesList,
  stockOutList,
  stockOutWithoutDocumentScreen,
} from '@/business/warehouse/stockOut'
import { queryWithBatchScan, stockQueryScreens } from '@/business/warehouse/stockQuery'

const service = createInventoryService('/api/kzrim/')
/**
 * Moves get these lookups wrapped by withShelfCodes, while the stock queries take them as they
 * are.
 */
const places = placeLookups(service)

export default {
  ...warehouseScreens(service, { moves: { ...movesByBatch, places: withShelfCodes(places) } }),
  ...stockQueryScreens({ service, places }, queryWithBatchScan),
  'shipment/index': stockOutList(service, ignoringUnreadable(salesList)),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
  'scanOut/index': stockOutWithoutDocumentScreen(service),
}
