import { movesByBatch, stockMoveScreens } from '@/business/warehouse/moves'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import {
  freeStockOutScreen,
  pickingList,
  plainWork,
  quiet,
  salesList,
  scanOut,
  stockOutList,
  stockOutScreens,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

const stockOut = plainWork(service)

export default {
  ...stockMoveScreens({ ...movesByBatch, service, places: withShelfCodes(places) }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
  ...stockOutScreens(stockOut),
  'shipment/index': stockOutList(service, quiet(salesList)),
  'producePicking/index': stockOutList(service, quiet(pickingList)),
  'scanOut/index': freeStockOutScreen(scanOut(stockOut)),
}
