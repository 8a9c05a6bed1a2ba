import { holderLabel } from '@/business/warehouse/documents/documentLabels'
import { placeLookups, withShelfCodes } from '@/business/warehouse/places'
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'
import { scanInError } from '@/business/warehouse/stockIn/checks'
import { defaultStockIn, type StockInEdition } from '@/business/warehouse/stockIn/edition'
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
  loadWork: async query =>
    query.holderCode
      ? (await service.scanQueryWorkInfo({ holderCode: query.holderCode })).data
      : stockOutOfDocument(service).loadWork(query),
  unreadable: '条码信息获取失败',
  changeablePart: 'batch',
}

const stockIn: StockInEdition = {
  ...defaultStockIn(service),
  mayDelete: () => true,
  // The quantity of a line with batches starts empty, since it is calculated from the entered batches.
  prepare: lines => prepareLines(lines).map(line => (line.isCounted ? { ...line, currentQuantity: '' } : line)),
  // Only the scanned material is checked, since no page has fields for the places of the other ones.
  scanInFault: (_, currentLine) => scanInError([currentLine], currentLine),
}

/** Reads the label of a carrier with goods, or that of a receipt. */
const carrierOrReceipt: StockInListEdition['read'] = code => {
  const carrier = holderLabel(code)
  return carrier.holderCode ? carrier : receiptLabel(service)(code)
}

export default {
  ...warehouseScreens(service, {
    moves: { places: withShelfCodes(placeLookups(service)), deleteLine: service.deleteStockMoveDetail },
    stockTake: { checks: sumFirstChecks },
    stockOut,
  }),
  ...stockInScreens(stockIn, () => import('./WorkAsPlanned.vue')),
  ...stockInLists(service, { read: carrierOrReceipt }),
  'shipment/index': stockOutList(service, { ...salesList, read: holderLabel }),
  // The place stays selected for the next material.
  'scanOut/index': scanOutScreen(stockOut, { unreadable: '扫码失败，请重新扫描！', clearPlace: () => {} }),
}
