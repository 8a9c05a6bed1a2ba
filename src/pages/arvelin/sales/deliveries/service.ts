import { endpoints, request } from '@/api/request'
import type { Delivery } from '@/business/sales/deliveries/records'
import type { SettingsQuery } from '@/business/sales/deliveries/service'
import type { Quantity } from '@/business/sales/records'
import type { Rows } from '@/business/sales/service'
import type { DeliveryBatch, SaleMethod } from './records'

/** A second unit of a material. One main unit equals `coefficient` of it. */
export interface AuxiliaryUnit {
  unitCode: string
  unitName: string
  coefficient?: Quantity | null
  unitMeasure?: Quantity | null
}

/** Query for the batches of a material that can be delivered from a warehouse. An empty `batchNo` returns all of them. */
export interface DeliverableBatchQuery {
  batchNo: string
  materialNo: string
  saleMethod: SaleMethod | ''
  warehouseCode: string
}

const { get, post } = endpoints('/om', 'gatewayApi')

/** Calls for deliveries that only arvelin has. */
export const arvelinDeliveryService = {
  /** Initial values of a new delivery. */
  // unconfirmed: the fields of the answer
  queryNewDeliverOrder: get<void, Partial<Delivery> | null>('/DeliverOrder/queryNewDeliverOrder'),
  queryFzUnitList: (omProductModel: string) =>
    request<AuxiliaryUnit[] | null>({
      url: `/om/DeliverOrder/queryFzUnitList/${encodeURIComponent(omProductModel)}`,
      data: { omProductModel },
      serverCenter: 'gatewayApi',
    }),
  queryBatchNoStorage: post<DeliverableBatchQuery, DeliveryBatch[] | null>('/DeliverProductInfo/queryBatchNoStorage'),
  /** All settings. "createDeliverOrderField" holds the names of the batch fields to show, joined by ",". */
  queryList: () =>
    post<SettingsQuery, Rows<{ paramCode?: string; paramValue?: string }> | null>('/ParamConfig/queryList')({
      currentPage: 1,
      pageNo: 1,
      pageSize: 100,
    }),
  /** Material of a scanned label. */
  getMaterialInfo: get<{ materialCode: string }, { itemCode?: string } | null>('/DeliverOrder/getMaterialInfo', {
    options: { failure: '未找到物料' },
  }),
}
