/*
 * Defines the list and detail pages of the warehouse documents as one map from address to screen.
 * Each list starts from a shared definition for receipts or issues and overrides its filters,
 * states, day fields or label reader after the spread. The label reader turns a scanned code into
 * search fields or a refusal. The service is handed in once by the caller and passed on to every
 * list and detail page, and filters use it to load their options.
 */
import type { ReadLabel } from '@/business/warehouse/documents/documentLabels'
import { statusTags } from '@/business/warehouse/documents/status'
import { detailScreen, issueSide, receiptSide } from '@/business/warehouse/live/details'
import {
  arrivals,
  searchAsTextAndLabel,
  searchAsLabel,
  searchAsText,
  readAnyBusinessCode,
  filter,
  issuesOf,
  liveList,
  numberOn,
  products,
  readAnyCode,
  receiptsOf,
  refuseWith,
  sourceOf,
  warehouseFilters,
  withReceiptCodes,
  workshop,
  type ListFilter,
  type LiveListEdition,
} from '@/business/warehouse/live/lists'
import type { LiveService } from '@/business/warehouse/live/service'
import { codeList } from '@/business/warehouse/places'

/**
 * The key is the field of the query that the choice fills, and the function loads the options to
 * choose from.
 */
const department = filter('deptCode', '部门', service => service.queryDepartmentList())
const receiver = filter('receiverCode', '领料车间', service => service.getWorkShops({}))
const pickType = filter('receiveMaterialType', '领料类型', service => service.queryProPickType())
// unconfirmed: that these are the states of materials
const quality: ListFilter = {
  key: 'materialStatus',
  label: '物料状态',
  options: ({ inventory }) => codeList(inventory, 'qualityProperty'),
}

/** Codes of the camera and of the scan key are read in the same way. */
const sameLabels =
  (read: ReadLabel): LiveListEdition['labels'] =>
  () => ({ read })

/**
 * A label is searched by its receipt number if it has one, otherwise by its batch number: with RK7
 * and P7 the search is for RK7, with P7 alone for P7. Plain text such as XS1 is refused.
 */
const salesReturns: LiveListEdition = {
  ...receiptsOf('ORDER_RETURN_IN'),
  filters: [department],
  labels: withReceiptCodes(numberOn(['stockInNo', 'batchNo'], searchAsLabel, refuseWith('条码信息获取失败'))),
}

/**
 * A label without an arrival number searches with an empty keyword and may still open the only
 * match. Codes of the form 'IM01|id|17' are not looked up here but searched for as text.
 */
const producedGoods: LiveListEdition = {
  ...products,
  labels: sameLabels(numberOn(['arrivalNo'], searchAsText, searchAsText, { keyWord: '', canOpenOnlyMatch: true })),
  detail: './detail',
}

/**
 * Needs its own reader, because the camera accepts function codes here that the scan key treats
 * like other input.
 */
const materialPicking: LiveListEdition = {
  ...issuesOf('producePicking', (service, query) => service.queryAppProMatList(query)),
  filters: [pickType, receiver],
  dayFields: (first, last) => ({ startTime: first, endTime: last, stockOutNo: '' }),
  labels({ inventory }) {
    // Fills both keyword fields with the same number: a label with LL7 gives LL7 twice, and so
    // does plain text with its own content.
    const readKey = numberOn(['stockOutApplyNo'], searchAsTextAndLabel, searchAsTextAndLabel)
    // For function codes whose type contains SM, the arrival number of the business record becomes
    // the keyword.
    const findDocument = readAnyBusinessCode(inventory, { SM: 'arrivalNo' }, readKey, {})
    return {
      readKey,
      // Scanning 'SM01|id|17' with a record whose arrival number is DH1 searches for DH1. The flag
      // is set after the spread, so it overrides that of the lookup and the only match is not
      // opened by itself. Other codes, such as 'XS1', are read as from the scan key.
      async read(code) {
        const label = readAnyCode(code)
        // The letters may stand anywhere in the type, but upper and lower case matter.
        return label.kind === 'function' && label.type.includes('SM')
          ? { ...(await findDocument(code)), canOpenOnlyMatch: false }
          : readKey(code)
      },
    }
  },
  detail: './detail',
}

/**
 * Used by the list and by the detail page of outsourced issues, so that a document has the same
 * state text on both.
 */
const issueStates = { todo: '待发料', partial: '部分发料', done: '已发料', close: '已关闭' }

/** Lists of the documents that several users can work on together. */
const lists = (service: LiveService) => ({
  'purchase_G3/index': liveList(service, { ...arrivals, filters: [sourceOf('PURCHASE_IN')] }),
  'salesReturn_G3/index': liveList(service, salesReturns),
  'otherInStock_G3/index': liveList(service, { ...receiptsOf('OTHER_IN'), filters: [department] }),
  'scrap_G3/index': liveList(service, { ...receiptsOf('SCRAP_IN'), filters: [workshop, department], detail: './detail' }),
  'receive_G3/index': liveList(service, { ...receiptsOf('PICK_RETURN_IN'), filters: [department, workshop] }),
  'outsource_G3/index': liveList(service, { ...receiptsOf('OUT_SOURCE_RETURN_IN'), filters: [quality] }),
  'produce_G3/index': liveList(service, producedGoods),

  'shipment_G3/index': liveList(
    service,
    issuesOf('shipment', (api, query) => api.queryAppSaleDeliveryList(query)),
  ),
  'producePicking_G3/index': liveList(service, materialPicking),
  'otherStock_G3/index': liveList(service, {
    ...issuesOf('otherStock', (api, query) => api.queryOtherOutList(query)),
    filters: [department],
  }),
  'piecemealOut_G3/index': liveList(
    service,
    issuesOf('piecemealOut', (api, query) => api.queryPiecemealOutList(query)),
  ),
  'purchaseOut_G3/index': liveList(service, {
    ...issuesOf('purchaseOut', (api, query) => api.getStockOutList(query)),
    filters: [sourceOf('purchaseOut')],
    detail: './detail',
  }),
  'outsourceReceive_G3/index': liveList(service, {
    ...issuesOf('outsourceReceive', (api, query) => api.queryScrapOutList({ ...query, type: 'outsourceReceive' })),
    filters: [department],
    labels: sameLabels(keyWord => ({ keyWord })),
    detail: './detail',
  }),
  'scrapOut_G3/index': liveList(service, {
    ...issuesOf('scrapOut', (api, query) => api.queryScrapOutList({ ...query, type: 'scrapOut' })),
    detail: './detail',
  }),
  'outSourceIssue_G3/index': liveList(service, {
    ...issuesOf('outSourceIssue', (api, query) => api.queryOutsourceSendList(query)),
    states: issueStates,
    filters: [pickType, receiver],
    // The chosen days are sent as `startTime` and `endTime`, as for material picking.
    dayFields: (first, last) => ({ startTime: first, endTime: last, stockOutNo: '' }),
    labels: sameLabels(numberOn(['orderCode'], searchAsTextAndLabel, searchAsTextAndLabel)),
    detail: './detail',
  }),
  'allotStockOut_G3/index': liveList(service, {
    ...issuesOf('TRANSFER_OUT', (api, query) => api.queryTransferOutList(query)),
    states: { todo: '已确认', partial: '部分出库', done: '已出库', close: '已关闭' },
    filters: [
      ...warehouseFilters('移出', 'factoryCode', 'warehouseCode'),
      ...warehouseFilters('移入', 'factoryCodeIn', 'warehouseCodeIn'),
    ],
    labels: sameLabels(numberOn(['allocationNo'], searchAsLabel, searchAsText)),
    detail: './detail',
  }),
})

/** Read-only pages of completed documents. The other kinds use those of purchases and of shipments. */
const details = (service: LiveService) => {
  // One screen definition serves several addresses. A list whose `detail` is './detail' needs an
  // entry here with its own folder, or its rows would lead to an address without a screen.
  const receiptDetail = detailScreen(service, receiptSide)
  const issueDetail = detailScreen(service, issueSide)
  return {
    'purchase_G3/detail': receiptDetail,
    'scrap_G3/detail': receiptDetail,
    'produce_G3/detail': receiptDetail,
    'shipment_G3/detail': issueDetail,
    'producePicking_G3/detail': issueDetail,
    'outsourceReceive_G3/detail': issueDetail,
    'purchaseOut_G3/detail': issueDetail,
    'scrapOut_G3/detail': issueDetail,
    'allotStockOut_G3/detail': issueDetail,
    'outSourceIssue_G3/detail': detailScreen(service, { ...issueSide, statusTag: statusTags(issueStates) }),
  }
}

/**
 * The addresses of lists end in 'index' and those of details in 'detail', so neither spread
 * overwrites entries of the other.
 */
export const liveDocuments = (service: LiveService) => ({ ...lists(service), ...details(service) })
