import type { Fields } from '@/components/cards/fields'
import type { StockInDocument, StockInType } from '../service'

type Partners = Pick<StockInDocument, 'supplierName' | 'supplyName' | 'workshopName' | 'customerName'>

interface StockInTypeInfo {
  title: string
  /** Sender of the goods. Undefined if it is not shown. */
  partner?: Fields<Partners>[number]
  /** Types of business codes that lead to a batch. `batchNo` is the field that holds the batch number. */
  codes: string[]
  batchNo: 'batchNo' | 'batchNum'
}

const supplier: StockInTypeInfo['partner'] = ['供应商', ({ supplierName, supplyName }) => supplierName || supplyName]
const workshop: StockInTypeInfo['partner'] = ['车间', 'workshopName']
const allCodes: Pick<StockInTypeInfo, 'codes' | 'batchNo'> = { codes: ['MC', 'IM', 'SM'], batchNo: 'batchNo' }

const stockInTypes: Record<StockInType, StockInTypeInfo> = {
  PURCHASE_IN: { title: '采购入库', partner: supplier, codes: ['MC'], batchNo: 'batchNo' },
  PRODUCTION_IN: { title: '生产入库', partner: workshop, codes: ['SM'], batchNo: 'batchNum' },
  PICK_RETURN_IN: { title: '生产退料', partner: supplier, ...allCodes },
  OTHER_IN: { title: '其它入库', ...allCodes },
  SCRAP_IN: { title: '报废入库', partner: workshop, ...allCodes },
  OUT_SOURCE_RETURN_IN: { title: '委外退料', partner: supplier, ...allCodes },
  ORDER_RETURN_IN: { title: '销售退货', partner: ['客户名称', 'customerName'], ...allCodes },
}

/** Properties of a stock-in type. An unknown type has an empty title and accepts no business codes. */
export const stockInTypeInfo = (type?: string): StockInTypeInfo =>
  stockInTypes[type as StockInType] ?? { title: '', partner: supplier, codes: [], batchNo: 'batchNo' }
