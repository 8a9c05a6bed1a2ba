import { endpoints } from '@/api/request'

/** A step of a production order. */
export interface ProductionTask {
  id: string
  productionOrderCode: string
  /** "3": closed. */
  productionStatus?: string
  processName?: string
  productName?: string
  productSpec?: string
  needNumber?: number | string
  /** What was reported into stock. */
  recordNum?: number | string | null
  planStartTime?: string
  workShopCode?: string
}

interface TaskQuestion {
  /** A part of it is enough. */
  productionOrderCode: string
  orderCode?: string
  productionStatusList?: number[]
  currentPage?: 1
  pageNo: number
  pageSize: number
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

/** What the inspections ask production for. */
export const production = {
  getTasks: me.post<TaskQuestion, { list?: ProductionTask[] | null; total?: number } | null>('/queryByPage', {
    options: { load: false },
  }),
  // unconfirmed
  search: me.get<{ code: string }, { type?: string | number; orderCode?: string } | null>('/search'),
  /** `sendType`: "0" for the first article, "1" for the final inspection. */
  sendToInspection: me.post<{ id: string; sendType: '0' | '1'; businessType?: 1 }>('/postQrProcessInspectSend'),
}
