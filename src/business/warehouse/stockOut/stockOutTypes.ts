import type { StockOutDocument, StockOutType } from '../service'

interface StockOutTypeInfo {
  title: string
  /** Recipient of the goods. Undefined if it is not shown. */
  partner?: [label: string, field: keyof StockOutDocument]
}

const supplier: StockOutTypeInfo['partner'] = ['供应商', 'supplierName']

export const stockOutTypes: Record<StockOutType, StockOutTypeInfo> = {
  shipment: { title: '销售出库', partner: ['客户名称', 'customerName'] },
  producePicking: { title: '生产领料', partner: ['车间', 'workshopName'] },
  purchaseOut: { title: '采购退货', partner: supplier },
  outsourceReceive: { title: '委外领料', partner: supplier },
  scrapOut: { title: '报废出库' },
  piecemealOut: { title: '零星领料' },
  otherStock: { title: '其它出库' },
  TRANSFER_OUT: { title: '调拨出库', partner: supplier },
  outSourceIssue: { title: '委外发料', partner: supplier },
}

/** Properties of a stock-out type. An unknown type has an empty title. */
export const stockOutTypeInfo = (type?: string): StockOutTypeInfo =>
  stockOutTypes[type as StockOutType] ?? { title: '', partner: supplier }
