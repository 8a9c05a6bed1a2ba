import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  pickingList,
  stockOutOfDocument,
  ignoringUnreadable,
  salesList,
  scanOut,
  scanOutScreen,
  stockOutList,
  stockOutScreens,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

const stockOut = stockOutOfDocument(service)

export default {
  ...stockMoveScreens({ ...movesByMaterial, service, places }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
  ...stockOutScreens(stockOut),
  ...stockInScreens(plainStockIn(service)),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, salesList),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingList)),
  'scanOut/index': scanOutScreen(scanOut(stockOut)),
}
