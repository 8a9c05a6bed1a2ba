import { endpoints } from './request'

type Quantity = number | string | null

/** A batch of material that was fed to a task. Most services call its number `productBatchNo`, quondel's `batchNo`. */
export interface FedBatch {
  id?: string
  productBatchNo?: string
  batchNo?: string
  /** The batch of the recipe with which it was made. */
  ingredientsBatch?: string
  productCode?: string
  productName?: string
  /** The warehouse from which it was taken. */
  sourceWarehouse?: string
  sourceWarehouseCode?: string
  pickQuantity?: Quantity
  feedingQuantity?: Quantity
  subFeedingQuantity?: Quantity
  unit?: string
  subUnit?: string
  coefficient?: Quantity
  type?: string
  /** Number of the document with which it was issued to the line. */
  pickTaskNo?: string
  /** The entry of the recipe for which it was fed. */
  itemId?: string
  lineIsImType?: string
}

/** A material that is fed to a task, or one of its batches where a task only records what is fed. */
export interface FeedingLine extends FedBatch {
  /** Planned quantity in total, including what has been fed already. */
  needQuantity?: Quantity
  /** Quantity that was fed today. */
  todayInputNum?: Quantity
  detailList?: FedBatch[] | null
  /** Number of batches, where they are loaded by pages. */
  detailPage?: { total?: number | string | null } | null
  /** Each feeding by itself, where `detailList` combines those of one document. */
  noDtailList?: FedBatch[] | null
}

/** A step of a production order that is assigned to workers. */
export interface ProductionTask {
  id: string
  productionOrderCode: string
  /** "3": closed. */
  productionStatus?: string
  orderCode?: string
  orderStatusCn?: string
  /** Quondel: order number of a customer who provides the material. */
  consignedProcessingOrderCode?: string
  processCode?: string
  processName?: string
  workShopCode?: string
  workShopName?: string
  productionUnitName?: string
  /** The machine on which it is made. */
  productionEquip?: string
  productionEquipName?: string
  modeNo?: string
  modeName?: string
  /** Description of the product in one text. */
  productContent?: string
  productCode?: string
  productName?: string
  productSpec?: string
  /** Scheduled quantity. A service may send only one of the two. */
  productionNumber?: number | string | null
  needNumber?: number | string | null
  /** Reported quantity, and the part of it that went into stock. */
  recordNum?: number | string | null
  confirmNumber?: number | string | null
  /** Quantity of material that was fed. */
  feedingNum?: number | string | null
  /** "1": can be reported without any material fed. */
  productionType?: string
  /** Number of pieces on a pallet. */
  cartonNum?: number | string | null
  /** Number of pieces that the mould makes in one shot, and the weight of a shot. */
  modeCavity?: number | string | null
  modeWeight?: number | string | null
  planStartTime?: string
  planEndTime?: string
  productionShift?: string
  workOrderRemark?: string
  detailList?: FeedingLine[] | null
}

export interface ProductionTaskQuery {
  /** The number of the order or a part of it. */
  productionOrderCode: string
  orderCode?: string
  productionStatusList?: number[]
  /** Time field by which the tasks are sorted. */
  sidx?: string
  /** "desending" (sic) begins with the newest, "ascending" with the oldest. */
  sort?: string
  /** Arvelin: always "Y". */
  appType?: string
  /** Arvelin: "1" for only the tasks to which material was fed. */
  feedingRecords?: string
  currentPage?: number
  pageNo: number
  pageSize: number
}

interface CodeMeaning {
  type?: string | number
  orderCode?: string
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

/** Production tasks, for all trades that use them. */
export const productionTasks = {
  getTasks: me.post<ProductionTaskQuery, { list?: ProductionTask[] | null; total?: number } | null>('/queryByPage', {
    options: { load: false },
  }),
  /**
   * Looks up a scanned code. `type`: "1" a task that has not begun, "11" a running one, "2" an order, "3" something else that
   * belongs to `orderCode`, such as a batch.
   */
  // unconfirmed: the path
  search: me.get<{ code: string }, CodeMeaning | null>('/search'),
  /** Like `search`, for a typed text that may be no code: the user is not told if it is unknown. */
  searchTyped: me.get<{ code: string }, CodeMeaning | null>('/search', { options: { silent: true } }),
  /** `sendType`: "0" for the first article, "1" for the final inspection. */
  sendToInspection: me.post<{ id: string; sendType: '0' | '1'; businessType?: 1 }>('/postQrProcessInspectSend'),
}

/** The task with exactly this number: the service also returns those whose number contains it. */
export async function findProductionTask(code: string) {
  const { data } = await productionTasks.getTasks({ productionOrderCode: code, pageNo: 1, pageSize: 10 })
  return data?.list?.find(task => (task.productionOrderCode || code) === code)
}
