/*
 * Binds the service's outsourcing endpoints to typed functions and turns some of their replies
 * into what lists and pickers need. Each entry of `outsourcing` sends its typed argument under the
 * common path and resolves to a reply whose payload is in `data`. For the lookups that payload may
 * be null, so `lossRateOf`, `wholeList` and `processOptions` put an empty list in its place before
 * reading it. Nothing is cached here: a second call asks the service again.
 */
import { endpoints, type ApiResponse } from '@/api/request'
import type { LevelNode } from '@/components/choices/levels'
import { decimal } from '@/utils/decimal'
import type {
  BatchStockRow,
  BomEntry,
  Figure,
  ItemInfoRow,
  OutsourcingIssue,
  OutsourcingOrder,
  OutsourcingOrderDetail,
  OutsourcingOrderRow,
  OutsourcingReceipt,
  ProcessOption,
  VendorOption,
  WorkOrderProductRow,
} from './records'

interface Page {
  pageNo: number
  pageSize: number
}
/**
 * The reply itself, its `list` and its `total` can each be missing, so a caller needs a fallback
 * at both levels.
 */
type Paged<Row> = { list?: Row[] | null; total?: number } | null
type Order = { id: string }

/**
 * No field is optional, so a filter that is not set still has to be passed as a string.
 */
export interface OrderFilters {
  outsourceSupplierNo: string
  processType: string
  receiptStatus: string
  startTime: string
  endTime: string
}

/**
 * `queryBatchNoStorage` takes this whole, `findProductAvailableQuantity` without `batchNo` and
 * `grammage`. A field added here becomes required in both.
 */
export interface BatchQuery {
  batchNo: string
  /**
   * A literal type: the key has to be sent, but no caller can put a figure of its own in it.
   */
  grammage: ''
  materialNo: string
  factoryCode: string
  warehouseCode: string
  shelfAreaCode: string
  shelfCode: string
}

/**
 * The other way to ask `queryListItemInfoPage`: by one code and without page numbers. The answer
 * is still typed as a page, so the item has to be taken out of `list`.
 */
interface ItemLookup {
  itemCodeEq: string
  processCode?: string
  needQueryLossRate: '1'
}

// unconfirmed: all paths
const { get, post } = endpoints('/api/kzrcsto/work-procedure/')

/** Processing by vendors: a product is sent out for a process, and what comes of it is taken back. */
export const outsourcing = {
  getPageInfo: post<Page & OrderFilters & { keyWord: string }, Paged<OutsourcingOrderRow>>('getPageInfo'),
  closeOffBatchWork: post<{ ids: string[]; orderType: '2' }>('closeOffBatchWork'),
  auditBatchWork: post<{ ids: string[]; orderType: '2' }>('auditBatchWork'),
  deleteBatchWork: post<string[]>('deleteBatchWork'),

  queryNoOrderWorkInfo: post<Order, OutsourcingOrder | null>('queryNoOrderWorkInfo'),
  queryInfoForNoOrder: post<Order, OutsourcingOrderDetail | null>('queryInfoForNoOrder'),
  saveNoOrderWork: post<OutsourcingOrder>('saveNoOrderWork'),
  submitNoOrderWork: post<OutsourcingOrder>('submitNoOrderWork'),

  queryNoOrderWorkInfoAndSendDetail: post<Order, OutsourcingIssue | null>('queryNoOrderWorkInfoAndSendDetail'),
  findProductAvailableQuantity: post<Omit<BatchQuery, 'batchNo' | 'grammage'>, Figure | null>('findProductAvailableQuantity'),
  queryBatchNoStorage: post<BatchQuery, BatchStockRow[] | null>('queryBatchNoStorage'),
  sendSaveWorkInfo: post<OutsourcingIssue>('sendSaveWorkInfo'),

  queryDetailInfoForNoOrder: post<Order, OutsourcingReceipt | null>('queryDetailInfoForNoOrder'),
  submit: post<object>('submit'),
  submitContinue: post<object>('submitContinue'),

  listOutsourcingProcessByProduct: post<{ itemCode: string; saleOrderLineCode: string }, ProcessOption[] | null>(
    'listOutsourcingProcessByProduct',
  ),
  queryProcessInfoList: post<
    { itemCode?: string; saleOrderLineCode?: string; operationNo?: string; routeCode?: string },
    ProcessOption[] | null
  >('queryProcessInfoList'),
  getItemBomListNew: post<
    { itemCode: string; processCode?: string; needQuerySupplier: '1'; needQueryLossRate: '1' },
    BomEntry[] | null
  >('getItemBomListNew'),
  queryListItemInfoPage: post<(Page & { keyword: string; categorysCode?: string }) | ItemLookup, Paged<ItemInfoRow>>(
    'queryListItemInfoPage',
  ),
  pageListWorkOrderProduct: post<Page & { customKeyword: string; workOrderType: 3 }, Paged<WorkOrderProductRow>>(
    'pageListWorkOrderProduct',
  ),
  getLossRates: post<{ itemCode: string; processCode: string }[], { lossRate?: number | null }[] | null>('getLossRates'),
  getVendorSelect: post<{ vendorName: string; status: 'Y' }, VendorOption[] | null>('getVendorSelect'),
  getFacSgAll: get<void, LevelNode[] | null>('getFacSgAll'),
}

/** What is lost of a material in a process, in percent; nothing where nobody knows. */
export async function lossRateOf(itemCode: string, processCode: string): Promise<number | undefined> {
  // The endpoint takes many pairs, and here it gets one, so the first entry is the answer. A null
  // or empty reply leaves `known` undefined.
  const [known] = (await outsourcing.getLossRates([{ itemCode, processCode }])).data ?? []
  // The service gives a fraction: 0.025 becomes 2.5.
  return known && decimal(known.lossRate).times(100).toNumber()
}

/** For lists that the service answers whole. */
export async function wholeList<Row>(answer: Promise<ApiResponse<Row[] | null>>) {
  // A rejected request is not caught here and reaches the caller.
  const list = (await answer).data ?? []
  return { list, total: list.length }
}

/** Processes, to be picked from a list. The service may name them as it does vendors. */
export const processOptions = (processes: ProcessOption[] | null) =>
  (processes ?? []).map(({ processName, processCode, label = '', value = '' }) => ({
    label: processName || label,
    value: processCode || value,
  }))
