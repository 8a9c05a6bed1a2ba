import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import {
  holderLabel,
  pickingList,
  plainWork,
  salesList,
  scanOut,
  scanOutScreen,
  stockOutList,
  stockOutScreens,
  type StockOutEdition,
} from '@/business/warehouse/stockOut'
import { stockQueryScreens } from '@/business/warehouse/stockQuery'
import { stockTakeScreens, sumFirstChecks } from '@/business/warehouse/stockTake'

const service = createInventoryService('/api/kzrmim/')
const places = placeLookups(service)
const moves = {
  ...movesByMaterial,
  service,
  places: withShelfCodes(places),
  deleteLine: service.deleteStockMoveDetail,
}

const stockOut: StockOutEdition = {
  ...plainWork(service),
  loadWork: async query =>
    query.holderCode
      ? (await service.scanQueryWorkInfo({ holderCode: query.holderCode })).data
      : plainWork(service).loadWork(query),
  unreadable: '条码信息获取失败',
  changes: 'batch',
}

export default {
  ...stockMoveScreens(moves),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
  ...stockOutScreens(stockOut),
  'shipment/index': stockOutList(service, { ...salesList, read: holderLabel }),
  'producePicking/index': stockOutList(service, pickingList),
  'scanOut/index': scanOutScreen(scanOut(stockOut, { unreadable: '扫码失败，请重新扫描！', keepsPlace: true })),
}
