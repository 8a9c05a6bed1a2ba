import { movesByMaterial, stockMoveScreens } from '@/business/warehouse/moves'
import { numberScreens } from '@/business/warehouse/numbers'
import { placeLookups } from '@/business/warehouse/places'
import { createInventoryService } from '@/business/warehouse/service'
import { plainStockIn, stockInList, stockInListOf, stockInScreens, writtenByHand } from '@/business/warehouse/stockIn'
import {
  batchOrText,
  documentOrText,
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
import { labelFormats } from '@/kit/device'
import { screen } from '@/kit/pages/screens'
import { productionLabel } from './productionLabel'

const service = createInventoryService('/api/kzrim/')
const places = placeLookups(service)
/** The list of materials alone lies behind the gateway. */
const materials = { ...service, queryItemInfo: createInventoryService('/api/kzrim/', 'gatewayApi').queryItemInfo }

/** Documents that are written by hand offer, on each level, only the places where the user may work. */
const written = { ...service, getFacStorModelList: service.getFacStorModelListByWarehouseAuth }

const stockOut: StockOutEdition = {
  ...stockOutOfDocument(service),
  unreadable: '条码信息获取失败',
}

/** Its delivery notes carry codes of all kinds. */
const formats = [...labelFormats, 'data_matrix', 'pdf417']

export default {
  ...stockMoveScreens({ ...movesByMaterial, service, places }),
  ...stockQueryScreens({ service, places }),
  ...stockTakeScreens({ service, checks: sumFirstChecks }),
  'otherStock/form': screen(() => import('./otherStock/StockOutForm.vue'), { service: written }),
  'selectBatchNo/index': screen(() => import('./otherStock/SelectBatchNo.vue'), { service }, ['params']),
  'selectMaterial/index': screen(() => import('@/business/warehouse/SelectMaterial.vue'), { service: materials }, ['type']),
  ...stockOutScreens(stockOut),
  ...stockInScreens(plainStockIn(service)),
  'produce/index': stockInList(service, {
    ...stockInListOf('PRODUCTION_IN'),
    states: ['todo', 'partial'],
    read: productionLabel(service),
    readKey: batchOrText,
  }),
  'otherInStock/index': stockInList(service, {
    ...stockInListOf('OTHER_IN'),
    ...writtenByHand,
    search: 'stockInNo',
    refusal: '只有待入库和部分入库的才可入库',
    deletes: true,
  }),
  'otherInStock/form': screen(() => import('./otherStock/StockInForm.vue'), { service: written }),
  'scanIn/index': screen(() => import('./scanIn/ScanStockIn.vue'), { service }),
  'scanIn/selectMaterial': screen(() => import('@/business/warehouse/SelectMaterial.vue'), {
    service: materials,
    pageType: 'OTHER_IN',
    event: 'selectedMaritals',
  }),
  ...numberScreens(service),
  'shipment/index': stockOutList(service, { ...salesList, read: documentOrText, readKey: batchOrText, formats }),
  'producePicking/index': stockOutList(service, pickingList),
  'scanOut/index': scanOutScreen(scanOut(stockOut, { unreadable: '扫码失败，请重新扫描！', documentFirst: true })),
}
