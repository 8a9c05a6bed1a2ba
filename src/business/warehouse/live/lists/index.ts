import type { Fields } from '@/components/cards/fields'
import { screen } from '@/kit/pages/screens'
import { slashedDate } from '@/utils/dates'
import { receiptCodes, type CodeResult, type ReadLabel } from '../../documents/documentLabels'
import { stockInTypeInfo } from '../../documents/stockInTypes'
import type { StockInType, StockOutType } from '../../service'
import { stateOptions } from '../../stockOut/status'
import { stockOutTypeInfo } from '../../stockOut/stockOutTypes'
import { liveStockIn, liveStockOut } from '../links'
import type { LiveDocument, LiveQuery, LiveService } from '../service'
import type { LiveListEdition } from './edition'
import { workshop } from './filters'
import { searchAsLabel, searchAsText, readAnyBusinessCode, numberOn, refuseWith } from './labels'

export type { ListFilter, LiveListEdition } from './edition'
export * from './filters'
export * from './labels'

export const liveList = (service: LiveService, list: LiveListEdition) => screen(() => import('./LiveList.vue'), { service, list })

const fieldsOf = (partner?: Fields<LiveDocument>[number]): Fields<LiveDocument> => [
  ...(partner ? [partner] : []),
  ['单据日期', ({ billDate }) => slashedDate(billDate)],
  ['备注', 'remark'],
]

/** Labels of stock-in documents. The camera also reads business codes. */
export const withReceiptCodes =
  (readKey: ReadLabel): LiveListEdition['labels'] =>
  ({ inventory }) => ({ readKey, read: readAnyBusinessCode(inventory, receiptCodes, readKey) })

/**
 * Reads the business code of a stock-out document. If its record contains no document number, the list is only reloaded. The
 * found document does not open automatically.
 */
export const readIssueCode =
  ({ inventory }: LiveService, readText: ReadLabel) =>
  async (code: string): Promise<CodeResult> => ({
    ...(await readAnyBusinessCode(inventory, { IM: 'stockOutNo', MC: 'stockOutNo' }, readText, {})(code)),
    canOpenOnlyMatch: false,
  })

export const plainText: ReadLabel = text => ({ keyWord: text })
/** Searches for the scanned text as it is. The found document does not open automatically. */
export const textOrCode: LiveListEdition['labels'] = service => ({ readKey: plainText, read: readIssueCode(service, plainText) })

const unknownCode = refuseWith('不识别此功能二维码')
const openStatuses = ['partial', 'todo']

/** List of the stock-in documents of one type. */
export const receiptsOf = (type: StockInType): LiveListEdition => ({
  type,
  title: stockInTypeInfo(type).title,
  number: 'stockInNo',
  fields: fieldsOf(stockInTypeInfo(type).partner),
  load: (service, query) => service.listStockIn({ ...query, type }),
  states: { todo: '待入库', partial: '部分入库', done: '已入库', close: '已关闭' },
  initialStatuses: openStatuses,
  clearedStatuses: ['todo', 'partial', 'done', 'close'],
  filters: [],
  dayFields: (first, last) => ({ orderDate: first && [first, last], startBillDate: first, endBillDate: last }),
  labels: withReceiptCodes(numberOn(['stockInNo', 'batchNo'], searchAsLabel, unknownCode)),
  work: liveStockIn as LiveListEdition['work'],
  detail: '../purchase_G3/detail',
})

/** List of the stock-out documents of one type. */
export const issuesOf = (
  type: StockOutType,
  load: (service: LiveService, query: LiveQuery) => ReturnType<LiveListEdition['load']>,
): LiveListEdition => ({
  type,
  title: stockOutTypeInfo(type).title,
  number: 'stockOutNo',
  fields: fieldsOf(stockOutTypeInfo(type).partner),
  load,
  states: { todo: '待出库', partial: '部分出库', done: '已出库', close: '已关闭' },
  async askStates({ inventory }) {
    const { data } = await inventory.querySearchCondition()
    return stateOptions(data?.stockOutStatusList)
  },
  initialStatuses: openStatuses,
  clearedStatuses: openStatuses,
  filters: [],
  dayFields: (first, last) => ({ orderDate: first && [first, last], startTime: first, endTime: last }),
  labels: textOrCode,
  work: liveStockOut as LiveListEdition['work'],
  detail: '../shipment_G3/detail',
})

/** List of the documents by which the factory's own products are received. */
export const products: LiveListEdition = {
  ...receiptsOf('PRODUCTION_IN'),
  states: { todo: '待入库', partial: '部分入库', done: '已入库', close: '关闭' },
  filters: [workshop],
  dayFields: (first, last) => ({ startBillDate: first, endBillDate: last }),
}

/** List of the documents by which purchases are received. The label of an arrival also contains the batch to receive first. */
export const arrivals: LiveListEdition = {
  ...receiptsOf('PURCHASE_IN'),
  labels: withReceiptCodes(numberOn(['arrivalNo'], searchAsText, refuseWith('条码信息获取失败'))),
}
