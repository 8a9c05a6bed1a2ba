/*
 * Assembles the map from page address to screen for the whole warehouse area. The services and
 * place lookups are created once when the module loads, and the screen factories receive them, so
 * screens of one kind talk to the same endpoints. Shared sets of screens come first in the map,
 * followed by the ones that are specific to this area.
 */
import { stockOutNoLabel } from '@/business/warehouse/documents/documentLabels'
import { liveStockIn, liveStockOut } from '@/business/warehouse/live/links'
import { createLiveService } from '@/business/warehouse/live/service'
import { movesByPlace, startAtFirstFactory } from '@/business/warehouse/moves/edition'
import { emptyMove } from '@/business/warehouse/moves/move'
import { stockMoveByPlaceScreens } from '@/business/warehouse/moves/screens'
import { permittedPlaces, placeLookups } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { stockOutOfProposal } from '@/business/warehouse/stockOut/edition'
import { otherList, pickingListWithNumber, fifoStatus, type StockOutListEdition } from '@/business/warehouse/stockOut/lists'
import { stockOutList, stockOutOfProposalScreens } from '@/business/warehouse/stockOut/screens'
import { zeroStockList } from '@/business/warehouse/stockQuery/edition'
import { serialList } from '@/business/warehouse/stockQuery/screens'
import { screen } from '@/kit/pages/screens'
import { liveDocuments } from './documents'
import { liveMoves } from './moves/index'
import { keyWordOf } from './scannedMaterial'
import { stockChoice } from './stockChoice'
import { stockTakes } from './stockTake/index'

const service = createInventoryService('/iwms/iim/web/', 'gatewayApi')
const places = permittedPlaces(service)
/**
 * Wraps the inventory service from above instead of creating a second one. Its places are looked
 * up with more conditions than `places`, so the two lookups are not interchangeable.
 */
const liveService = createLiveService('/iwms/iim/web/', service, permittedPlaces(service, { type: 'N', adminFlag: 'Y' }))
/**
 * The shared edition is spread first, so that the fields below it win. The list gets its own
 * `listPlaces` from `placeLookups`, while the form is limited to permitted places and starts from
 * an empty move.
 */
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service),
  start: startAtFirstFactory(places, emptyMove),
  deleteLine: service.deleteStockMoveDetail,
}

/**
 * The message of the service is preferred. Empty text falls back to the general one, so the user
 * gets a confirmation in either case.
 */
const successText = (msg: string) => msg || '操作成功'
/**
 * Narrows the shared list to documents that are open or partly done, and replaces how its codes
 * are read.
 */
const otherStock: StockOutListEdition = {
  ...otherList,
  fixedFields: { statusList: ['todo', 'partial'] },
  read: stockOutNoLabel('请扫描正确的二维码!'),
  readKey: stockOutNoLabel('没有单据，请重新扫码!'),
  fifoStatus,
  // A single match may be opened directly after a scan, but not after typing, where the user may
  // still be searching.
  canOpenOnlyMatch: isScan => isScan,
}

/**
 * Later entries replace earlier ones with the same address, so the order of the spreads matters.
 * Keep single screens below the set they are meant to override.
 */
export default {
  ...warehouseScreens(service, { stockQuery: { zeroStockList, keyWordOf }, stockIn: { successText } }),
  ...stockMoveByPlaceScreens(moves),
  ...stockOutOfProposalScreens({ ...stockOutOfProposal(service), batchCaption: '批次号', successText }),
  'producePicking/index': stockOutList(service, pickingListWithNumber),
  'otherStock/index': stockOutList(service, otherStock),
  ...liveDocuments(liveService),
  'purchase_G3/modify': screen(() => import('./stockIn/StockInForm.vue'), { service: liveService }, liveStockIn),
  'shipment_G3/modify': screen(() => import('./stockOut/StockOutWork.vue'), { service: liveService }, liveStockOut),
  ...stockTakes(liveService),
  ...liveMoves(liveService),
  'takeTock_G3/selectItem': stockChoice(liveService),
  'stockCheck_G3/index': screen(() => import('./stockQuery/StockByGroup.vue'), { service: liveService }),
  'stockCheck_G3/serialNoDetail': serialList(service),
}
