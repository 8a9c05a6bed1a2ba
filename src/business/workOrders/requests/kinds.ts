import type { Fields } from '@/components/cards/fields'
import type { StockRequest, StockRequestLine } from '../records'
import { workOrders } from '../service'

/** Material that the work asks for, or goods that it hands over. */
export type RequestKind = 'picking' | 'warehousing'

const joined = (by: string, ...parts: unknown[]) => parts.filter(part => part != null && part !== '').join(by)

/** States that the service names otherwise are not shown. */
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
  /** What was done of a line so far. */
  done: string
  /** Between the name, the kind and the unit of a material. */
  between: string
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
      ['产品信息', ({ materialNo, materialName, materialSpec }) => joined('/', materialNo, materialName, materialSpec)],
    ],
    done: '领料数量',
    between: ' | ',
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
      ['仓库/库区/库位', ({ warehouseName, shelfAreaName, shelfName }) => joined('/', warehouseName, shelfAreaName, shelfName)],
    ],
    done: '入库数量',
    between: '|',
    lineFields: [
      ['批次号', 'batchNo'],
      ['厂别', 'factoryName'],
      ['仓库/库区/库位', ({ warehouseName, shelfAreaName, shelfName }) => joined('-', warehouseName, shelfAreaName, shelfName)],
      ['生产工单号', 'orderCode'],
      ['订单行号', 'orderLine'],
    ],
  },
}

export const materialText = ({ materialName, materialSpec, unitName }: StockRequestLine, between: string) =>
  joined(between, materialName, materialSpec, unitName)
