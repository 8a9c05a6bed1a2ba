import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  otherList,
  pickingList,
  stockOutOfDocument,
  salesList,
  scanOut,
  scanOutScreen,
  stockOutList,
  stockOutScreens,
  type StockOutEdition,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

const stockOut: StockOutEdition = {
  ...stockOutOfDocument(service),
  unreadable: '不能识别此二维码',
}

export default {
  ...stockMoveScreens({ ...movesByMaterial, service, places }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
  ...stockOutScreens(stockOut),
  ...stockInScreens(plainStockIn(service)),
  ...numberScreens(service, { unreadable: '不能识别此二维码' }),
  'shipment/index': stockOutList(service, salesList),
  'producePicking/index': stockOutList(service, pickingList),
  'otherStock/index': stockOutList(service, otherList),
  'scanOut/index': scanOutScreen(scanOut(stockOut)),
}
