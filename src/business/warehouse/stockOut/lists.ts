import type { InventoryService, StockOutDocument, StockOutListQuery, StockOutType } from '../service'
import { documentLabel, salesFields } from '../documents/documentLabels'
import type { ListLabels } from '../documents/useLabelScan'

/** A list of documents by which goods leave. */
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
  fixed: Partial<StockOutListQuery>
  /** The screens on which a document is issued and shown. */
  work: string
  detail: string
  /** Whether each batch has to be confirmed. */
  status?(service: InventoryService): Promise<'Y' | 'N'>
  /** Whether the only document found opens by itself. */
  opensOnly?(isScan: boolean): boolean
  /** What becomes of a tap on a document that cannot be issued: the user is told, or its details open. */
  closed?: { refusal?: string }
  /** The page on which the documents are written by hand, and where drafts can be deleted. */
  form?: string
  remove?(draft: StockOutDocument): Promise<unknown>
}

const waiting = { statusList: ['todo', 'partial'] }

export const salesList: StockOutListEdition = {
  type: 'shipment',
  query: 'querySaleDeliveryList',
  fixed: { ...waiting, type: 'PURCHASE_IN' },
  read: documentLabel(),
  work: './modify',
  detail: './detail',
}

export const pickingList: StockOutListEdition = {
  type: 'producePicking',
  query: 'queryProMatList',
  fixed: waiting,
  read: documentLabel(),
  work: '../shipment/modify',
  detail: '../shipment/detail',
  closed: { refusal: '只有待出库和部分出库状态才可出库' },
}

/** Documents for purposes of their own, however far they are: no other list leads to what has left with them. */
export const otherList: StockOutListEdition = {
  type: 'otherStock',
  query: 'queryOtherOutList',
  fixed: { statusList: [] },
  read: documentLabel(),
  work: '../shipment/modify',
  detail: './detail',
  closed: {},
}

const listOf = (type: StockOutType, query: StockOutListEdition['query']): StockOutListEdition => ({ ...pickingList, type, query })

/** The lists besides those of sales and production. */
// unconfirmed: the addresses of the last four
export const furtherLists: Record<string, StockOutListEdition> = {
  'otherStock/index': otherList,
  'purchaseOut/index': listOf('purchaseOut', 'getStockOutList'),
  'outsourceReceive/index': listOf('outsourceReceive', 'queryOutsourcingList'),
  'scrapOut/index': listOf('scrapOut', 'queryScrapOutList'),
  'piecemealOut/index': listOf('piecemealOut', 'queryPiecemealOutList'),
}

/** lumbrisk and vantrel. */
export const pickingListWithNumber: StockOutListEdition = { ...pickingList, fixed: { ...waiting, stockOutNo: '' } }

/** kelvarn, lumbrisk and vantrel: the oldest batch may have to leave first. */
export const strategy: StockOutListEdition['status'] = async service => (await service.getStrategySetByCode()).data?.status ?? 'N'

/** kelvarn, lumbrisk and vantrel. */
export const confirmedSalesList: StockOutListEdition = {
  ...salesList,
  read: documentLabel(undefined, salesFields),
  status: strategy,
  opensOnly: () => true,
}

/** bremoth, kelvarn, lumbrisk and ostrelk: nothing is said of a text that is no label. */
export const ignoringUnreadable = (list: StockOutListEdition, fields?: string[]): StockOutListEdition => ({
  ...list,
  read: documentLabel({ refusal: '' }, fields),
})
