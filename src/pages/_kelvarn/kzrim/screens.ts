/*
 * Puts together the warehouse screens from one inventory service and one set of place lookups. The
 * stock-out edition is made first, since the scan-out edition is built on it, and both then go
 * into the exported map of page paths.
 */
import { movesByPlace, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  confirmedSalesList,
  stockOutOfProposal,
  pickingList,
  placeAtOnce,
  ignoringUnreadable,
  salesFields,
  scanOut,
  scanOutScreen,
  stockOutList,
  stockOutScreens,
  type StockOutEdition,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens, zeroStockList } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)

/**
 * The spread comes first, so the two serial pages named here replace what the proposal edition may
 * bring under those names.
 */
const stockOut: StockOutEdition = {
  ...stockOutOfProposal(service),
  serialOut: '/pages/kzrim/serial/serialOut',
  serials: '/pages/kzrim/serial/serial',
}
/**
 * Built on stockOut, so a change to that edition reaches scanning out as well as the stock-out
 * screens.
 */
const scanOutEdition = scanOut(stockOut, {
  unreadable: '扫码失败，请重新扫描！',
  placeRules: placeAtOnce,
  unknownStock: 0,
  next: '/pages/kzrim/scanOut/index',
})

/**
 * Later entries win on an equal path, so the three written out must stay below the spreads. The
 * picking list is copied before its work page is set, which leaves the shared pickingList
 * unchanged for other editions.
 */
export default {
  ...stockMoveByPlaceScreens({ ...movesByPlace, service, places }),
  ...stockQueryScreens({ service, places, zeroStockList, batches: '/pages/kzrim/stockCheck/serial' }),
  ...stockTakeScreens({ service, checks: stockTakeChecks, shownSerials: '/pages/kzrim/serial/inventorySerial' }),
  ...stockOutScreens(stockOut, () => import('@/business/warehouse/stockOut/StockOutOfProposal.vue')),
  ...stockInScreens({
    ...plainStockIn(service),
    batches: '/pages/kzrim/batchNumber/modifyBatchNum',
    serials: '/pages/kzrim/serial/serial',
    next: '/pages/kzrim/scanIn/index',
  }),
  ...numberScreens(service, { takesAnyPiece: true }),
  'shipment/index': stockOutList(service, ignoringUnreadable(confirmedSalesList, salesFields)),
  'producePicking/index': stockOutList(service, ignoringUnreadable({ ...pickingList, work: '/pages/kzrim/shipment/modify' })),
  'scanOut/index': scanOutScreen(scanOutEdition),
}
