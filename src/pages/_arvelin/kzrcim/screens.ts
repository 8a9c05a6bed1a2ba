/*
 * Builds the table that maps paths to screens for this edition of the warehouse. The shared
 * screens are spread first, and the entries after them add paths or replace those of the same
 * name. All of them work on one inventory service or on a copy of it in which a single call is
 * exchanged. Lists are put together from shared presets, with the search, the scan reading and the
 * refusals set here.
 */
import { batchOrText, documentOrText } from '@/business/warehouse/documents/documentLabels'
import { materialsFor } from '@/business/warehouse/links'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { stockInListOf, writtenByHand } from '@/business/warehouse/stockIn/lists'
import { stockInList } from '@/business/warehouse/stockIn/screens'
import { stockOutOfDocument } from '@/business/warehouse/stockOut/edition'
import { otherList, salesList } from '@/business/warehouse/stockOut/lists'
import { scanOutScreen, stockOutList } from '@/business/warehouse/stockOut/screens'
import { sumFirstChecks } from '@/business/warehouse/stockTake/checks'
import { labelFormats } from '@/kit/device'
import { screen } from '@/kit/pages/screens'
import { batchChoice, scannedMaterials } from './links'
import { productionLabel } from './productionLabel'

/**
 * The copies below are made by spreading, so they share every call with this service except the
 * one they name anew.
 */
const service = createInventoryService('/api/kzrim/')
/** The list of materials alone lies behind the gateway. */
const materials = { ...service, queryItemInfo: createInventoryService('/api/kzrim/', 'gatewayApi').queryItemInfo }

/** Documents that are written by hand offer, on each level, only the places where the user may work. */
const written = { ...service, getFacStorModelList: service.getFacStorModelListByWarehouseAuth }

/**
 * Used twice, by the shared screens and by 'scanOut/index', so that both work by the same edition.
 * The latter passes an `unreadable` text of its own.
 */
const stockOut = { ...stockOutOfDocument(service), unreadable: '条码信息获取失败' }

/** Its delivery notes carry codes of all kinds. */
const formats = [...labelFormats, 'data_matrix', 'pdf417']

/**
 * The order matters: an entry that stood above the spread would lose to a shared screen with the
 * same path.
 */
export default {
  ...warehouseScreens(service, { stockTake: { checks: sumFirstChecks }, stockOut }),
  'otherStock/index': stockOutList(service, { ...otherList, form: './form' }),
  'otherStock/form': screen(() => import('./otherStock/StockOutForm.vue'), { service: written }),
  'selectBatchNo/index': screen(() => import('./otherStock/SelectBatchNo.vue'), { service }, batchChoice),
  'selectMaterial/index': screen(() => import('@/business/warehouse/SelectMaterial.vue'), { service: materials }, materialsFor),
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
    // The service deletes by a list of ids, so a single row goes as a list of one.
    remove: ({ id }) => service.batchDeleteStockInWork({ stockInIds: [id] }),
  }),
  'otherInStock/form': screen(() => import('./otherStock/StockInForm.vue'), { service: written }),
  'scanIn/index': screen(() => import('./scanIn/ScanStockIn.vue'), { service }),
  'scanIn/selectMaterial': screen(() => import('@/business/warehouse/SelectMaterial.vue'), {
    service: materials,
    pageType: 'OTHER_IN',
    link: scannedMaterials,
  }),
  'shipment/index': stockOutList(service, { ...salesList, read: documentOrText, readKey: batchOrText, formats }),
  'scanOut/index': scanOutScreen(stockOut, {
    unreadable: '扫码失败，请重新扫描！',
    checks: ['document', 'batches', 'line'],
  }),
}
