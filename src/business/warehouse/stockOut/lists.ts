import type { InventoryService, StockOutDocument, StockOutListQuery, StockOutType } from '../service'
import { documentLabel, salesFields } from '../documents/documentLabels'
import type { ListLabels } from '../documents/useLabelScan'

/** Settings of a list of stock-out documents. */
export interface StockOutListEdition extends ListLabels {
  type: StockOutType
  query:
    | 'querySaleDeliveryList'
    | 'queryProMatList'
    | 'queryOtherOutList'
    | 'getStockOutList'
    | 'queryOutsourcingList'
    | 'queryScrapOutList'
    | 'queryPiecemealOutList'
  /** Sent with every query. */
  fixedFields: Partial<StockOutListQuery>
  /** Page for issuing the goods of a document. */
  work: string
  /** Page that shows a document. */
  detail: string
  /** Returns "Y" if each batch has to be confirmed by scanning its label. */
  fifoStatus?(service: InventoryService): Promise<'Y' | 'N'>
  /** Whether a document opens by itself if it is the only match. */
  canOpenOnlyMatch?(isScan: boolean): boolean
  /**
   * What a tap on a finished document does: it shows `refusal`, or opens the details if there is none. Undefined: it opens the
   * work page.
   */
  tapOnFinished?: { refusal?: string }
  /** Page for creating and editing documents. Undefined if the app has none. */
  form?: string
  /** Deletes a draft. Undefined if drafts cannot be deleted. */
  remove?(draft: StockOutDocument): Promise<unknown>
}

const openStatusFilter = { statusList: ['todo', 'partial'] }

export const salesList: StockOutListEdition = {
  type: 'shipment',
  query: 'querySaleDeliveryList',
  fixedFields: { ...openStatusFilter, type: 'PURCHASE_IN' },
  read: documentLabel(),
  work: './modify',
  detail: './detail',
}

export const pickingList: StockOutListEdition = {
  type: 'producePicking',
  query: 'queryProMatList',
  fixedFields: openStatusFilter,
  read: documentLabel(),
  work: '../shipment/modify',
  detail: '../shipment/detail',
  tapOnFinished: { refusal: '只有待出库和部分出库状态才可出库' },
}

/** Other stock-outs in any status: no other list leads to the finished ones. */
export const otherList: StockOutListEdition = {
  type: 'otherStock',
  query: 'queryOtherOutList',
  fixedFields: { statusList: [] },
  read: documentLabel(),
  work: '../shipment/modify',
  detail: './detail',
  tapOnFinished: {},
}

const listOf = (type: StockOutType, query: StockOutListEdition['query']): StockOutListEdition => ({ ...pickingList, type, query })

/** Lists besides those of sales and production, by their addresses. */
// unconfirmed: the addresses of the last four
export const furtherLists: Record<string, StockOutListEdition> = {
  'otherStock/index': otherList,
  'purchaseOut/index': listOf('purchaseOut', 'getStockOutList'),
  'outsourceReceive/index': listOf('outsourceReceive', 'queryOutsourcingList'),
  'scrapOut/index': listOf('scrapOut', 'queryScrapOutList'),
  'piecemealOut/index': listOf('piecemealOut', 'queryPiecemealOutList'),
}

/** lumbrisk and vantrel: the query also needs an empty `stockOutNo`. */
export const pickingListWithNumber: StockOutListEdition = { ...pickingList, fixedFields: { ...openStatusFilter, stockOutNo: '' } }

/** kelvarn, lumbrisk and vantrel: "Y" if the oldest batch has to be issued first. */
export const fifoStatus: StockOutListEdition['fifoStatus'] = async service =>
  (await service.getStrategySetByCode()).data?.status ?? 'N'

/** kelvarn, lumbrisk and vantrel: batches may need confirmation, and a single match opens by itself. */
export const confirmedSalesList: StockOutListEdition = {
  ...salesList,
  read: documentLabel(undefined, salesFields),
  fifoStatus,
  canOpenOnlyMatch: () => true,
}

/** bremoth, kelvarn, lumbrisk and ostrelk: a scanned text that is not a label is ignored silently. */
export const ignoringUnreadable = (list: StockOutListEdition, fields?: string[]): StockOutListEdition => ({
  ...list,
  read: documentLabel({ refusal: '' }, fields),
})
