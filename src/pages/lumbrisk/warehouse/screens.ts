/*
 * Builds the map from page paths to screens for this edition of the warehouse and adapts the
 * shared building blocks to it. One inventory service is created first, and the places, the live
 * service and the settings for moves, stock-out and stock-in are derived from it. The export then
 * spreads groups of shared screens and adds single entries between them. If two of them have the
 * same path, the later one wins, so their order matters.
 */
import { salesFields } from '@/business/warehouse/documents/documentLabels'
import { liveStockIn, liveStockOut } from '@/business/warehouse/live/links'
import { createLiveService } from '@/business/warehouse/live/service'
import { movesByPlace, startAtFirstFactory, startToday } from '@/business/warehouse/moves/edition'
import { stockMoveByPlaceScreens } from '@/business/warehouse/moves/screens'
import {
  codeList,
  firstFactory,
  labelledPlace,
  options,
  permittedPlaces,
  placeLookups,
  placesToFill,
} from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { deleteOtherStockOut } from '@/business/warehouse/otherStockOut'
import { createInventoryService, type InventoryItemQuery } from '@/business/warehouse/service'
import { defaultStockIn, type StockInEdition } from '@/business/warehouse/stockIn/edition'
import { stockInListOf, withDocumentForm } from '@/business/warehouse/stockIn/lists'
import { prepareAtDocumentPlace } from '@/business/warehouse/stockIn/pending'
import { stockInList, stockInScreens } from '@/business/warehouse/stockIn/screens'
import { linePlaces, stockOutOfProposal, type StockOutEdition } from '@/business/warehouse/stockOut/edition'
import {
  confirmedSalesList,
  ignoringUnreadable,
  otherList,
  pickingListWithNumber,
  fifoStatus,
} from '@/business/warehouse/stockOut/lists'
import { scanOutScreen, stockOutList, stockOutOfProposalScreens } from '@/business/warehouse/stockOut/screens'
import { sumFirstChecks } from '@/business/warehouse/stockTake/checks'
import { emptyPlace } from '@/components/places'
import { screen } from '@/kit/pages/screens'
import { liveDocuments } from './documents'

/**
 * Shared by nearly the whole map. Changing its base path or gateway redirects the lists, forms and
 * place lookups together.
 */
const service = createInventoryService('/ywms/iim/web/', 'gatewayApi')
/** Documents that are entered manually are listed by another service. */
const { queryOtherOutList } = createInventoryService('/api/kzrim/')
/**
 * The type 'N' is the value that the stock-out and stock-in settings below use for goods that are
 * not at a supplier.
 */
const places = permittedPlaces(service, { type: 'N' })
const live = createLiveService('/ywms/iim/web/', service, places)
/**
 * The shared settings are spread first so that the entries after them take precedence. The same
 * order is used in stockOut and stockIn below.
 */
const moves = {
  ...movesByPlace,
  service,
  places,
  listPlaces: placeLookups(service, { type: 'N' }),
  start: startAtFirstFactory(places, startToday),
  deleteQuestion: '确认删除此订单？',
}

const stockOut: StockOutEdition = {
  ...stockOutOfProposal(service),
  // Goods count as being at a supplier if the document is of type outsourceReceive or the line has
  // a supply code. A line of another type without a supply code gets 'N'.
  places(line, type) {
    // Kept as a function and called when a label is looked up, so a supply code that the line
    // receives later is still taken into account.
    const atSupplier = () => (type === 'outsourceReceive' || line.supplyCode ? 'Y' : 'N')
    return linePlaces(service, line, label => labelledPlace(service, { type: atSupplier() }, true)(label))
  },
  batchCaption: '批次号',
  changeablePart: 'batch',
  // The text of the service is preferred. The fixed text also replaces an empty one.
  successText: msg => msg || '操作成功',
}

const stockIn: StockInEdition = {
  ...defaultStockIn(service),
  // The counterpart for stock-in, where OUT_SOURCE_RETURN_IN is the type that leads to 'Y' even
  // without a supply code.
  places(type, goods) {
    const atSupplier = () => ({ type: type === 'OUT_SOURCE_RETURN_IN' || goods.supplyCode ? 'Y' : 'N' }) as const
    // The function itself is handed over and not its result, so the type can be determined when
    // places are requested.
    const lookups = placesToFill(service, atSupplier, true)
    const allowedFactories = options(goods.factoryVOList, 'factoryCode', 'factoryName')
    // If the goods bring their own list of factories, just these can be chosen, while the other
    // lookups stay as they are. With an empty list the general factories remain, since the user
    // would otherwise have nothing to choose.
    return allowedFactories.length ? { ...lookups, factories: async () => allowedFactories } : lookups
  },
  findPlace: labelledPlace(service, { notEqSgType: 'tpw' }, true),
  prepare: prepareAtDocumentPlace,
  // Permits deletion whatever entry is asked about. An exception for certain document types would
  // have to be made here.
  mayDelete: () => true,
  orderUrls: () => [],
}
/**
 * Asks the service anew on each call. A status other than 'Y' counts as no, and so does an answer
 * without data, so batch numbers may repeat only if the service says so explicitly.
 */
const repeatsBatches = async () => (await service.getStrategySetByCode('batchNoAuth')).data?.status === 'Y'
/** Page for selecting materials, with an additional filter by material type. */
const materialChoice = (pageType: InventoryItemQuery['type']) =>
  screen(() => import('@/business/warehouse/SelectMaterial.vue'), {
    service,
    pageType,
    rows: [{ key: 'materialsType', label: '物料类型', options: () => codeList(service, 'materialsType') }],
  })

/**
 * Components are given as functions that import them, so listing a page here does not require its
 * code. For otherStock/index a copy of the service gets another queryOtherOutList, which leaves
 * the shared service unchanged for the other screens.
 */
export default {
  ...warehouseScreens(service, {
    stockQuery: { startPlace: () => firstFactory(places) },
    stockTake: { checks: sumFirstChecks },
    numbers: { mayRepeat: repeatsBatches },
  }),
  ...stockMoveByPlaceScreens(moves, () => import('./MoveWithPackages.vue')),
  'otherStock/form': screen(() => import('./OtherStockOut.vue'), { service, places }),
  'otherStock/selectMaterial': materialChoice('OTHER_OUT'),
  'otherInStock/form': screen(() => import('./OtherStockIn.vue'), { service, places: stockIn.places('OTHER_IN', emptyPlace()) }),
  'otherInStock/selectMaterial': materialChoice('OTHER_IN'),
  ...stockOutOfProposalScreens(stockOut, () => import('./WorkWithSupplier.vue')),
  ...stockInScreens(stockIn, () => import('./StockInWithSupplier.vue')),
  'otherInStock/index': stockInList(service, { ...stockInListOf('OTHER_IN'), ...withDocumentForm }),
  'otherStock/index': stockOutList(
    { ...service, queryOtherOutList },
    { ...otherList, fifoStatus, form: './form', remove: deleteOtherStockOut },
  ),
  'shipment/index': stockOutList(service, ignoringUnreadable(confirmedSalesList, salesFields)),
  'producePicking/index': stockOutList(service, ignoringUnreadable(pickingListWithNumber)),
  'scanOut/index': scanOutScreen(stockOut, { findPlace: labelledPlace(service, { notEqSgType: 'tpw' }) }),
  ...liveDocuments(live),
  'shipment_G3/modify': screen(() => import('./stockOut/StockOutWork.vue'), { service: live }, liveStockOut),
  'purchase_G3/modify': screen(
    () => import('./stockIn/StockInForm.vue'),
    { service: live, mayRepeat: repeatsBatches },
    liveStockIn,
  ),
}
