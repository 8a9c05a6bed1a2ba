import { emptyMove, movesByPlace, startAtFirstFactory, stockMoveByPlaceScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { permittedPlaces, placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInScreens } from '@/business/warehouse/stockIn'
import {
  confirmedSalesList,
  stockOutOfProposal,
  otherList,
  pickingListWithNumber,
  scanOut,
  scanOutScreen,
  stockOutList,
  stockOutNoLabel,
  stockOutScreens,
  strategy,
  type StockOutEdition,
  type StockOutListEdition,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens, zeroStockList } from '@/business/warehouse/stockQuery'
import { stockTakeChecks, stockTakeScreens } from '@/business/warehouse/stockTake'
import { keyWordOf } from './scannedMaterial'

const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
const places = permittedPlaces(service)
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service),
  start: startAtFirstFactory(places, emptyMove),
  deleteLine: service.deleteStockMoveDetail,
}

const stockOut: StockOutEdition = {
  ...stockOutOfProposal(service),
  batchCaption: '批次号',
  thanks: msg => msg || '操作成功',
}
const otherStock: StockOutListEdition = {
  ...otherList,
  read: stockOutNoLabel('请扫描正确的二维码!'),
  readKey: stockOutNoLabel('没有单据，请重新扫码!'),
  status: strategy,
  opensOnly: 'scanned',
}

export default {
  ...stockMoveByPlaceScreens(moves),
  ...stockQueryScreens({ service, places: placeLookups(service), zeroStockList, keyWordOf }),
  ...stockTakeScreens({ service, checks: stockTakeChecks }),
  ...stockOutScreens(stockOut, () => import('@/business/warehouse/stockOut/StockOutOfProposal.vue')),
  ...stockInScreens({ ...plainStockIn(service), thanks: msg => msg || '操作成功' }),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, confirmedSalesList),
  'producePicking/index': stockOutList(service, pickingListWithNumber),
  'otherStock/index': stockOutList(service, otherStock),
  'scanOut/index': scanOutScreen(scanOut(stockOut)),
}
