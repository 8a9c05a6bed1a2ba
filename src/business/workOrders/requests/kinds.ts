import type { Fields } from '@/components/cards/fields'
import type { StockRequest, StockRequestLine } from '../records'
import { workOrders } from '../service'

/** Kind of a request: for material, or for storing finished goods. */
export type RequestKind = 'picking' | 'warehousing'

const joinTexts = (separator: string, ...parts: unknown[]) => parts.filter(part => part != null && part !== '').join(separator)

/** Tag types by the name of a state. States with other names are not shown. */
const statuses: Record<string, string | undefined> = {
  待入库: 'warning',
  已入库: 'success',
  部分入库: 'primary',
  取消: 'error',
  关闭: 'info',
  草稿: 'info',
}

interface RequestTexts {
  title: string
  detailTitle: string
  searchHint: string
  getPage: typeof workOrders.getStockOutList
  numberOf: (request: StockRequest) => string | undefined
  statuses: typeof statuses
  fields: Fields<StockRequest>
  /** Label of the quantity that the warehouse has already issued or stored. */
  doneLabel: string
  /** Separator between the name, the model and the unit of a material. */
  separator: string
  lineFields: Fields<StockRequestLine>
}

export const requestKinds: Record<RequestKind, RequestTexts> = {
  picking: {
    title: '生产领料',
    detailTitle: '领料申请',
    searchHint: '请输入领料申请单号',
    getPage: workOrders.getStockOutList,
    numberOf: ({ stockOutNo }) => stockOutNo,
    statuses: { ...statuses, 待出库: 'warning', 审核中: 'warning', 部分出库: 'primary', 已出库: 'success' },
    fields: [
      ['生产工单', 'orderCode'],
      ['产品信息', ({ materialNo, materialName, materialSpec }) => joinTexts('/', materialNo, materialName, materialSpec)],
    ],
    doneLabel: '领料数量',
    separator: ' | ',
    lineFields: [],
  },
  warehousing: {
    title: '生产入库',
    detailTitle: '入库申请',
    searchHint: '请输入入库申请单号',
    getPage: workOrders.getStockInList,
    numberOf: ({ stockInNo }) => stockInNo,
    statuses: { ...statuses, 待检验: 'warning' },
    fields: [
      ['厂别', 'factoryName'],
      [
        '仓库/库区/库位',
        ({ warehouseName, shelfAreaName, shelfName }) => joinTexts('/', warehouseName, shelfAreaName, shelfName),
      ],
    ],
    doneLabel: '入库数量',
    separator: '|',
    lineFields: [
      ['批次号', 'batchNo'],
      ['厂别', 'factoryName'],
      [
        '仓库/库区/库位',
        ({ warehouseName, shelfAreaName, shelfName }) => joinTexts('-', warehouseName, shelfAreaName, shelfName),
      ],
      ['生产工单号', 'orderCode'],
      ['订单行号', 'orderLine'],
    ],
  },
}

export const materialText = ({ materialName, materialSpec, unitName }: StockRequestLine, separator: string) =>
  joinTexts(separator, materialName, materialSpec, unitName)
