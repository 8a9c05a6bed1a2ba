/*
 * Defines the lists of purchase arrivals, product receipts and deliveries, and maps page addresses
 * to their screens. Each list is a shared edition with some parts replaced, above all how a
 * scanned code is read. A scan leads to a refusal, to a page to open or to a search in the list.
 * `liveDocuments` passes one service to all the screens, and the page of matches reuses the
 * edition of the arrivals.
 */
import { detailScreen, issueSide, receiptSide } from '@/business/warehouse/live/details'
import { liveDetail } from '@/business/warehouse/live/links'
import {
  searchAsText,
  readAnyBusinessCode,
  readIssueCode,
  issuesOf,
  plainText,
  products,
  receiptsOf,
  refuseWith,
  sourceOf,
  type LiveListEdition,
} from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import type { InventoryService } from '@/business/warehouse/service'
import { screen } from '@/kit/pages/screens'
import { slashedDate } from '@/utils/dates'
import { arrivalsByBarcode, findArrivals } from './arrivalsByBarcode'
import { materialLabels } from './links'

const unknownCode = refuseWith('不识别此功能二维码')

const arrivals: LiveListEdition = {
  ...receiptsOf('PURCHASE_IN'),
  caption: '入库任务单号',
  fields: [
    ['采购到货单号：', 'billNo'],
    ['供应商：', 'supplyName'],
    ['单据日期：', ({ billDate }) => slashedDate(billDate)],
    ['备注：', 'remark'],
  ],
  filters: [sourceOf('PURCHASE_IN')],
  // `open` shows the detail page of a document, and `visit` goes to the page of matches.
  labels: (service, { open, visit }) => ({
    readKey: searchAsText,
    // Five entries are enough here, because `total` and not the length of the list decides. With a
    // total of 1 the document opens directly, with 12 the page of matches opens and runs its own
    // query. `Number` also accepts a total sent as text, and a missing total becomes NaN, which
    // opens the first match.
    async read(barcode) {
      const { data } = await findArrivals(service, { barcode, pageNo: 1, pageSize: 5 })
      const [first] = data?.list ?? []
      if (!first) return { refusal: '未查询到数据' }
      return { openTarget: () => (Number(data!.total) > 1 ? visit(arrivalsByBarcode, { barcode }) : open(first)) }
    },
  }),
}

/** Sends only the id of a product code, since the service accepts no other field with it. */
const withIdOnly = (inventory: InventoryService): Pick<InventoryService, 'businessRecord'> => ({
  businessRecord(code) {
    // "SM01|productId|7" gives the id "7". A code with further parts, such as
    // "SM01|productId|7|batch|1", or one without a third part is sent with empty fields.
    const [, , id, ...more] = code.text.split('|')
    return inventory.businessRecord({ ...code, fields: id === undefined || more.length ? {} : { id } })
  },
})

const productReceipts: LiveListEdition = {
  ...products,
  initialStatuses: ['partial', 'todo', 'done'],
  labels({ inventory }) {
    // For an SM code, the `stockInNo` in the answer becomes the search text. Other kinds, such as
    // IM01, end in the refusal.
    const find = readAnyBusinessCode(withIdOnly(inventory), { SM: 'stockInNo' }, unknownCode)
    // The flag stands after the spread so that it overrides a value returned by `find`.
    return { readKey: searchAsText, read: async code => ({ ...(await find(code)), canOpenOnlyMatch: false }) }
  },
}

const deliveries: LiveListEdition = {
  ...issuesOf('shipment', (service, query) => service.queryAppSaleDeliveryList(query)),
  labels: service => ({ readKey: plainText, read: readIssueCode(service, unknownCode) }),
}

/**
 * The import is wrapped in a function, so building the table of pages does not load the component
 * by itself.
 */
const listWithPlace = (service: LiveService, list: LiveListEdition) =>
  screen(() => import('./ListWithPlace.vue'), { service, list })

/** Lists of documents that several users can work on at the same time, and the detail pages of completed ones. */
export const liveDocuments = (service: LiveService) => ({
  'purchase_G3/index': listWithPlace(service, arrivals),
  'purchase_G3/selectStockInList': screen(
    () => import('./ArrivalsByBarcode.vue'),
    { service, list: arrivals },
    arrivalsByBarcode,
  ),
  'produce_G3/index': listWithPlace(service, productReceipts),
  'purchase_G3/detail': screen(() => import('./ReceiptDetail.vue'), { service, side: receiptSide }, liveDetail),
  'purchase_G3/batchPrintMaterailLabel': screen(
    () => import('./MaterialLabels.vue'),
    { service, side: receiptSide },
    materialLabels,
  ),
  'shipment_G3/index': listWithPlace(service, deliveries),
  'shipment_G3/detail': detailScreen(service, issueSide),
})
