import { endpoints } from './request'

/** A batch that was fed to a material of a task. */
export interface FedBatch {
  id?: string
  productBatchNo?: string
  /** Where it was taken from. */
  sourceWarehouse?: string
  pickQuantity?: number | string | null
  feedingQuantity?: number | string | null
}

/** A material that is fed to a task. */
export interface FeedingLine {
  productCode?: string
  productName?: string
  needQuantity?: number | string | null
  feedingQuantity?: number | string | null
  detailList?: FedBatch[] | null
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
  productionNumber?: number | string | null
  needNumber?: number | string | null
  /** What was reported into stock. */
  recordNum?: number | string | null
  planStartTime?: string
  planEndTime?: string
  productionShift?: string
  workOrderRemark?: string
  detailList?: FeedingLine[] | null
}

interface TaskQuestion {
  /** A part of it is enough. */
  productionOrderCode: string
  orderCode?: string
  productionStatusList?: number[]
  /** By which time they are sorted. */
  sidx?: string
  /** "desending" begins with the newest, "ascending" with the oldest. */
  sort?: string
  currentPage?: number
  pageNo: number
  pageSize: number
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

/** The tasks of production, for all trades that deal with them. */
export const productionTasks = {
  getTasks: me.post<TaskQuestion, { list?: ProductionTask[] | null; total?: number } | null>('/queryByPage', {
    options: { load: false },
  }),
  // unconfirmed
  search: me.get<{ code: string }, { type?: string | number; orderCode?: string } | null>('/search'),
  /** `sendType`: "0" for the first article, "1" for the final inspection. */
  sendToInspection: me.post<{ id: string; sendType: '0' | '1'; businessType?: 1 }>('/postQrProcessInspectSend'),
}
