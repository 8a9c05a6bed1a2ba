import { movesByBatch, stockMoveScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  stockOutWithoutDocumentScreen,
  pickingList,
  stockOutOfDocument,
  ignoringUnreadable,
  salesList,
  scanOut,
  stockOutList,
  stockOutScreens,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

const stockOut = stockOutOfDocument(service)

export default {
  ...stockMoveScreens({ ...movesByBatch, service, places: withShelfCodes(places) }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
  ...stockOutScreens(stockOut),
  ...stockInScreens(plainStockIn(service)),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, ignoringUnreadable(salesList)),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
  'scanOut/index': stockOutWithoutDocumentScreen(scanOut(stockOut)),
}
