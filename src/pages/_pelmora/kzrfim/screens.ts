import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, receiptLabel, stockInScreens, type StockInListEdition } from '@/business/warehouse/stockIn'
import {
  holderLabel,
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
  ...stockOutOfDocument(service),
  loadWork: async query =>
    query.holderCode
      ? (await service.scanQueryWorkInfo({ holderCode: query.holderCode })).data
      : stockOutOfDocument(service).loadWork(query),
  unreadable: '条码信息获取失败',
  changes: 'batch',
}

/** Goods may wait on a carrier. */
const carrierOrReceipt: StockInListEdition['read'] = code => {
  const found = holderLabel(code)
  return found.holderCode ? found : receiptLabel(service)(code)
}

export default {
  ...stockMoveScreens(moves),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
  ...stockOutScreens(stockOut),
  ...stockInScreens(
    { ...plainStockIn(service), offersLast: true },
    { read: carrierOrReceipt },
    () => import('./WorkAsPlanned.vue'),
  ),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, { ...salesList, read: holderLabel }),
  'producePicking/index': stockOutList(service, pickingList),
  'scanOut/index': scanOutScreen(scanOut(stockOut, { unreadable: '扫码失败，请重新扫描！', keepsPlace: true })),
}
