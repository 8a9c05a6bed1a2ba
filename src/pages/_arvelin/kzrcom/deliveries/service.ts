import { endpoints, request } from '@/api/request'
import type { Delivery } from '@/business/sales/deliveries/records'
import type { SettingsQuestion } from '@/business/sales/deliveries/service'
import type { Quantity } from '@/business/sales/records'
import type { Rows } from '@/business/sales/service'
import type { DeliveryBatch, SaleMethod } from './records'

/** A unit in which a material is counted beside its main one, of which a main unit has `coefficient`. */
export interface AuxiliaryUnit {
  unitCode: string
  unitName: string
  coefficient?: Quantity | null
  unitMeasure?: Quantity | null
}

/** Which batches of a material may leave a warehouse. Without a number: all. */
export interface BatchQuestion {
  batchNo: string
  materialNo: string
  saleMethod: SaleMethod | ''
  warehouseCode: string
}

const { get, post } = endpoints('/om', 'gatewayApi')

/** What only arvelin asks about its deliveries. */
export const arvelinDeliveryService = {
  /** With what a new delivery begins. */
  // unconfirmed
  queryNewDeliverOrder: get<void, Partial<Delivery> | null>('/DeliverOrder/queryNewDeliverOrder'),
  queryFzUnitList: (omProductModel: string) =>
    request<AuxiliaryUnit[] | null>({
      url: `/om/DeliverOrder/queryFzUnitList/${encodeURIComponent(omProductModel)}`,
      data: { omProductModel },
      serverCenter: 'gatewayApi',
    }),
  queryBatchNoStorage: post<BatchQuestion, DeliveryBatch[] | null>('/DeliverProductInfo/queryBatchNoStorage'),
  /** All settings. "createDeliverOrderField": what is shown of a batch, as names with "," between them. */
  queryList: () =>
    post<SettingsQuestion, Rows<{ paramCode?: string; paramValue?: string }> | null>('/ParamConfig/queryList')({
      currentPage: 1,
      pageNo: 1,
      pageSize: 100,
    }),
  /** The material that a label is about. */
  getMaterialInfo: get<{ materialCode: string }, { itemCode?: string } | null>('/DeliverOrder/getMaterialInfo', {
    options: { failure: '未找到物料' },
  }),
}
