/*
 * Builds the map of warehouse screens from shared screen sets. One inventory service feeds them
 * all, and one set of place lookups, made from that service, is used for both moves and stock
 * queries.
 */
import { movesByBatch } from '@/business/warehouse/moves/edition'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { ignoringUnreadable, pickingList, salesList } from '@/business/warehouse/stockOut/lists'
import { stockOutList, stockOutWithoutDocumentScreen } from '@/business/warehouse/stockOut/screens'
import { queryWithBatchScan, stockQueryScreens } from '@/business/warehouse/stockQuery/screens'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

/**
 * Later keys win over equal ones from the spreads, so the three single screens must stay below
 * them.
 */
export default {
  ...warehouseScreens(service, { moves: { ...movesByBatch, places: withShelfCodes(places) } }),
  ...stockQueryScreens({ service, places }, queryWithBatchScan),
  'shipment/index': stockOutList(service, ignoringUnreadable(salesList)),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
  'scanOut/index': stockOutWithoutDocumentScreen(service),
}
