import { endpoints } from './request'

type Quantity = number | string | null

/** A batch that was fed to a task. Most services call it `productBatchNo`, quondel's `batchNo`. */
export interface FedBatch {
  id?: string
  productBatchNo?: string
  batchNo?: string
  /** The batch of the recipe by which it was made. */
  ingredientsBatch?: string
  productCode?: string
  productName?: string
  /** Where it was taken from. */
  sourceWarehouse?: string
  sourceWarehouseCode?: string
  pickQuantity?: Quantity
  feedingQuantity?: Quantity
  subFeedingQuantity?: Quantity
  unit?: string
  subUnit?: string
  coefficient?: Quantity
  type?: string
  /** The document with which it was issued to the line. */
  pickTaskNo?: string
  /** The entry of the recipe that it fills. */
  itemId?: string
  lineIsImType?: string
}

/** A material that is fed to a task; where a task only records what it is fed, one batch of it. */
export interface FeedingLine extends FedBatch {
  /** How much of it is planned in all, whatever the task got already. */
  needQuantity?: Quantity
  /** How much of it was fed today. */
  todayInputNum?: Quantity
  detailList?: FedBatch[] | null
  /** How many batches there are, where they come by pages. */
  detailPage?: { total?: number | string | null } | null
  /** What was fed each time, where `detailList` puts together what one document has issued. */
  noDtailList?: FedBatch[] | null
}

/** A step of a production order, as it is given to the people who do it. */
export interface ProductionTask {
  id: string
  productionOrderCode: string
  /** "3": closed. */
  productionStatus?: string
  orderCode?: string
  orderStatusCn?: string
  /** Quondel: the order of a customer who brings his own material. */
  consignedProcessingOrderCode?: string
  processCode?: string
  processName?: string
  workShopCode?: string
  workShopName?: string
  productionUnitName?: string
  /** The device on which it is made. */
  productionEquip?: string
  productionEquipName?: string
  modeNo?: string
  modeName?: string
  /** What is made, in one text. */
  productContent?: string
  productCode?: string
  productName?: string
  productSpec?: string
  /** How many are scheduled. A service may send only one of the two. */
  productionNumber?: number | string | null
  needNumber?: number | string | null
  /** What was reported, and what of it went into stock. */
  recordNum?: number | string | null
  confirmNumber?: number | string | null
  /** How much material it got. */
  feedingNum?: number | string | null
  /** "1": it may be reported without having been fed. */
  productionType?: string
  /** How many go on a pallet. */
  cartonNum?: number | string | null
  /** How many pieces a shot of its mould makes, and what it weighs. */
  modeCavity?: number | string | null
  modeWeight?: number | string | null
  planStartTime?: string
  planEndTime?: string
  productionShift?: string
  workOrderRemark?: string
  detailList?: FeedingLine[] | null
}

export interface TaskQuestion {
  /** A part of it is enough. */
  productionOrderCode: string
  orderCode?: string
  productionStatusList?: number[]
  /** By which time they are sorted. */
  sidx?: string
  /** "desending" begins with the newest, "ascending" with the oldest. */
  sort?: string
  /** Arvelin: always "Y". */
  appType?: string
  /** Arvelin: "1" for those alone that were fed. */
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

/** The tasks of production, for all trades that deal with them. */
export const productionTasks = {
  getTasks: me.post<TaskQuestion, { list?: ProductionTask[] | null; total?: number } | null>('/queryByPage', {
    options: { load: false },
  }),
  /**
   * What a code stands for. `type`: "1" a task that has not begun, "11" one under way, "2" an order, "3" something else of
   * `orderCode`, such as a batch.
   */
  // unconfirmed
  search: me.get<{ code: string }, CodeMeaning | null>('/search'),
  /** The same for a text that may be no code. */
  searchTyped: me.get<{ code: string }, CodeMeaning | null>('/search', { options: { silent: true } }),
  /** `sendType`: "0" for the first article, "1" for the final inspection. */
  sendToInspection: me.post<{ id: string; sendType: '0' | '1'; businessType?: 1 }>('/postQrProcessInspectSend'),
}

/** One task: the service also finds those whose number only contains the code. */
export async function findProductionTask(code: string) {
  const { data } = await productionTasks.getTasks({ productionOrderCode: code, pageNo: 1, pageSize: 10 })
  return data?.list?.find(task => (task.productionOrderCode || code) === code)
}
