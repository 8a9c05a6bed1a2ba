/*
 * Adapts the common warehouse screens to goods that may be found by the code of a carrier. One
 * inventory service feeds two editions, for stock out and for stock in, and the exported map
 * combines them with the lists. The stock-out edition is used twice, by the common screens and by
 * scanning out.
 */
import { holderLabel } from '@/business/warehouse/documents/documentLabels'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { scanInError } from '@/business/warehouse/stockIn/checks'
import { plainStockIn, type StockInEdition } from '@/business/warehouse/stockIn/edition'
import { receiptLabel, type StockInListEdition } from '@/business/warehouse/stockIn/lists'
import { prepareLines } from '@/business/warehouse/stockIn/pending'
import { stockInLists, stockInScreens } from '@/business/warehouse/stockIn/screens'
import { stockOutOfDocument, type StockOutEdition } from '@/business/warehouse/stockOut/edition'
import { salesList } from '@/business/warehouse/stockOut/lists'
import { scanOutScreen, stockOutList } from '@/business/warehouse/stockOut/screens'
import { sumFirstChecks } from '@/business/warehouse/stockTake/checks'

const service = createInventoryService('/api/kzrmim/')

const stockOut: StockOutEdition = {
  ...stockOutOfDocument(service),
  // With a holder code, only that code is sent. Any other query goes to the loader that this
  // member replaces, which is why the document edition is built again here.
  loadWork: async query =>
    query.holderCode
      ? (await service.scanQueryWorkInfo({ holderCode: query.holderCode })).data
      : stockOutOfDocument(service).loadWork(query),
  unreadable: '条码信息获取失败',
  changes: 'batch',
}

/**
 * The members below replace those of the plain edition. Only counted lines lose their
 * currentQuantity, and only after prepareLines has run; a fault is looked for in the line in hand
 * alone, passed as a list of one.
 */
const stockIn: StockInEdition = {
  ...plainStockIn(service),
  mayDelete: () => true,
  // How much comes of each batch is entered, and their line follows.
  prepare: lines => prepareLines(lines).map(line => (line.isCounted ? { ...line, currentQuantity: '' } : line)),
  // No page has fields for the places of the others.
  scanInFault: (_, inHand) => scanInError([inHand], inHand),
}

/** Goods may wait on a carrier. */
const carrierOrReceipt: StockInListEdition['read'] = code => {
  // The carrier is tried first; a code that yields no holderCode is then read as a receipt.
  const found = holderLabel(code)
  return found.holderCode ? found : receiptLabel(service)(code)
}

/**
 * The stock-in screens and lists follow the common ones and win on equal paths. The shipment list
 * reads carriers only, without falling back to receipts.
 */
export default {
  ...warehouseScreens(service, {
    moves: { places: withShelfCodes(placeLookups(service)), deleteLine: service.deleteStockMoveDetail },
    stockTake: { checks: sumFirstChecks },
    stockOut,
  }),
  ...stockInScreens(stockIn, () => import('./WorkAsPlanned.vue')),
  ...stockInLists(service, { read: carrierOrReceipt }),
  'shipment/index': stockOutList(service, { ...salesList, read: holderLabel }),
  // Another material may leave from the place of the one before.
  'scanOut/index': scanOutScreen(stockOut, { unreadable: '扫码失败，请重新扫描！', clearPlace: () => {} }),
}
