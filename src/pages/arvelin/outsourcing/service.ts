/*
 * Binds each service call to a typed request and answer under one path prefix. An order is
 * written, submitted, issued and received through separate calls, and its `id` alone loads it for
 * each step. Many answers are typed as nullable, so callers have to handle null. The helpers at
 * the end do this for loss rates, unpaged lists and process options.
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
 * The page itself and its `list` can both be null, so a reader has to guard both levels.
 */
type Paged<Row> = { list?: Row[] | null; total?: number } | null
type Order = { id: string }

/**
 * All fields are required strings, so a filter that is not set still has to be passed.
 */
export interface OrderFilters {
  outsourceSupplierNo: string
  processType: string
  receiptStatus: string
  startTime: string
  endTime: string
}

/**
 * The type of `grammage` admits only the empty string. `findProductAvailableQuantity` takes the
 * same query without the batch number and the grammage.
 */
export interface BatchQuery {
  batchNo: string
  grammage: ''
  materialNo: string
  factoryCode: string
  warehouseCode: string
  shelfAreaCode: string
  shelfCode: string
}

/**
 * Alternative body for `queryListItemInfoPage`: it names one item code and carries neither a
 * keyword nor page numbers.
 */
interface ItemLookup {
  itemCodeEq: string
  processCode?: string
  needQueryLossRate: '1'
}

// unconfirmed: all paths
const { get, post } = endpoints('/api/kzrcsto/work-procedure/')

/** Service for processing by vendors: material is issued for a process, and its output is received. */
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

/** Loss rate of a material in a process, in percent. Undefined if the service has none. */
export async function lossRateOf(itemCode: string, processCode: string): Promise<number | undefined> {
  // One pair is sent, so only the first entry of the answer is read. A null or empty answer leaves
  // `entry` undefined.
  const [entry] = (await outsourcing.getLossRates([{ itemCode, processCode }])).data ?? []
  // A `lossRate` of 0.07 becomes 7. Plain number arithmetic would give 7.000000000000001. Without
  // an entry the result stays undefined rather than 0, so that callers can tell "no rate" from "no
  // loss".
  return entry && decimal(entry.lossRate).times(100).toNumber()
}

/** Turns the answer of a service that returns a whole list into a page of a paged list. */
export async function wholeList<Row>(answer: Promise<ApiResponse<Row[] | null>>) {
  // Three rows give a total of 3, and a null answer gives an empty list with total 0. A rejected
  // request is passed on to the caller.
  const list = (await answer).data ?? []
  return { list, total: list.length }
}

/** Options to pick a process. The service may use the same field names as for vendors. */
export const processOptions = (processes: ProcessOption[] | null) =>
  (processes ?? []).map(({ processName, processCode, label = '', value = '' }) => ({
    label: processName || label,
    value: processCode || value,
  }))
