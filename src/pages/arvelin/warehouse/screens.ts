/*
 * Assembles the warehouse pages of arvelin by mapping each page path to a screen. The shared
 * screens come first, followed by entries with their own lists, forms and scanners. What a page
 * may offer depends on the service passed to it: the lists use the plain one, the forms written by
 * hand get restricted places, and the material pickers fetch their list through the gateway. Scan
 * handling is set per list, through functions that turn a code into a search or a refusal.
 */
import { batchOrText, documentOrText } from '@/business/warehouse/documents/documentLabels'
import { materialsFor } from '@/business/warehouse/links'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { stockInListOf, withDocumentForm } from '@/business/warehouse/stockIn/lists'
import { stockInList } from '@/business/warehouse/stockIn/screens'
import { stockOutOfDocument } from '@/business/warehouse/stockOut/edition'
import { otherList, salesList } from '@/business/warehouse/stockOut/lists'
import { scanOutScreen, stockOutList } from '@/business/warehouse/stockOut/screens'
import { sumFirstChecks } from '@/business/warehouse/stockTake/checks'
import { labelFormats } from '@/kit/device'
import { screen } from '@/kit/pages/screens'
import { batchChoice, materialChoice } from './links'
import { productionLabel } from './productionLabel'

/**
 * The two services below spread this object and replace one method each. That works only while the
 * methods are its own properties, because a spread does not copy those of a prototype.
 */
const service = createInventoryService('/api/kzrim/')
/** Service for choosing materials. Only the list of materials is behind the gateway. */
const materialService = { ...service, queryItemInfo: createInventoryService('/api/kzrim/', 'gatewayApi').queryItemInfo }

/** Service for documents that are written by hand. On each level, it offers only the places where the user may work. */
const manualService = { ...service, getFacStorModelList: service.getFacStorModelListByWarehouseAuth }

/**
 * Used by the shared screens and by the page for scanning out, which passes a text of its own for
 * unreadable codes.
 */
const stockOut = { ...stockOutOfDocument(service), unreadable: '条码信息获取失败' }

/** Barcode formats on the delivery notes of arvelin. */
const formats = [...labelFormats, 'data_matrix', 'pdf417']

/**
 * The shared screens must be spread first: an entry below with the same path then replaces the
 * shared one. Page components are given as import functions, so that a component can be loaded
 * when its page is needed.
 */
export default {
  ...warehouseScreens(service, { stockTake: { checks: sumFirstChecks }, stockOut }),
  'otherStock/index': stockOutList(service, { ...otherList, form: './form' }),
  'otherStock/form': screen(() => import('./otherStock/StockOutForm.vue'), { service: manualService }),
  'selectBatchNo/index': screen(() => import('./otherStock/SelectBatchNo.vue'), { service }, batchChoice),
  'selectMaterial/index': screen(
    () => import('@/business/warehouse/SelectMaterial.vue'),
    { service: materialService },
    materialsFor,
  ),
  'produce/index': stockInList(service, {
    ...stockInListOf('PRODUCTION_IN'),
    states: ['todo', 'partial'],
    read: productionLabel(service),
    readKey: batchOrText,
  }),
  'otherInStock/index': stockInList(service, {
    ...stockInListOf('OTHER_IN'),
    ...withDocumentForm,
    searchField: 'stockInNo',
    refusal: '只有待入库和部分入库的才可入库',
    // The service deletes in batches, so the single document is passed as a list of one id.
    remove: ({ id }) => service.batchDeleteStockInWork({ stockInIds: [id] }),
  }),
  'otherInStock/form': screen(() => import('./otherStock/StockInForm.vue'), { service: manualService }),
  'scanIn/index': screen(() => import('./scanIn/ScanStockIn.vue'), { service }),
  'scanIn/selectMaterial': screen(() => import('@/business/warehouse/SelectMaterial.vue'), {
    service: materialService,
    pageType: 'OTHER_IN',
    link: materialChoice,
  }),
  'shipment/index': stockOutList(service, { ...salesList, read: documentOrText, readKey: batchOrText, formats }),
  'scanOut/index': scanOutScreen(stockOut, {
    unreadable: '扫码失败，请重新扫描！',
    checks: ['document', 'batches', 'line'],
  }),
}
